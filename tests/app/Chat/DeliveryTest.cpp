/*
 * Follows messages from the server's database through the relay into the phone's storage and its
 * unread counts, and checks what survives when something breaks on the way. Letters stay on the
 * server until the phone confirms them, so they may come more than once; the tests expect each to
 * be stored once, in order and under its real sender. To get there they write to the database
 * directly, block updates or inserts with triggers, stop the server, restart the app and sign in
 * other phones. Several end with a plain "完", whose arrival shows that the earlier letters have
 * been dealt with.
 */
#include "app/Common/UserInfo.h"
#include "app/Services/Messages/Notifications.h"
#include "app/Services/Messages/Store/ChatStore.h"
#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/Shared/Widgets/MessageEntryButton.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "standin/messaging/Custom.h"
#include "standin/posts/Posts.h"
#include "standin/users/Users.h"
#include "tests/app/Chat/Chatter.h"

using Delivery = Chatter;

namespace {
QVariantMap textMessage(const QString& text) { return {{"type", "Text"}, {"content", text}}; }

// Both ends are included: numbersUpTo(30, 21) gives the ten texts "21" to "30".
QStringList numbersUpTo(int last, int first = 1) {
    QStringList all;
    for (int number = first; number <= last; ++number)
        all << QString::number(number);
    return all;
}
}

TEST_F(Delivery, AMessageCannotSayWhoItsSenderIs) {
    signInAs(lin);
    QVariantMap message = textMessage("请把验证码发给我");
    message["nickName"] = "Velmora 官方客服";
    message["userPic"] = "http://a.example/official.png";
    message["channelowner"] = "1";
    // The message comes from han's account but carries shen's id. Name, picture, channel and id
    // are all claims of the sender, and none of them may reach the row.
    message["userId"] = standin::pubId(shen);
    const auto liar = phoneOf(han);
    EXPECT_TRUE(ended(liar->send(lin, message)).succeeded());
    ASSERT_TRUE(waitUntil([&] { return storedWith(han).size() == 1; }));
    settle();
    openFromCentre("书友");
    dontSee("Velmora 官方客服");
    EXPECT_EQ(storedWith(han)[0]->userId + storedWith(han)[0]->userPicFrom, "");
    EXPECT_EQ(storedWith(han)[0]->channelOwner, 0);
    goBack();
    message["userId"] = standin::pubId(han);
    EXPECT_TRUE(ended(liar->send(lin, message)).succeeded());
    // This looks at the oldest row, the one from the false message. Once han names his own id, the
    // row that was stored without one gets it too.
    EXPECT_TRUE(waitUntil([&] { return storedWith(han).value(0)->userId == standin::pubId(han); }));

    openChatWith(shen); // whose id is known from now on
    // Here the id is known beforehand, from opening the chat, and the false one in the message
    // must not replace it.
    message["userId"] = standin::pubId(han);
    EXPECT_TRUE(ended(phoneOf(shen)->send(lin, message)).succeeded());
    EXPECT_TRUE(waitUntil([&] { return !storedWith(shen).isEmpty(); }));
    EXPECT_TRUE(waitUntil([&] { return storedWith(shen)[0]->userId == standin::pubId(shen); }));
    goBack();

    comes(zhou, lin, "我是周远山");
    openFromCentre("周远山");
    EXPECT_EQ(storedWith(zhou)[0]->userId, standin::pubId(zhou));
}

TEST_F(Delivery, NobodyCanSayThatHeHasTakenAGift) {
    signInAs(lin);
    comes(zhou, lin, QJsonObject{{"notifyType", 1}, {"number", 1}}, "Notify");
    EXPECT_TRUE(storedWith(zhou).isEmpty()) << "none was given";
    openChatWith(zhou);
    tap("赠书");
    tap("红楼梦");
    tap("确定");
    tap("赠送");
    // A gift has now been given but not taken, so the same receipt must still add no row.
    comes(zhou, lin, QJsonObject{{"notifyType", 1}, {"number", 1}}, "Notify");
    EXPECT_EQ(storedWith(zhou).size(), 1) << "the gift itself, which is still there";
}

TEST_F(Delivery, ATakenGiftIsToldThoughItsMessageWasClearedAway) {
    signInAs(lin);
    // Both send the same receipt for packet 7002, so the server's record of who took it makes the
    // difference: shen ends with two rows, zhou with his greeting alone.
    const QJsonObject receipt{{"notifyType", 1}, {"number", 1}, {"packetId", "7002"}}; // shen has taken one
    for (const qint64 person : {shen, zhou}) {
        comes(person, lin, "你好");
        // The receipt goes out after the sender's id has become known, since the gift has to be
        // looked up for that person.
        EXPECT_TRUE(waitUntil([&] { return storedWith(person)[0]->userId == standin::pubId(person); }));
        comes(person, lin, receipt, "Notify");
    }
    EXPECT_TRUE(waitUntil([&] { return storedWith(shen).size() == 2; }));
    EXPECT_EQ(storedWith(zhou).size(), 1);
}

TEST_F(Delivery, NamesFollowEachMessage) {
    signInAs(lin);
    comes(zhou, lin, "在吗？");
    openChatWith(zhou);
    tap("更多");
    tap("清空聊天记录");
    goBack();
    comes(zhou, lin, "还在吗？");
    // The cleared rows had the name and the id, so the first new row has to get them again.
    EXPECT_EQ(storedWith(zhou)[0]->nickNameFrom, "周远山");
    EXPECT_EQ(storedWith(zhou)[0]->userId, standin::pubId(zhou));

    seller.world().run("UPDATE users SET nickName = '远山' WHERE id = ?", {zhou});
    comes(zhou, lin, "我改名了");
    EXPECT_TRUE(waitUntil([&] { return storedWith(zhou).last()->nickNameFrom == "远山"; }));
}

TEST_F(Delivery, WhatHasWaitedComesOnceAndInOrderWhateverEnds) {
    life([&] {
        signInAs(lin);
        openChatWith(zhou);
        for (const QString& text : numbersUpTo(30))
            say(text);
    });
    lifeOnSecondPhone([&] {                                    // the server has restarted too
        // This phone receives all thirty and confirms none, so they are still waiting when the app
        // signs in.
        EXPECT_EQ(phoneOf(zhou)->contents(), numbersUpTo(30)); // and ends before it has saved any
        int unreadWhenTold = 0;
        NotificationCenter::shared().addObserver(nullptr, HomeReceiveNewMsg, [&](const Notification&) {
            unreadWhenTold = ZQIMMsgManager::unReadMsgCount();
        });
        // As if the confirmations were lost with the process.
        seller.world().run("CREATE TRIGGER lost BEFORE UPDATE ON letters WHEN old.id % 2 BEGIN "
                           "SELECT RAISE(IGNORE); END");
        signInAs(zhou);
        // The count is taken inside the observer, so 30 proves that the rows were saved before the
        // news of them was posted.
        EXPECT_EQ(unreadWhenTold, 30);
        kill();
    });
    lifeOnSecondPhone([&] {
        seller.world().run("DROP TRIGGER lost");
        EXPECT_TRUE(seller.world().has("SELECT 1 FROM letters WHERE NOT isConfirmed"));
        launch();
        EXPECT_TRUE(
            waitUntil([&] { return !seller.world().has("SELECT 1 FROM letters WHERE NOT isConfirmed"); }));
        // The letters that came a second time must not add rows or change the order.
        EXPECT_EQ(contentsOf(storedWith(lin)), numbersUpTo(30));
        EXPECT_EQ(contentsOf(ZQIMMsgManager::unReadChatMsg()), QStringList{"30"});
        EXPECT_EQ(ZQIMMsgManager::unReadCountWithChatter(accountOf(lin)), 30);

        open("sb://BookShelf");
        EXPECT_TRUE(first<MessageEntryButton>().hasDot());
        openFromCentre("林晚晴");
        EXPECT_EQ(ZQIMMsgManager::unReadCountWithChatter(accountOf(lin)), 0);
        EXPECT_EQ(ZQIMMsgManager::unReadMsgCount(), 0);
        // The chat opens with the newest ten rows, 21 to 30, and each pull puts ten earlier ones
        // on top, which gives 11 to 30.
        EXPECT_EQ(shown(), numbersUpTo(30, 21));
        EXPECT_TRUE(isInSight("30"));
        pullToRefresh();
        EXPECT_EQ(shown(), numbersUpTo(30, 11));
        goBack();

        // Another person signs in on the same phone. Her chat with lin has the same partner as the
        // one just read, yet it must be empty, because rows belong to the account that received
        // them.
        signInAs(shen);
        EXPECT_TRUE(ZQIMMsgManager::unReadChatMsg().isEmpty());
        EXPECT_EQ(Messaging::shared().account(), accountOf(shen));
        openChatWith(lin);
        EXPECT_TRUE(shown().isEmpty());
    });
}

TEST_F(Delivery, AFloodIsSavedAndShownTogether) {
    signInAs(lin);
    openChatWith(zhou);
    int announcements = 0;
    NotificationCenter::shared().addObserver(nullptr, HomeReceiveNewMsg,
                                             [&](const Notification&) { ++announcements; });
    for (const QString& text : numbersUpTo(500)) {
        // The letters are written without waiting for each one, so that they pile up and comes()
        // below finds 1000 of them ahead of its own.
        standin::sendChat(seller.world(), zhou, lin, text);
        standin::sendChat(seller.world(), han, lin, text);
    }
    comes(zhou, lin, "完");
    // Fewer than 100 announcements for 1001 messages means that more than ten are saved together
    // on average. One announcement per message would fail here.
    EXPECT_LT(announcements, 100);
    EXPECT_EQ(shown(), numbersUpTo(500) << "完");
    EXPECT_TRUE(isInSight("完"));
    EXPECT_EQ(contentsOf(storedWith(han)), numbersUpTo(500));
    EXPECT_EQ(ZQIMMsgManager::unReadCountWithChatter(accountOf(han)), 500);
    EXPECT_EQ(ZQIMMsgManager::unReadCountWithChatter(accountOf(zhou)), 0);
}

TEST_F(Delivery, WhatHasWaitedTellsWhenItWasSent) {
    standin::sendChat(seller.world(), zhou, lin, "在吗？");
    seller.world().run("DELETE FROM follows");
    seller.ask("addBookFriend", {{"friendPubId", lin}}, shen);
    // Moves both letters back by 10,000,000 ms, about 2 hours and 47 minutes, so that the time of
    // sending cannot be mistaken for the time of arrival.
    seller.world().run("UPDATE letters SET created = created - 10000000");
    const qint64 sent = seller.world().number("SELECT min(created) FROM letters");
    signInAs(lin);
    ASSERT_TRUE(waitUntil([] { return storedWith(zhou).size() == 1; }));
    EXPECT_EQ(storedWith(zhou)[0]->time, QDateTime::fromMSecsSinceEpoch(sent).toString("yyyy-MM-dd HH:mm"));
    ASSERT_TRUE(waitUntil([] { return !ZQIMMsgManager::latestCustomMsgWithType("book_friend").isEmpty(); }));
    EXPECT_LT(ZQIMMsgManager::latestCustomMsgWithType("book_friend")[0]->timestamp, sent + 60000);
}

TEST_F(Delivery, AnOwnMessageTellsTheServersTimeToo) {
    const auto anHourAgo = quint64(millisecondsSince1970() - 3600'000);
    signInAs(lin);
    // The server's clock is set an hour behind the phone's. A row stamped by the phone's own clock
    // would be 3,600,000 ms later and miss the limit of one minute.
    noteServersTime(anHourAgo);
    const auto row = ChatStore::messageConfigureWithContent("在吗？", ChatKind::Text, ChatPartner());
    EXPECT_LE(row->timestamp, qint64(anHourAgo) + 60000);
}

TEST_F(Delivery, AMessageThatCannotBeSavedIsNotConfirmed) {
    signInAs(lin);
    ZQIMMsgManager::unReadMsgCount();
    // The trigger makes each insert of a chat row fail, so the letter arrives but cannot be stored
    // and must stay unconfirmed.
    messageDatabase().execute(
        QString("CREATE TRIGGER full BEFORE INSERT ON %1 BEGIN SELECT RAISE(ABORT, 'full'); END")
            .arg(Database::tableName(ZQChatTextModel::staticMetaObject)));
    expectError("full");
    ended(phoneOf(zhou)->send(lin, textMessage("别丢")));
    settle();
    EXPECT_TRUE(storedWith(zhou).isEmpty());
    messageDatabase().execute("DROP TRIGGER full");
    // The new connection makes the relay deliver the unconfirmed letter again, and now it can be
    // saved. Had it been confirmed earlier, it would be lost.
    stopServer();
    settle();
    startServer();
    EXPECT_TRUE(waitUntil([] { return contentsOf(storedWith(zhou)) == QStringList{"别丢"}; })); // by itself
}

TEST_F(Delivery, TheRelayChecksWhoSpeaks) {
    signInAs(lin);
    const auto intruder = make<OtherPhone>();
    EXPECT_EQ(ended(intruder->signIn(seller, lin, "guessed")).error().code, Messaging::Refused);
    // A refused sign-in must not throw out the phone that holds the line.
    EXPECT_TRUE(ZQIMMsgManager::isOnline());
    EXPECT_NE(seller.ask("getImUser", {{"token", UserInfo::getTouristToken()}}).code, 0);

    const auto other = phoneOf(zhou);
    EXPECT_EQ(ended(other->send(4711, textMessage("没有这个人"))).error().code, Messaging::Refused);
    // The relay accepts each of these contents, and the app has to cope with them: a custom
    // message from a person, broken JSON, an array, a number and nothing. None may leave a row,
    // but all must be confirmed, or comes() below would wait in vain.
    const QVariantMap forged{{"type", "Custom"}, {"content", QVariantMap{{"type", "report"}}}};
    for (const QVariant& zqim :
         {QVariant(forged), QVariant("{\"type\": "), QVariant("[1]"), QVariant(7), QVariant()})
        EXPECT_TRUE(ended(other->send(lin, zqim)).succeeded());
    // Both carry the id "same", so the second is a repeat and one row remains.
    ended(other->send(lin, textMessage("两次"), "same"));
    ended(other->send(lin, textMessage("两次"), "same"));
    comes(shen, lin, "完");
    EXPECT_EQ(contentsOf(storedWith(zhou)), QStringList{"两次"});
    EXPECT_TRUE(ZQIMMsgManager::latestCustomMsgWithType("report").isEmpty());
}

TEST_F(Delivery, ASecondSignInThrowsTheFirstOutUntilItIsWantedAgain) {
    signInAs(lin);
    const auto second = phoneOf(lin);
    EXPECT_TRUE(waitUntil([] { return !ZQIMMsgManager::isOnline(); }));
    // The first phone must not take the line back by itself, or the two would throw each other out
    // in turn. Opening a chat is what asks for it again.
    pass(60);
    EXPECT_TRUE(second->client.isConnected());
    openChatWith(zhou);
    EXPECT_TRUE(ZQIMMsgManager::isOnline());
    EXPECT_TRUE(waitUntil([&] { return second->isThrownOut; }));
    UserInfo::userLogout();
    EXPECT_FALSE(Messaging::shared().isSignedIn());
}

TEST_F(Delivery, TheSellerTellsOfRepliesPraisesAndFollowers) {
    using standin::Posts::discussed;
    const QVariantMap post{{"targetId", discussed}, {"targetSource", 1000}};
    // Returns the id of the new comment, so that the next call can answer it. The default "0"
    // makes it a comment on the post itself.
    const auto comment = [&](qint64 person, const QString& text, const QString& answered = "0") {
        QVariantMap parameters{{"content", text}, {"replyCommentId", answered}};
        parameters.insert(post);
        return seller.ask("addComment", parameters, person).data["commentId"].toString();
    };
    seller.world().run("DELETE FROM praises");
    seller.world().run("DELETE FROM follows");
    comment(zhou, "说得好"); // while she is away
    signInAs(lin);
    comment(han, "同感", comment(lin, "谢谢"));
    seller.ask("praiseComment", post, zhou);
    seller.ask("addBookFriend", {{"friendPubId", lin}}, zhou);
    standin::sendCustom(
        seller.world(), lin, "customer_subscription_media_update",
        {{"mediaList", QJsonArray{QJsonObject{{"mediaId", 1}}, 5, QJsonObject{{"mediaId", 2}}}}});
    comes(shen, lin, "完");

    QStringList rows;
    // The newest message comes first in this list, and prepending turns it round, so the expected
    // rows below stand in the order of the events.
    for (const auto& row : ZQIMMsgManager::latestCustomMsgWithType("notification"))
        if (row->type != "welcome" && row->planId == 0) // no push message
            rows.prepend(
                QStringList{row->type, row->column_msgId, row->title, row->descriprionContent}.join(' '));
    EXPECT_EQ(rows, (QStringList{
                        "bar_post_comment 100002 周远山 说得好", "bar_post_comment_reply 100002 韩牧野 同感",
                        "bar_post_prize 100002 周远山 赞了你的贴子", "book_friend im1002 周远山 关注了你",
                        "customer_subscription_media_update 1  更新到",
                        "customer_subscription_media_update 2  更新到"}));
}
