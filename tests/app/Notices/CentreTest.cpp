/*
 * Follows a message from the moment somebody acts until the reader has seen, opened or deleted it,
 * and checks that dots, marked rows and stored messages agree at each step. Other people act
 * through requests to the seller; receiveAllAs() then usually brings the letters to the signed-in
 * reader before anything is checked. Several tests delete the pushes first, so that a message
 * waiting from elsewhere can't light a dot. Tests with more than one life() check what outlasts
 * the end of the app's run.
 */
#include "app/Common/TabBadgeBusiness.h"
#include "app/Common/ZQGlobal.h"
#include "app/Home/Centre/CentreCells.h"
#include "app/Home/HomeBusiness.h"
#include "app/Home/Messages/SystemMessageCells.h"
#include "app/Home/Messages/UpdateCells.h"
#include "app/IM/Chat/ZQChatViewController.h"
#include "app/Services/Messages/Store/ChatStore.h"
#include "app/Services/Messages/UnreadCounts.h"
#include "app/Services/Messages/ZQIMMsgManager.h"
#include "app/Shared/Widgets/MessageEntryButton.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/records/Database.h"
#include "standin/books/Books.h"
#include "standin/books/Contents.h"
#include "standin/messaging/Custom.h"
#include "standin/notices/LetterBox.h"
#include "standin/notices/Updates.h"
#include "standin/users/Users.h"
#include "tests/app/Notices/Notified.h"

using Centre = Notified;

TEST_F(Centre, RepliesPraisesAndFollowersAreListedOpenedAndKept) {
    life([&] {
        // Done before signing in, so that the shelf starts without a dot.
        seller.world().run("DELETE FROM pushes");
        signInAs(lin);
        open("sb://BookShelf");
        EXPECT_FALSE(shelfHasDot());
        const qint64 post = linPosts("葬花吟");
        // The local variable ends with this block, and the next life still has to compare the
        // post's id.
        remember("post", post);
        // One call leaves a comment and a praise, which is why two rows are marked below.
        answers(zhou, post, "我也喜欢这一回");
        receiveAllAs(lin);
        EXPECT_TRUE(shelfHasDot());
        tap("通知");
        EXPECT_EQ(markedRows(), (QStringList{"回复我的", "赞过我的"}));
        tap("回复我的");
        see("来自:书吧");
        tap("我的贴子：葬花吟");
        see("来自：红楼梦");
        // Three pages were opened on top of the shelf: the centre, the list of replies and the
        // post.
        goBack();
        goBack();
        goBack();
        // The shelf's dot goes out although the praise was not opened. It depends on the visit to
        // the centre, while a row keeps its mark until its own list is opened.
        EXPECT_FALSE(shelfHasDot());
    });
    life([&] {
        follows(xu, lin); // while she is away
        open("sb://BookShelf");
        receiveAllAs(lin);
        EXPECT_TRUE(shelfHasDot());
        tap("通知");
        // The praise is still marked from the first life, the follower is new, and the replies
        // lost their mark when they were opened.
        EXPECT_TRUE(markedRows().contains("赞过我的") && markedRows().contains("新的书友"));
        EXPECT_FALSE(markedRows().contains("回复我的"));
        tap("赞过我的");
        tap("赞了你的贴子");
        EXPECT_EQ(params(*navigation()->topViewController())["mediaDigestID"], remembered("post"));
        goBack();
        // It was the only praise, so the list has to show its empty state.
        swipeAway("赞了你的贴子");
        see("空空如也怎么能忍");
        goBack();
        tap("新的书友");
        tap("加关注");
        see("互相关注");
        EXPECT_EQ(standin::relationOf(seller.world(), lin, xu), 2);
    });
    life([&] {
        // The reply and the relation are still there after another start, and the praise that was
        // swiped away stays away.
        openCentre();
        see("我也喜欢这一回");
        dontSee("赞了你的贴子");
        tap("新的书友");
        see("互相关注");
        // Another account on the same phone sees nothing of the first one's messages.
        signInAs(shen);
        openCentre();
        dontSee("我也喜欢这一回");
        dontSee("关注了你");
    });
}

TEST_F(Centre, TheTabsHaveDotsOnlyWhenSomethingHasCome) {
    // A dot counts as shown when the tab bar contains a view with the tag of that tab's badge
    // image.
    const auto hasDot = [](int tab) {
        const int tag = TabBadgeBusiness::badgeImageOfIndex(tab)->tag();
        return TabBadgeBusiness::currentTabBarController()->tabBar->viewWithTag(tag) != nullptr;
    };
    seller.world().run("DELETE FROM pushes");
    signInAs(lin);
    const qint64 post = linPosts("葬花吟");
    ZQGlobal::setHasShowUserCenterGuide(true);
    // Every tab is opened once, and the shelf comes last, so neither of the two tabs checked below
    // is the current one when messages arrive.
    for (const char* tab : {"我的", "首页", "书架"})
        tap(tab);
    // The connection is closed and built up again. Coming online with nothing new must not light a
    // dot by itself.
    Messaging::shared().logOff();
    ZQIMMsgManager::baseConfiguration();
    ASSERT_TRUE(waitUntil(ZQIMMsgManager::isOnline));
    settle();
    EXPECT_FALSE(hasDot(ZQRoute::Home));
    EXPECT_FALSE(hasDot(ZQRoute::UserCenter));

    answers(zhou, post, "我也喜欢这一回");
    receiveAllAs(lin);
    EXPECT_TRUE(hasDot(ZQRoute::Home));
    EXPECT_TRUE(hasDot(ZQRoute::UserCenter));
    // Opening the tab clears the dot of the tab alone; the one on the entry button stays until the
    // centre has been opened.
    tap("首页");
    EXPECT_FALSE(hasDot(ZQRoute::Home));
    EXPECT_TRUE(first<MessageEntryButton>().hasDot());
    tap("通知");
    see("我也喜欢这一回");
    goBack();
    EXPECT_FALSE(first<MessageEntryButton>().hasDot());
}

TEST_F(Centre, ItFetchesWhatWaits) {
    standin::World& world = seller.world();
    world.run("DELETE FROM pushes");
    signInAs(lin);
    open("sb://BookShelf");
    const qint64 post = linPosts("葬花吟");
    Messaging::shared().logOff(); // as when her other phone has signed in
    answers(zhou, post, "我也喜欢这一回");
    // A second kind of message, a push beside the letters, has to be fetched by the same tap.
    standin::push(world, {"notice", "", "新的", "…"});
    // receiveAllAs() is left out here, so opening the centre has to do the fetching.
    tap("通知");
    see("我也喜欢这一回");
    see("新的");
    goBack();
    EXPECT_FALSE(shelfHasDot());
}

TEST_F(Centre, APhoneWhoseClockIsBehindSortsByTheServersTime) {
    constexpr qint64 hour = 3600'000;
    standin::World& world = seller.world();
    signInAs(lin);
    // The notice lies one hour ahead of the world's clock and the letter below two hours. Stamped
    // with the phone's own time, the letter would come before the notice; with the server's time
    // it comes after it.
    store("notice", {{"title", "早先的"}, {"time", world.now() + hour}});
    // While the connection is closed the letter waits, so its time can still be changed before it
    // is delivered.
    Messaging::shared().logOff();
    follows(xu, lin);
    world.run("UPDATE letters SET created = created + ?", {2 * hour});
    ended(ZQIMMsgManager::baseConfiguration());
    // Asserted, because the next line reads the first element.
    ASSERT_FALSE(stored("book_friend").isEmpty());
    EXPECT_GT(stored("book_friend")[0]->timestamp, stored("notice")[0]->timestamp);
}

TEST_F(Centre, TheAvatarOfAReplyIsThatOfWhoReplied) {
    signInAs(lin);
    const qint64 post = linPosts("葬花吟");
    // The reader comments on her own post, so that there is a comment of hers to be replied to.
    answers(lin, post, "先占个位");
    const qint64 own = seller.world().number("SELECT id FROM comments WHERE targetId = ?", {post});
    seller.ask("addComment",
               {{"targetId", post}, {"targetSource", 1000}, {"content", "等你写完"}, {"replyCommentId", own}},
               zhou);
    receiveAllAs(lin);
    openCentre();
    tap("回复我的");
    see("我的评论：先占个位");
    // The message quotes her comment but has to carry the id of the person who answered it.
    EXPECT_EQ(stored("replyMe").value(0)->userId, standin::pubId(zhou));
}

TEST_F(Centre, FriendsGoByAccountAndAnUnreadableOneHarmsNoOther) {
    // Gives this user the name that another of the followers has, so that two rows look the same.
    seller.world().update("users", zhou, {{"nickName", "许一诺"}});
    signInAs(lin);
    for (const qint64 person : {xu, zhou, shen, su})
        follows(person, lin);
    receiveAllAs(lin);
    // She takes her following back after the message has arrived, and her row has to leave the
    // list.
    seller.ask("cancelBookFriend", {{"friendPubId", lin}}, su);
    // The comma keeps the change and the saving in one statement, so both depend on the condition.
    // One record now holds text that is no JSON, and the other rows must still appear.
    for (const auto& message : stored("book_friend"))
        if (message->title == "沈书瑶") message->content = "{broken", updateRecord(*message);
    openCentre();
    tap("新的书友");
    seeGo("苏小满");
    EXPECT_EQ(texts().count("许一诺"), 2);
    // Were rows told apart by name, both would go. One is left, so the deletion goes by account.
    swipeAway(the("许一诺").at(0));
    EXPECT_EQ(texts().count("许一诺"), 1);
}

TEST_F(Centre, AnOpenListShowsWhoComesAndHasShownHimOnTheWayBack) {
    signInAs(lin);
    openCentre();
    tap("新的书友");
    follows(xu, lin);
    // The letter arrives while the list of new friends is on the screen, which has to gain the row
    // without being reopened.
    receiveAllAs(lin);
    see("加关注");
    goBack();
    see(standin::userJson(seller.world(), xu)["nickName"].toString() + "关注了你");
    // Having been shown on the open list counts as seen, so the centre has the sentence but no
    // mark.
    EXPECT_FALSE(markedRows().contains("新的书友"));
}

TEST_F(Centre, WaitingChatsHaveTheirDotAndRow) {
    seller.world().run("DELETE FROM pushes");
    // Sent before she signs in, so the chat is already waiting when she does.
    standin::sendChat(seller.world(), zhou, lin, "在吗？");
    signInAs(lin);
    open("sb://BookShelf");
    receiveAllAs(lin);
    EXPECT_TRUE(shelfHasDot());
    tap("通知");
    EXPECT_EQ(markedRows(), QStringList{"周远山"});
    tap("在吗？");
    // The text goes into the editor of the chat page on top, and the return key sends it.
    type(top<ZQChatViewController>().inputBar->editor, "在的");
    press(Qt::Key_Return);
    goBack();
    EXPECT_EQ(markedRows(), QStringList());

    tap("在的"); // her own is the last
    // The last message is her own, yet the row has to lead to the other person and not to herself.
    EXPECT_EQ(params(top<ZQChatViewController>())["custId"], standin::pubId(zhou));
    EXPECT_EQ(params(top<ZQChatViewController>())["nickName"], "周远山");
    goBack();
    // Deleting the chat removes its row and its unread messages, while the other rows of the
    // centre stay.
    swipeAway("周远山");
    dontSee("周远山");
    see("书单更新");
    EXPECT_TRUE(ChatStore::unReadChatMsg().isEmpty());
    goBack();
    EXPECT_FALSE(shelfHasDot());
}

TEST_F(Centre, AStrangerWhoNeverAnsweredCanBeReported) {
    signInAs(lin);
    // Ends her following first, so that she writes to somebody she has no tie to.
    seller.ask("cancelBookFriend", {{"friendPubId", xu}}, lin);
    open("sb://UserCenter/TheirsUserCenterController", {{"userPubID", standin::pubId(xu)}});
    tap("私信");
    type(top<ZQChatViewController>().inputBar->editor, "幸会");
    press(Qt::Key_Return);
    openCentre();
    tap("幸会");
    tap("更多");
    tap("举报");
    EXPECT_EQ(topClass(), "ZQChatReportViewController");
    // He has sent nothing, so the report page must get his id from the chat itself and not from a
    // message of his.
    EXPECT_EQ(navigation()->topViewController()->valueForKey("custId"), standin::pubId(xu));
}

TEST_F(Centre, AChatThatComesToTheOpenListLeavesNoDotOnceRead) {
    seller.world().run("DELETE FROM pushes");
    signInAs(lin);
    openCentre();
    // The centre is already open when the chat arrives. Reading it there must also clear what the
    // shelf would show.
    standin::sendChat(seller.world(), zhou, lin, "在吗？");
    receiveAllAs(lin);
    tap("在吗？");
    goBack();
    goBack();
    EXPECT_FALSE(shelfHasDot());
}

TEST(ChatPreview, NamesWhatIsNoPlainText) {
    // Each case gives the type, the content and the expected preview. A closed pair of brackets in
    // plain text becomes [表情], an open one stays, and a shared title keeps its brackets. Content
    // that can't be parsed leaves just the label.
    const QList<QStringList> cases{{"Text", "好[微笑]", "[表情]"},
                                   {"Text", "见[1", "见[1"},
                                   {"Share", R"({"title": "[新]呐喊"})", "[链接][新]呐喊"},
                                   {"Share", "broken", "[链接]"},
                                   {"Book", R"({"message": "送你", "ids": [1]})", "[赠书]送你"},
                                   {"Notify", "{}", "周领取了你的赠书"}};
    const auto row = make<ZQChatTextModel>();
    // Needed by the last case, whose preview is made from the sender's name and not from the
    // content.
    row->nickNameFrom = "周";
    for (const QStringList& each : cases) {
        row->type = each[0];
        row->content = each[1];
        EXPECT_EQ(ZQHomeNotificationChatCell::previewOf(*row), each[2]);
    }
}

TEST_F(Centre, SystemMessagesOpenTheirTargetsAndAreDeletedInPlace) {
    signInAs(lin);
    fetchWholeLetterBox();
    // Longer than the row allows: of the 45 characters 34 are shown, followed by the dots.
    const QString report = QString("举").repeated(45);
    standin::sendCustom(seller.world(), lin, "report", {{"content", report}});
    receiveAllAs(lin);
    openCentre();
    tap("小铃铛");
    see(report.left(34) + "...#已被受理");
    EXPECT_EQ(first<ZQHomePushImageRightCell>().titleLabel->text(), "本周好书《西游记》");
    tap("本周好书《西游记》");
    EXPECT_EQ(topClass(), "BookDetailController");
    see("吴承恩");
    goBack();
    const qsizetype before = stored("bell").size();
    swipeAway("本周好书《西游记》");
    dontSee("本周好书《西游记》");
    // Exactly one record may go, so deleting a row must not touch the rest of the letter box.
    EXPECT_EQ(stored("bell").size(), before - 1);
    tap("阅读进度可以同步了");
    see("通知详情");
    see("换一台设备");
}

TEST_F(Centre, ABarGathersItsPostsUntilItIsOpened) {
    signInAs(shen);
    // Ten posts in one bar make a single row with the number 10. The titles count from zero, so
    // the newest one, which the row shows, is 第9篇.
    for (int post = 0; post < 10; ++post)
        linPosts(QString("第%1篇").arg(post));
    receiveAllAs(shen);
    EXPECT_EQ(UnreadCounts::shared().barUpdates(), 10);
    tap("首页");
    tap("吧更新");
    EXPECT_EQ(first<ZQHomeBookBarListCell>().numberLabel->text(), "10");
    // The label has to be wide enough for two digits.
    EXPECT_EQ(first<ZQHomeBookBarListCell>().numberLabel->width(), 22);
    tap("新贴：第9篇");
    EXPECT_EQ(topClass(), "ZQBookBarViewController");
    goBack();
    // Opening the bar resets its number, but the row stays until it is swiped away.
    EXPECT_TRUE(first<ZQHomeBookBarListCell>().numberLabel->isHidden());
    swipeAway("新贴：第9篇");
    see("空空如也怎么能忍");
}

TEST_F(Centre, UpdatesOpenTheirListAndTheirBook) {
    // The order matters: the book told of last is the one the centre names, and it is the first of
    // the stored updates below.
    standin::tellOfChapter(seller.world(), standin::Books::mountains, su);
    standin::tellOfChapter(seller.world(), standin::Books::mirrorFlowers, su);
    standin::tellOfChapter(seller.world(), standin::Books::heroes, su);
    standin::tellOfBookList(seller.world(), 6502, su);
    signInAs(su);
    receiveAllAs(su);
    openCentre();
    see("三侠五义：更新到");
    tap("书单更新");
    tap("先秦诸子入门");
    see("道德经");
    goBack();
    swipeAway("先秦诸子入门");
    see("空空如也怎么能忍");
    goBack();
    tap("书籍追更");
    EXPECT_FALSE(first<ZQHomeZhuiListCell>().numberLabel->isHidden());
    tap("三侠五义");
    see("狸猫换太子");
    // Opening one book resets the count of that book; the one at the other end keeps its unread
    // chapter.
    EXPECT_EQ(stored("customer_subscription_media_update").first()->countBeforeRead, 0);
    EXPECT_EQ(stored("customer_subscription_media_update").last()->countBeforeRead, 1);
    openCentre();
    tap("书籍追更");
    tap("山海经");
    EXPECT_EQ(topClass(), "ZQCartoonViewController") << "a comic, though its message doesn't say so";
}
