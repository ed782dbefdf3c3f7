#include "app/Services/Library/ZQShelfInterface.h"
#include "app/UserCenter/Login/ZQLoginController.h"
#include "app/UserCenter/Theirs/OtherUserCenterCell.h"
#include "app/UserCenter/Theirs/StealBookViewController.h"
#include "app/UserCenter/Theirs/TheirsUserCenterController.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "platform/ui/UINavigationController.h"
#include "standin/books/Books.h"
#include "tests/app/UserCenter/PersonalPages.h"

namespace {
class Theirs : public PersonalPages {
public:
    static constexpr qint64 me = standin::People::xu;

    // The last controller on the navigation stack is the visible page; take() looks for its pop-up
    // there and topClass() names it.
    static UIViewController* page() { return navigation()->viewControllers().last().get(); }
    static QString topClass() { return page()->metaObject()->className(); }
    // Answers the card over the top page and returns what the HUD said. The card's isCaught is
    // replaced before the tap, so the outcome is the test's choice. The HUD is read before the
    // wait for the card to go, so the words belong to this tap.
    static QString take(bool isCaught = false) {
        auto* card = qobject_cast<StealBookViewController*>(popUpViewController(page()));
        if (!card) giveUp("No book is offered");
        card->isCaught = [=] { return isCaught; };
        tap("悄悄拿走");
        const QString outcome = hud();
        seeGo("悄悄拿走");
        return outcome;
    }
    // Waits for the title first, then looks for the row whose subtitle is exactly that text; rows
    // without a subtitle label are passed over. Callers ask again after leaving the page instead
    // of keeping the button, since it belongs to a cell.
    static UIButton* praiseOf(const QString& title) {
        see(title);
        for (const auto* row : all<OtherUserCenterCell>())
            if (row->subTitleLabel && row->subTitleLabel->text() == title)
                return row->footView->praiseButton.get();
        giveUp("No row for " + title);
    }
    // Fields are set by name at run time. Qt takes an unknown name as a dynamic property, so a
    // misspelt key would leave the model as it was and not fail here.
    static Ref<PublishPostModel> post(const QVariantMap& fields) {
        const auto made = make<PublishPostModel>();
        for (auto field = fields.begin(); field != fields.end(); ++field)
            made->setProperty(qPrintable(field.key()), field.value());
        return made;
    }
};
}

TEST_F(Theirs, APostsAuthorIsFollowedAndUnfollowed) {
    const qint64 author = standin::People::shen;
    // Follows in both directions go, so the first tap makes a one-sided follow and the button
    // reads 已关注, not 已互粉.
    seller.world().run("DELETE FROM follows WHERE ?1 IN (userId, followedId)", {me});
    // The guide counts as already shown, so it doesn't lie over the tabs that are tapped next.
    ZQGlobal::setHasShowSearchBarGuideView(true);
    signInAs(me);
    for (const char* target : {"发现", "书吧", "红楼梦", "如果能和一位做朋友，你选谁？"})
        tap(target);
    tap(the("沈书瑶").at(0));
    top<TheirsUserCenterController>();
    tap("加书友");
    EXPECT_EQ(hud(), "添加关注成功");
    // relationOf gives 0 for the one-sided follow here and -1 below, once it has been cancelled.
    EXPECT_EQ(standin::relationOf(seller.world(), me, author), 0);
    tap("已关注");
    tap("取消关注");
    see("取消关注成功");
    EXPECT_EQ(standin::relationOf(seller.world(), me, author), -1);

    // The author follows me from now on. The page is opened anew to load that, and following back
    // then gives 已互粉.
    seller.world().insert("follows", {{"userId", author}, {"followedId", me}});
    goBack();
    openCenterOf(author);
    // A refusal shows the server's own words and must leave the button at 加书友, because the same
    // text is tapped again.
    seller.setReply("addBookFriend", {{}, 7, "关注太频繁"});
    tap("加书友");
    see("关注太频繁");
    seller.clearReply("addBookFriend");
    tap("加书友");
    tap("已互粉");
    tap("私信TA");
    EXPECT_EQ(topClass(), "ZQChatViewController");
}

TEST_F(Theirs, AGuestIsAskedToSignIn) {
    openCenterOf(standin::People::gu);
    for (const char* button : {"加书友", "私信"}) {
        tap(button);
        top<ZQLoginController>();
        // The login lies over the profile, so it is left before the next button can be reached.
        goBack();
    }
    tap(the("点赞").at(0));
    top<ZQLoginController>();
}

TEST_F(Theirs, TheBookThatIsReadIsTakenOnce) {
    const QString id = QString::number(standin::Books::threeKingdoms);
    // All owned copies of the book get the current time, and the follow below makes zhou reachable
    // under 书友. OR IGNORE keeps the insert from failing if the follow is there already.
    seller.world().run("UPDATE ownedBooks SET created = ? WHERE bookId = ?", {seller.world().now(), id});
    seller.world().run("INSERT OR IGNORE INTO follows VALUES (?, ?, 0)", {me, standin::People::zhou});
    ZQGlobal::setHasShowBookFriendGuideView(true);
    openTabAs(me);
    tap("书友");
    tap("周远山");
    tap("罗贯中");
    // Being caught leaves the shelf as it was, so the same book can be tried again.
    EXPECT_EQ(take(true), "被人发现了，还是换一本吧!");
    EXPECT_FALSE(ZQShelfInterface::eBookFromShelf(id));
    tap("罗贯中");
    EXPECT_EQ(take(), "成功拿走,已放入我的-书架!");
    // The success message may come before the book's file, hence the wait. The entry is
    // dereferenced without a check, so it has to exist by the time the message shows.
    ASSERT_TRUE(waitUntil([&] { return ZQShelfInterface::eBookFromShelf(id)->holding().isHere; }));
    EXPECT_EQ(ZQShelfInterface::eBookFromShelf(id)->type, ZQEBook::OtherTrial);
    tap("罗贯中");
    // Nobody catches the taker this time either; the book is refused because the second try has
    // put it on the shelf.
    EXPECT_EQ(take(), "盗亦有道，书架上已有这本书啦~换一本吧!");
    goBack();
    goBack();
    tap("书架");
    see("三国演义");
}

TEST_F(Theirs, TheShelfTellsAnErrorFromEmptinessAndOffersItsBooks) {
    open("sb://UserCenter/TheirsShelfViewController", {{"userPubId", "1012"}});
    see("Ta的书架空空如也~");
    // A failed load must not look like the empty shelf above: it has its own text and a 刷新 that
    // loads again.
    seller.setReply("downloadBookList", {{}, 200, "故障"});
    open("sb://UserCenter/TheirsShelfViewController", {{"userPubId", "1006"}});
    see("服务器故障");
    seller.clearReply("downloadBookList");
    tap("刷新");
    see("Ta正在读《");

    // A sale record with shelfStatus 0 lets the card open, and the taking itself is refused.
    const QJsonObject offSale{{"mediaId", 5}, {"saleId", 5}, {"title", "旧书"}, {"shelfStatus", 0}};
    seller.setReply("getMedia", {{{"mediaSale", QJsonObject{{"mediaList", QJsonArray{offSale}}}}}});
    tap("庄子");
    EXPECT_EQ(take(), "该书已下架!");
    // With no sale record at all the failure comes without a tap on 悄悄拿走. That is why take() isn't
    // used here: the test waits for the message and for the card to be gone.
    seller.setReply("getMedia", {{{"mediaSale", QJsonObject{{"mediaList", QJsonArray()}}}}});
    tap("庄子");
    see("获取图书信息失败");
    seeGo("悄悄拿走");
}

TEST_F(Theirs, RowsLeadToThePlanTheChannelAndTheSource) {
    signInAs(me);
    openCenterOf(standin::People::shen);
    tap("人订阅");
    EXPECT_EQ(topClass(), "ChannelDetailController");
    goBack();
    tap(the("发布了一条投票").at(0));
    EXPECT_TRUE(topClass().contains("Post")) << qPrintable(topClass());
    goBack();
    tap(all<PublicationFootView>().last()->sourceBtn);
    // Where the source button leads depends on the last publication, so a bar and a channel are
    // both right.
    EXPECT_TRUE(topClass() == "ZQBookBarViewController" || topClass() == "ChannelDetailController");
    // The user is looked up by a plan run that fits, so the test doesn't depend on one fixed
    // person.
    openCenterOf(seller.world().number("SELECT userId FROM planRuns WHERE status = 1 AND NOT isQuit"));
    see("Ta的读书计划");
    tap(the("已完成").at(0));
    EXPECT_EQ(topClass(), "ReadPlanPlanViewController");
}

TEST_F(Theirs, TheHeadingsLeadToTheShelfAndTheChannels) {
    signInAs(me);
    openCenterOf(standin::People::chen);
    tap("Ta正在读");
    EXPECT_EQ(topClass(), "TheirsShelfViewController");
    see("庄子");
    goBack();
    tap("Ta的频道");
    EXPECT_EQ(topClass(), "TheirsChannelListController");
    see("砚秋读经典");
}

TEST_F(Theirs, AProfileThatAloneHasFailedCanBeLoadedAgain) {
    signInAs(me);
    seller.setReply("getUser", {{}, 200, "故障"});
    openCenterOf(standin::People::chen);
    // Only getUser fails, so the shelf's heading must still appear beside the retry row.
    see("Ta正在读");
    seller.clearReply("getUser");
    tap("加载失败，点击重试");
    see("陈砚秋");
    see("加书友");
}

TEST_F(Theirs, APraiseCountsOnceAndARefusedOneNot) {
    seller.world().run("DELETE FROM praises WHERE userId = ?", {me});
    signInAs(me);
    openCenterOf(standin::People::gu);
    auto* praise = qobject_cast<UIButton*>(see(the("点赞").at(0)));
    // toInt() gives 0 for a title that is no number, so a button without a count starts from 0.
    const int before = praise->title().toInt();
    seller.setReply("praiseComment", {{}, 7, "稍后再试"});
    tap(praise);
    EXPECT_EQ(praise->title().toInt(), before);
    seller.clearReply("praiseComment");
    // With 4 before, the first round gives 5 and the second must stay at 5, as the praise is there
    // already. pass(4) lets the last HUD go before each tap.
    for (int time = 0; time < 2; ++time) {
        pass(4);
        tap(praise);
        EXPECT_EQ(praise->title().toInt(), before + 1);
        EXPECT_TRUE(praise->isSelected());
    }
}

TEST_F(Theirs, APraiseOnItsPageShowsInThePublicationsRow) {
    seller.world().run("DELETE FROM praises WHERE userId = ?", {me});
    signInAs(me);
    openCenterOf(standin::People::shen);
    for (const char* title : {"红楼梦里的一场雪", "如果能和一位做朋友，你选谁？"}) {
        SCOPED_TRACE(title);
        // The count is read before the praise is given on the publication's own page; the row
        // behind it has to show one more after the return, without being opened anew.
        const int before = praiseOf(title)->title().toInt();
        tap(title);
        tap("点赞");
        goBack();
        EXPECT_TRUE(praiseOf(title)->isSelected());
        EXPECT_EQ(praiseOf(title)->title().toInt(), before + 1);
    }
}

TEST_F(Theirs, PublicationsArePagedOnceEachAlsoWithoutTheUpperRows) {
    // One author gets all posts, which makes enough of them for several pages and many layouts.
    seller.world().run("UPDATE posts SET userId = ?", {standin::People::han});
    seller.setReply("multiAction", {{}, 200, "故障"});
    openCenterOf(standin::People::han);
    auto& center = top<TheirsUserCenterController>();
    // The failed multiAction leaves out the upper rows, so there is one row at the top and a first
    // page of 10 publications: 1 + 10 = 11.
    EXPECT_EQ(center.proxy->cellViewModels.size(), 11);
    // The limit of 20 turns ends the loop even if hasMoreData() stayed true.
    for (int turn = 0; turn < 20 && center.hasMoreData(); ++turn)
        scrollToEnd();
    QSet<QString> ids, cells;
    for (const auto& row : center.proxy->cellViewModels.mid(1)) {
        ids << refIn<Publication>(row->model)->digestId;
        cells << row->nib;
    }
    // The set drops repeated ids, so equal sizes mean that no publication was loaded twice across
    // page borders.
    EXPECT_EQ(ids.size(), center.proxy->cellViewModels.size() - 1);
    EXPECT_GE(ids.size(), 40);
    EXPECT_GE(cells.size(), 6);
}

TEST_F(Theirs, SomebodyWithNothingHasAPrompt) {
    const qint64 newcomer = seller.world().insert(
        "users",
        {{"account", "new"}, {"nickName", "新人"}, {"avatar", ""}, {"introduction", "爱读书\n也爱写"}});
    openCenterOf(newcomer);
    see("空空如也怎么能忍");
    see("新人");
    // The line break in the introduction is shown as a space.
    see("爱读书 也爱写");
}

TEST_F(Theirs, WhatAPublicationHasChoosesItsLayout) {
    // The vote types come before the pictures: type 32 is a WordVote even with a picture.
    // Otherwise a first and a third picture give MoreImage though the second is absent, and a
    // second one without the first counts as no picture.
    const std::pair<QVariantMap, QString> cases[] = {
        {{{"postType", 32}, {"smallPic1Path", "a"}}, "WordVote"},
        {{{"postType", 31}}, "ImageVote"},
        {{{"smallPic1Path", "a"}, {"smallPic3Path", "c"}}, "MoreImage"},
        {{{"smallPic1Path", "a"}, {"smallPic2Path", "b"}}, "LeftImage_Post"},
        {{{"smallPic2Path", "b"}}, "TitleDesc"}};
    for (const auto& [fields, kind] : cases)
        EXPECT_EQ(ZQPublishArticleAndPostBusiness::cellNameFor(*post(fields)), "OtherUserCenterCell_" + kind);
    const auto article = make<PublishArticleModel>();
    EXPECT_EQ(ZQPublishArticleAndPostBusiness::cellNameFor(*article), "OtherUserCenterCell_TitleDesc");
    article->pic1Path = "a";
    EXPECT_EQ(ZQPublishArticleAndPostBusiness::cellNameFor(*article), "OtherUserCenterCell_BigImage");
}
