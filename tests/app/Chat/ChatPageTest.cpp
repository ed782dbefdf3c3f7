/*
 * Drives the chat page as its user does, by typing, tapping and going back, and compares three
 * views of the same talk: the rows on the page, the rows stored on the phone and what the
 * partner's phone received. Most tests sign lin in, open a chat and then disturb it with a stopped
 * server, another login, a second chat or a restart. The last two tests call the time and height
 * rules for rows directly, without the app. Order matters throughout, because a partner's phone
 * that signs in late still gets what has waited for it.
 */
#include "app/Common/BuryPoint.h"
#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/IM/Chat/Cells/ChatCells.h"
#include "app/IM/Chat/Cells/ChatTime.h"
#include "app/IM/Chat/ZQChatViewController.h"
#include "app/IM/Friends/BookFriendView.h"
#include "app/IM/Notifications.h"
#include "app/Services/Messages/Notifications.h"
#include "app/Services/Messages/Store/MessageFormat.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/components/RefreshHeader.h"
#include "standin/users/Users.h"
#include "tests/app/Chat/Chatter.h"
#include "tests/app/support/SignIn.h"

using ChatPage = Chatter;

TEST_F(ChatPage, TextsAndFacesGoBothWays) {
    signInAs(lin);
    const auto other = phoneOf(zhou);
    openChatWith(zhou);
    EXPECT_FALSE(RefreshHeader::of(top<ZQChatViewController>().tableView.get()));
    // The empty text must lead to the notice alone, since the list of what the partner received
    // below starts with the next text.
    say("");
    EXPECT_EQ(hud(), "不可以发送空消息哦~");
    say("在读什么？");
    tap("表情");
    // Tapping a face sends it at once as a message of its own; Return is not pressed here.
    tap("[微笑]");
    EXPECT_EQ(other->contents(), (QStringList{"在读什么？", "[微笑]"}));
    const QVariantMap sent = MessageFormat::decode(other->received.value(0));
    // A QVariantMap keeps its keys sorted, so the joined string is stable and any added or lost
    // field shows up here.
    EXPECT_EQ(sent.keys().join(' '), "barlevel channelowner content nickName type userId userPic");
    EXPECT_EQ(sent["nickName"], "林晚晴");

    comes(zhou, lin, "《史记》[赞]");
    comes(shen, lin, "别人的");
    EXPECT_TRUE(isInSight("《史记》[赞]"));
    dontSee("别人的");
    // The text from zhou counts as read because his chat is open, so just the one from shen is
    // left. The list below still names both chats, each by its latest text and the newest first.
    EXPECT_EQ(ZQIMMsgManager::unReadMsgCount(), 1);
    EXPECT_EQ(contentsOf(ZQIMMsgManager::unReadChatMsg()), (QStringList{"别人的", "《史记》[赞]"}));

    bool isTold = false;
    NotificationCenter::shared().addObserver(window(), HasNewChatMsgNotification,
                                             [&](auto&) { isTold = true; });
    goBack();
    EXPECT_TRUE(isTold);
    comes(zhou, lin, "走了？");
    EXPECT_EQ(ZQIMMsgManager::unReadCountWithChatter(accountOf(zhou)), 1);

    // Leaving the chat after texts have come and gone tells the observer. The flag is cleared so
    // that the second visit, which sends and receives nothing, can show that it stays quiet.
    isTold = false;
    openChatWith(zhou); // only reads
    goBack();
    EXPECT_FALSE(isTold);
}

TEST_F(ChatPage, AFriendIsFollowedAndWrittenTo) {
    signInAs(lin);
    ZQGlobal::setHasShowBookFriendGuideView(true);
    const auto other = phoneOf(standin::People::su);
    ZQGlobal::setHasShowUserCenterGuide(true);
    open("sb://UserCenter");
    tap("书友");
    for (int time = 0; time < 2; ++time) // follows, then offers the chat
        for (const BookFriendView* row : all<BookFriendView>())
            if (row->nameLabel->text() == "苏小满") {
                tap(onScreen(row->statusBtn.get()).center());
                break;
            }
    tap("私信TA");
    say("你好");
    // Following sends a message too: the first one received is the custom "book_friend" and the
    // typed text comes second.
    ASSERT_EQ(other->received.size(), 2);
    EXPECT_EQ(MessageFormat::decode(other->received[0])["content"].toMap().value("type"), "book_friend");
    EXPECT_EQ(other->contents()[1], "你好");
}

// The line for messages belongs to the phone that has signed in last.
TEST_F(ChatPage, WhoHasTwoPhonesCanChatOnTheFirstAgain) {
    signInAs(lin);
    const auto secondPhone = phoneOf(lin);
    settle();
    EXPECT_FALSE(Messaging::shared().isSignedIn());
    // Opening a chat takes the messaging line back, which in turn throws the second phone out.
    open("sb://UserCenter/TheirsUserCenterController", {{"userPubID", standin::pubId(zhou)}});
    tap("私信");
    top<ZQChatViewController>();
    EXPECT_TRUE(secondPhone->isThrownOut);

    const auto thirdPhone = phoneOf(lin);
    settle();
    EXPECT_FALSE(Messaging::shared().isSignedIn());
    // This time the page is already open, so sending has to win the line back by itself, without
    // leaving the message marked as failed.
    say("我回来了");
    dontSee("重新发送");
    EXPECT_TRUE(thirdPhone->isThrownOut);
    EXPECT_EQ(phoneOf(zhou)->contents(), QStringList{"我回来了"});
    goBack();

    // With the line given up and the relay gone, the chat cannot get a line, and the button
    // answers with a notice.
    Messaging::shared().logOff();
    seller.relay.stop();
    tap("私信");
    see("网络开小差啦，过会儿才能聊哦！");
}

TEST_F(ChatPage, AFailedMessageIsSentAgainByATapAndArrivesOnce) {
    signInAs(lin);
    openChatWith(zhou);
    stopServer();
    say("听得到吗");
    // A retry while the server is still down must leave the row failed and ready for another tap.
    tap("重新发送");
    EXPECT_EQ(storedWith(zhou).value(0)->sendStatus, ZQChatTextModel::Failed);
    startServer();
    tap("重新发送");
    dontSee("重新发送");
    // The row is already sent, so this hands the same message over a second time. The partner must
    // still end up with one copy.
    ZQIMMsgManager::sharedManager().send(storedWith(zhou).value(0)); // as after a lost answer
    settle();
    EXPECT_EQ(storedWith(zhou).value(0)->sendStatus, ZQChatTextModel::Sent);
    EXPECT_EQ(phoneOf(zhou)->contents(), QStringList{"听得到吗"});
}

// Her login has run out on a page above the chat.
TEST_F(ChatPage, WhoMustSignInFirstFindsHerLineAfterwards) {
    signInAs(lin);
    openChatWith(zhou);
    say("早");
    open("sb://UserCenter/ZQFeedbackViewController");
    UserInfo::userLogout();
    goBack();
    EXPECT_EQ(hud(), "登录失败");
    // Without a login the text is neither sent nor added to the rows. It has to survive the
    // sign-in in the editor, and the Return below then sends it.
    say("你好");
    signInOverThePage(lin);
    EXPECT_EQ(top<ZQChatViewController>().inputBar->editor->text(), "你好");
    EXPECT_EQ(shown(), QStringList{"早"});
    press(Qt::Key_Return);
    settle();
    EXPECT_EQ(phoneOf(zhou)->contents(), QStringList({"早", "你好"}));
}

TEST_F(ChatPage, EachOfTwoChatsKeepsItsPartnerAndItsGifts) {
    signInAs(lin);
    openChatWith(zhou);
    openChatWith(shen);
    // The chat with zhou lies under the one with shen. His text must not appear in the upper chat,
    // but must be there when the lower one is shown again.
    comes(zhou, lin, "给下面的");
    dontSee("给下面的");
    tap("赠书");
    goBack();
    stopServer();
    const auto gift = make<ShareInfo>();
    gift->moduleType = ContentKind::BookGift;
    // Both chat pages exist while this is posted. The receiver's account decides which of them
    // takes the gift, so shen gets one row and zhou none.
    const std::optional<ChatPartner> receiver{{.imAccount = accountOf(shen)}};
    NotificationCenter::shared().post(SendBookInIMNotification, gift.get(),
                                      {{"receiver", QVariant::fromValue(receiver)}});
    NotificationCenter::shared().post(ReceiveBookSuccessNotification, nullptr, {{"count", 1}});
    see("赠书消息发送失败");
    EXPECT_EQ(storedWith(shen).size(), 1);
    startServer();
    tap("重新发送");
    dontSee("重新发送");
    // The retry sends the stored gift itself, so shen's phone gets one message and not a second
    // gift.
    EXPECT_EQ(phoneOf(shen)->received.size(), 1);

    goBack();
    say("给周");
    comes(zhou, lin, "收到");
    EXPECT_EQ(shown(), (QStringList{"给下面的", "给周", "收到"}));
    EXPECT_EQ(phoneOf(zhou)->contents(), QStringList{"给周"});
    EXPECT_EQ(ZQIMMsgManager::unReadMsgCount(), 0);
}

TEST_F(ChatPage, AGiftReachesThePartnerThoughTheChatWasLeftMeanwhile) {
    signInAs(lin);
    openChatWith(zhou);
    tap("赠书");
    tap("红楼梦");
    tap("确定");
    // The slow answer leaves time to quit the chat and begin another gift while the first is still
    // being packed. The finished gift must go to zhou, for whom it was begun, and not to the chat
    // that is open by then.
    seller.server.delay = 0.3;
    withoutWaiting([&] {
        tap("赠送");
        navigation()->popToRootViewController(false);
        openChatWith(shen); // another gift is begun before the first is packed
        tap("赠书");
    });
    EXPECT_TRUE(waitUntil([] {
        const auto rows = storedWith(zhou);
        return rows.size() == 1 && rows[0]->sendStatus == ZQChatTextModel::Sent;
    }));
    EXPECT_EQ(phoneOf(zhou)->received.size(), 1);
    EXPECT_TRUE(storedWith(shen).isEmpty());
}

TEST_F(ChatPage, AGiftIsGivenAndTakenInTheChat) {
    life([&] {
        signInAs(lin);
        openChatWith(zhou);
        tap("赠书");
        for (const char* title : {"红楼梦", "朝花夕拾", "唐诗三百首"})
            tap(title);
        tap("确定");
        tap("赠送");
        see("电子书馈赠");
        // The gift must be on the server before this life ends, because the next one opens it on
        // another phone.
        EXPECT_TRUE(
            waitUntil([&] { return seller.world().has("SELECT 1 FROM shares WHERE shareType = 19"); }));
    });
    lifeOnSecondPhone([&] {
        signInAs(zhou);
        openFromCentre("林晚晴");
        tap("电子书馈赠");
        EXPECT_EQ(BuryPoint::modelWrap().showType(), 6);
        tap("拆开");
        // Two of the three books are picked, which is where the number 2 in the giver's notice and
        // the "领取2本" in her experience list come from.
        tap("红楼梦");
        tap("朝花夕拾");
        tap("领取赠书");
        tap("去书架");
        openFromCentre("林晚晴");
        see("你领取了林晚晴的");
    });
    life([&] {
        openFromCentre("周远山");
        see("周远山领取了你的");
        EXPECT_EQ(storedWith(zhou).last()->contentFields()["number"], 2);
        tap("电子书馈赠");
        see("朝花夕拾");

        ZQGlobal::setHasShowUserCenterGuide(true);
        open("sb://UserCenter"); // where the experience that it earned is listed
        tap("等级");
        tap("赠书");
        see("领取2本");
    });
}

TEST_F(ChatPage, ANoteOnAFriendsOwnFileLeadsToNoStorePage) {
    signInAs(lin);
    openChatWith(zhou);
    QJsonObject note = sharedBook();
    note["shareType"] = int(ContentKind::Note);
    // An empty saleId marks a book that the store does not sell, so the tap gives a notice and the
    // chat stays on top.
    note["params"] = R"({"saleId": "", "mediaId": "tang300", "bookType": 2})";
    comes(zhou, lin, note, "Share");
    tap("西游记");
    EXPECT_EQ(hud(), "书城里没有这本书");
    EXPECT_EQ(top<ZQChatViewController>().title(), "周远山");
}

TEST_F(ChatPage, ASharedBookOpensAndAClearedHistoryStaysCleared) {
    life([&] {
        signInAs(lin);
        comes(shen, lin, "留着");
        openChatWith(zhou);
        comes(zhou, lin, sharedBook(), "Share");
        tap("西游记");
        EXPECT_STREQ(navigation()->topViewController()->metaObject()->className(), "BookDetailController");
        see("吴承恩");
        comes(zhou, lin, "好看吗");
        // The chat is still open but covered by the book's page, so the text counts as unread
        // until going back shows it.
        EXPECT_EQ(ZQIMMsgManager::unReadCountWithChatter(accountOf(zhou)), 1);
        goBack();
        see("好看吗");
        EXPECT_EQ(ZQIMMsgManager::unReadCountWithChatter(accountOf(zhou)), 0);
        tap("更多");
        tap("清空聊天记录");
        EXPECT_EQ(hud(), "已清除");
        dontSee("西游记");
    });
    // A new life reads the rows from storage again. The cleared chat must stay empty, while the
    // chat with shen, which was not cleared, keeps its text.
    life([&] {
        openChatWith(zhou);
        EXPECT_TRUE(shown().isEmpty());
        EXPECT_EQ(contentsOf(ZQIMMsgManager::unReadChatMsg()), QStringList{"留着"});
    });
}

TEST_F(ChatPage, AReportNamesThePartnerAndSucceedsOnlyWhenItIsAccepted) {
    signInAs(lin);
    openChatWith(zhou);
    tap("更多");
    press(Qt::Key_Down);
    press(Qt::Key_Down);
    press(Qt::Key_Return);
    tap("版权");
    tap("广告");
    // The refused report must leave the form as it is, because the second tap on the same button
    // sends it without choosing anything again.
    seller.setReply("addReport", {.code = 1, .message = "服务繁忙"});
    tap("发送");
    EXPECT_EQ(hud(), "服务繁忙");
    seller.clearReply("addReport");
    tap("发送");
    EXPECT_EQ(hud(), "举报成功");
    top<ZQChatViewController>();
    EXPECT_EQ(
        seller.world().text("SELECT reportType || targetType || targetId || targetContent FROM reports"),
        "GGUSER1002周远山");
}

TEST_F(ChatPage, TheBarStandsOnTheKeyboardOrTheFaces) {
    signInAs(lin);
    UIKeyboard::shared().setHeight(250);
    openChatWith(zhou);
    ChatInputBar& bar = *top<ZQChatViewController>().inputBar;
    type(bar.editor, QString(200, u'书'));
    // The window is 667 high. The bar ends at 667 - 250 = 417 above the keyboard and at 667 - 171
    // = 496 above the faces. With both away it lies at the foot, as 621 + 46 = 667.
    EXPECT_EQ(onScreen(&bar).bottom(), 667 - 250);
    EXPECT_EQ(bar.editor->height(), 85);
    tap("表情");
    EXPECT_EQ(onScreen(&bar).bottom(), 667 - 171);
    swipe("[眨眼]", leftwards);
    EXPECT_EQ(first<ZQChatIconView>().pageControl->currentPage(), 1);
    tap({187, 200});
    EXPECT_EQ(onScreen(&bar), QRectF(0, 621, 375, 46));
    EXPECT_TRUE(all<ZQChatIconView>().isEmpty());
    tap("表情");
    // Escape closes the faces and nothing more; the chat must still be the top page.
    press(Qt::Key_Escape);
    EXPECT_TRUE(all<ZQChatIconView>().isEmpty());
    top<ZQChatViewController>();
}

TEST(ChatRows, SayTheirTimeUnlessTheyFollowClosely) {
    // A row keeps quiet about its time up to five minutes after the one before: 15:05 after 15:00
    // gives nothing, 12:06 after 12:00 gives a time. A row older than the one before it shows its
    // time, and so does the first of a new day, even one minute later. The year is looked at
    // before "yesterday": 2019-12-31 seen on 2020-01-01 gets its full date.
    const struct {
        QString time, before;
        QDate today;
        QString expected;
    } cases[]{
        {"2020-03-01 15:05", "", {2020, 3, 1}, "下午15:05"},
        {"2020-03-01 15:05", "2020-03-01 15:00", {2020, 3, 1}, ""},
        {"2020-03-01 12:05", "2020-03-01 15:00", {2020, 3, 1}, "中午12:05"}, // it has waited
        {"2020-03-01 12:06", "2020-03-01 12:00", {2020, 3, 1}, "中午12:06"},
        {"2020-03-01 00:00", "2020-02-29 23:59", {2020, 3, 1}, "凌晨0:00"},
        {"2020-02-29 09:30", "", {2020, 3, 1}, "昨天 上午9:30"},
        {"2020-02-05 07:00", "", {2020, 3, 6}, "2月5日 早上7:00"},
        {"2019-12-31 18:00", "", {2020, 1, 1}, "2019年12月31日 晚上18:00"},
    };
    for (const auto& [time, before, today, expected] : cases)
        EXPECT_EQ(ChatTime::convertTime(time, before, today), expected);
}

TEST(ChatRows, AreAsHighAsTheirKindAsks) {
    const struct {
        QString type, content;
        // The second height is for a row at the same time as the one before, which has no time
        // line. That saves 35 for a text (171 - 136) and 40 for a notice (82 - 42). A share whose
        // content is not an object has one fixed height, and an unknown kind takes no room.
        double alone, following;
    } cases[]{{"Text", "[微笑]", 171, 136}, {"Share", R"({"title": "书"})", 166, 131},
              {"Share", "[]", 150, 150},    {"Book", "{}", 137, 102},
              {"Notify", "{}", 82, 42},     {"Voice", "x", 0, 0}};
    const auto row = make<ZQChatTextModel>();
    row->time = "2020-03-01 15:05";
    for (const auto& each : cases) {
        row->type = each.type;
        row->content = each.content;
        EXPECT_EQ(ChatCells::heightFor(*row, ""), each.alone);
        EXPECT_EQ(ChatCells::heightFor(*row, row->time), each.following);
    }
}
