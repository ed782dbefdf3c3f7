/*
 * Calls the message store directly, without pages, to check chat rows, unread counts and the
 * merging of notices into rows. The store takes the current user from the UserInfo singleton, so
 * become() comes before the calls it is meant for, and a switch in mid-test shows whose data is
 * returned. Notices enter either through custom() or through pushed(), and titles() reads them
 * back by group. The last test needs no user or store: it runs a table of contents through
 * MessageFormat.
 */
#include "app/Common/UserInfo.h"
#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/Services/Messages/Store/MessageFormat.h"
#include "tests/app/Chat/Chatter.h"

#include <QFileInfo>

namespace {
struct MessageStores : Chatter {
    using Store = ZQIMMsgManager;

    // Writes the singleton only and sends no login request. The id "guest" is the one that makes
    // the user a tourist.
    static void become(const QString& pubId) {
        UserInfo& user = UserInfo::sharedInstance();
        user.token = "token";
        user.userPubId = pubId;
        user.isTourist = pubId == "guest";
    }
    static void custom(const QString& type, QVariantMap fields) {
        fields["type"] = type;
        Store::messageHomeConfigureWithContent({{"content", fields}});
    }
    // Pushes from here share msgId and time, so only type, title and planId can tell their rows
    // apart.
    static void pushed(const QString& type, const QString& title, int planId) {
        Store::messagePushConfigureWithContent(
            {{"msgId", "5"}, {"title", title}, {"planId", planId}, {"time", 1'500'000'000'999LL}}, type);
    }
    static QStringList titles(const QString& group) {
        QStringList all;
        for (const auto& row : Store::latestCustomMsgWithType(group))
            all << row->title;
        return all;
    }
};
}

TEST_F(MessageStores, RowsOfOneMomentStayAndGetThePartnersNameOfToday) {
    become("1");
    // Fifty rows written in one go can share a time stamp, so the order expected below must not
    // rest on the time alone.
    for (int number = 0; number < 50; ++number)
        Store::messageConfigureWithContent(QString::number(number), ChatKind::Text, {"im2", "旧名"});
    // The largest possible time as upper bound starts at the newest row. A page holds ten rows,
    // newest first: 49 down to 40.
    const auto page =
        Store::searchMessagesInDBWithUsername({"im2", "新名"}, std::numeric_limits<qint64>::max());
    EXPECT_EQ(contentsOf(page).join(' '), "49 48 47 46 45 44 43 42 41 40");
    EXPECT_EQ(page.last()->nickNameTo, "新名");
    EXPECT_EQ(storedWith(2).size(), 50);
    // The new name is put on the rows handed out for the page; the stored ones keep the name they
    // were written with.
    EXPECT_EQ(storedWith(2)[39]->nickNameTo, "旧名");
    EXPECT_TRUE(Store::searchMessagesInDBWithUsername({"im2"}, 1).isEmpty());
}

TEST_F(MessageStores, TheUnreadFileIsOneUsersAndStaysInItsFolder) {
    become("1");
    // Even an id made of path steps has to give a file that lies directly in the chat folder.
    UserInfo::sharedInstance().userId = "../../x";
    EXPECT_EQ(QFileInfo(Store::unReadChatMsgFilePath()).path(), chatDatabaseFolder());
    // A change by 0 must not create the file.
    Store::changeChatNoReadNumberWithChatter("im2", 0);
    EXPECT_FALSE(QFile::exists(Store::unReadChatMsgFilePath()));
    // Negative changes count for nothing, whether first or last: the result is 1 + 2 = 3, not the
    // sum 1.
    for (const int count : {-1, 1, 2, -1})
        Store::changeChatNoReadNumberWithChatter("im2", count);
    EXPECT_EQ(Store::unReadCountWithChatter("im2"), 3);
    EXPECT_TRUE(Store::unReadChatMsg().isEmpty()); // it has no row
    become("3");
    EXPECT_EQ(Store::unReadCountWithChatter("im2"), 0);
    become("1");
    Store::deleteChatMsgHome();
    EXPECT_EQ(Store::unReadCountWithChatter("im2"), 0);
}

TEST_F(MessageStores, UpdatesGatherWithinTheirKind) {
    become("1");
    // The push, the channel and the bar all use the id 5 on purpose: equal ids may merge within a
    // kind but not across kinds.
    pushed("channel", "推送", 0);
    Store::welcomeAndFollowChannelMsgSaveWithContent(
        {{"type", "channel"}, {"msgId", "5"}, {"source", "5"}, {"title", "频道"}}, "channel");
    EXPECT_EQ(Store::latestCustomMsgWithType("channel").value(0)->type, "channel_artical");
    // The book list belongs to channel 5 as well, so it takes over the row of 频道: one title
    // remains, 书单, with a count of 2.
    custom("channel_booklist", {{"channel", R"({"channelId": 5, "title": "书单"})"}});
    // The second notice of the same bar adds no row; it raises the unread count to 2.
    for (int time = 0; time < 2; ++time)
        custom("bar", {{"bar", R"({"barId": 5, "barName": "书吧"})"}});
    EXPECT_EQ(titles("channel") + titles("bar") + titles("bell"), (QStringList{"书单", "书吧", "推送"}));
    EXPECT_EQ(Store::unReadHomeMsgCountWithType("bar"), 2);
    EXPECT_EQ(Store::unReadHomeMsgCountWithType("notification"), 2);
    EXPECT_FALSE(Store::hasHomeMsg("activity", "5"));

    Store::resetHomeMsgCountBeforeReadZeroWithType("bar", "5");
    EXPECT_EQ(Store::unReadHomeMsgCountWithType("bar"), 0);
    const auto channel = Store::latestCustomMsgWithType("channel").value(0);
    EXPECT_EQ(std::pair(channel->count, channel->countBeforeRead), std::pair(2, 1));
    Store::resetMsgIsReadWithType("notification");
    EXPECT_EQ(Store::unReadHomeMsgCountWithType("notification"), 0);
    // Reading the notifications must leave the row of the bar unread.
    EXPECT_FALSE(Store::latestCustomMsgWithType("bar").value(0)->isRead);
}

TEST_F(MessageStores, NeitherAPushNorAGuestsRowOverwritesAnother) {
    become("guest");
    pushed("notice", "游客的", 0);
    become("1");
    custom("report", {});
    // All four have the same msgId. 甲 and 新甲 share plan 1, so the later one replaces the earlier;
    // plan 0 joins nothing, so 乙 and 丙 both stay.
    for (const auto& [title, plan] : {std::pair("甲", 1), {"乙", 0}, {"丙", 0}, {"新甲", 1}})
        pushed("notice", title, plan);
    pushed("send_book", "别处", 0);
    pushed("unknown", "不存", 0);
    // The five are 游客的, 新甲, 乙, 丙 and 别处. The unknown type is not stored, and the report is no
    // push.
    EXPECT_EQ(messageDatabase().rowCount<ZQPushModel>(), 5);

    for (int time = 0; time < 2; ++time)
        Store::welcomeAndFollowChannelMsgSaveWithContent({}, "welcome");
    // 新甲 stands where 甲 was, after the newer 丙 and 乙. The row saved as a guest is still listed for
    // user 1, while 别处 belongs to another group.
    EXPECT_EQ(titles("bell").join(' '), "欢迎回到Velmora读书 举报消息 游客的 丙 乙 新甲");
    EXPECT_TRUE(Store::latestCustomMsgWithType("welcome").value(0)->isRead);
    // Until this call the welcome is stored as already read. Afterwards the same single row turns
    // unread with a count of 1, however often it was saved before.
    Store::endUsersFirstLogin();
    Store::welcomeAndFollowChannelMsgSaveWithContent({}, "welcome");
    const auto welcomes = Store::latestCustomMsgWithType("welcome");
    ASSERT_EQ(welcomes.size(), 1);
    EXPECT_EQ(std::pair(welcomes[0]->isRead, welcomes[0]->count), std::pair(false, 1));
}

TEST(CustomMessages, BecomeTheFieldsOfARow) {
    // Each case checks one field of the result. Empty title and content fall back to a fixed text,
    // and broken JSON is treated the same way. The id 19000000001 is above the 32-bit limit of
    // 4294967295 and must come through whole. For comment_delete an empty title stays empty; only
    // a missing one is replaced by the content.
    const struct {
        QString type;
        QVariantMap custom;
        QString key, expected;
    } cases[]{
        {"bar_post_best", {{"article", R"({"title": "", "content": ""})"}}, "subTitle", "美图贴子"},
        {"article_post_prize", {{"articleVo", "broken"}}, "subTitle", "美图文章"},
        {"bar_post_comment", {{"articleVo", R"({"title": "", "content": "正文"})"}}, "subTitle", "正文"},
        {"bar_post_prize", {{"articleVo", R"({"mediaDigestId": 19000000001})"}}, "msgId", "19000000001"},
        {"channel_artical", {{"digest", R"({"type": 5})"}}, "source", "5"},
        {"bar", {}, "source", "3"},
        {"comment_delete", {{"title", ""}, {"content", "内容"}}, "title", ""},
        {"comment_delete", {{"content", "内容"}}, "title", "内容"},
        {"pre_get_silver_bell", {}, "msgId", "0"},
        {"customer_subscription_media_update",
         {{"lastChapterName", "第九回"}},
         "description",
         "更新到第九回"},
        {"unknown", {{"content", "内容"}}, "description", ""},
    };
    // A missing key also reads as an empty string here, so the case of the unknown type passes
    // whether the field is absent or empty.
    for (const auto& [type, custom, key, expected] : cases)
        EXPECT_EQ(MessageFormat::convertMsgJsonContentToDictWithContent(custom, type)[key].toString(),
                  expected)
            << type.toStdString();
}
