#include "app/IM/Friends/BookFriendView.h"
#include "app/IM/Friends/ZQSearchFriendBusiness.h"
#include "app/Services/Messages/ZQBookFriendBusiness.h"
#include "tests/app/Friends/FriendsTest.h"

namespace {
using Friends = FriendsTest;

// Keeps the order in which AppTest::all() returns the rows; tests compare it with the order
// expected on the page.
QStringList namesShown() {
    QStringList names;
    for (const BookFriendView* row : AppTest::all<BookFriendView>())
        names << row->nameLabel->text();
    return names;
}

// The name may also stand outside a row, so the rows are searched after see() has found the text.
// The first match wins. giveUp() must not return, as there is no reference left to hand back. The
// result is a live view: look it up again after the list changes.
BookFriendView& rowOf(const QString& name) {
    AppTest::see(name);
    for (BookFriendView* row : AppTest::all<BookFriendView>())
        if (row->nameLabel->text() == name) return *row;
    AppTest::giveUp("No row of " + name);
}

QString relationTo(const QString& name) { return rowOf(name).relationshipLabel->text(); }

// Goes by the position of the button inside the row, since several rows can carry a button with
// the same caption.
void tapRelation(const QString& name) {
    AppTest::tap(AppTest::onScreen(rowOf(name).statusBtn.get()).center());
}
}

TEST_F(Friends, FollowingAndUnfollowingLastAlsoWithoutTheServer) {
    life([&] {
        openFriendsOf(lin);
        tapRelation("苏小满");
        EXPECT_EQ(hud(), "添加关注成功");
        EXPECT_EQ(relationTo("苏小满"), "已互粉");
        // Unfollowing has two outcomes: 沈书瑶 keeps a row that now offers 加书友, while 顾南舟 leaves the
        // list and the server's relation becomes -1.
        tapRelation("沈书瑶");
        tap("取消关注");
        EXPECT_EQ(relationTo("沈书瑶"), "加书友");
        tapRelation("顾南舟");
        tap("取消关注");
        dontSee("顾南舟");
        EXPECT_EQ(standin::relationOf(seller.world(), lin, standin::People::gu), -1);
    });
    // With the server stopped the rows can only come from the local table. It holds 7 records: the
    // 8 that a full fetch brings for this reader, less 顾南舟.
    life([&] {
        stopServer();
        open("xib://ZQBookFriendViewController");
        EXPECT_EQ(relationTo("苏小满"), "已互粉");
        EXPECT_EQ(DBBookFriendModel::all().size(), 7);
        tapRelation("沈书瑶");
        EXPECT_EQ(relationTo("沈书瑶"), "加书友");
    });
    // Another reader on the same phone must get only their own 2 rows, not those stored for the
    // one before.
    life([&] {
        openFriendsOf(zhou);
        EXPECT_EQ(namesShown().size(), 2);
    });
}

TEST_F(Friends, WhoFollowsSomebodyOnANewPhoneStillFindsAllFriends) {
    ZQGlobal::setHasShowBookFriendGuideView(true);
    signInAs(lin);
    // This record is dated now, so it is newer than the friends that were not fetched yet. A fetch
    // that looked only for newer ones would miss them all.
    const auto su = make<DBBookFriendModel>();
    su->pubCustId = standin::pubId(standin::People::su);
    su->imAccount = standin::imAccountOf(standin::People::su);
    su->relationShip = "1";
    su->createDateLong = QString::number(QDateTime::currentMSecsSinceEpoch());
    ended(ZQBookFriendBusiness::addOrCancelAttentionWithModel(su, ZQ50API::addBookFriend));
    // The first list request fails, so the page opens with no more than the follow has stored. The
    // refresh afterwards has to fetch all 8.
    seller.setReply("getMyBookFriendList", {.code = 1, .message = "服务繁忙"});
    open("xib://ZQBookFriendViewController");
    seller.clearReply("getMyBookFriendList");
    pullToRefresh();
    EXPECT_EQ(DBBookFriendModel::all().size(), 8);
    EXPECT_EQ(relationTo("苏小满"), "已互粉");
}

TEST_F(Friends, WhatOthersDoArrivesAndTheLastFriendLeavesAnEmptyPage) {
    using namespace standin::People;
    openFriendsOf(xu);
    // ask() speaks to the server as another reader, past the app, so the page learns of it only by
    // the pull.
    seller.ask("addBookFriend", {{"friendPubId", xu}}, han);
    pullToRefresh();
    EXPECT_EQ(namesShown(), QStringList({"韩牧野", "林晚晴"}));
    seller.ask("cancelBookFriend", {{"friendPubId", xu}}, han);
    seller.ask("cancelBookFriend", {{"friendPubId", standin::People::lin}}, xu);
    pullToRefresh();
    see("在附近转转");
    EXPECT_EQ(namesShown(), QStringList());
}

TEST_F(Friends, AnEmptyTableIsFilledPageByPage) {
    signInAs(lin);
    const auto business = make<ZQBookFriendBusiness>();
    business->fetchBookFriends("4");
    // One fetchBookFriends() call goes on asking by itself; settle() lets its 3 requests run out
    // before they are counted.
    settle();
    EXPECT_EQ(business->dataArray().size(), 8);
    EXPECT_EQ(seller.requests("getMyBookFriendList").size(), 3);
    EXPECT_EQ(sent("getMyBookFriendList", "act"), "old");
}

TEST_F(Friends, ThoseWithoutAMessagingAccountKeepTheirOwnRows) {
    signInAs(lin);
    const auto save = [](const QString& pubId, const QString& account) {
        const auto record = make<DBBookFriendModel>();
        record->pubCustId = record->createDateLong = pubId;
        record->imAccount = account;
        record->save();
        return record;
    };
    // If the empty account served as the key, the second save would overwrite the first, and
    // removing "3" would take others along. Saving "1" again replaces its record instead of adding
    // one, which leaves "2" without an account and "1" with "im1".
    save("1", {});
    save("2", {});
    save("3", {})->remove();
    save("1", "im1");
    const BookFriends rows = DBBookFriendModel::all();
    ASSERT_EQ(rows.size(), 2);
    EXPECT_EQ(rows[0]->imAccount, "");
    EXPECT_EQ(rows[1]->imAccount, "im1");
}

TEST_F(Friends, TheSearchGoesByNicknameAndMovesAChangedFriendUp) {
    // "MAN" has to match "mǎn" and "Mango", whatever the case or accent, but not "an", whose
    // introduction alone contains "man".
    seller.world().update("users", standin::People::su, {{"nickName", "mǎn"}});
    seller.world().update("users", standin::People::gu, {{"nickName", "Mango"}});
    seller.world().update("users", standin::People::ye, {{"nickName", "an"}, {"introduction", "man"}});
    openFriendsOf(lin);
    tap("搜索我的书友");
    type("MAN");
    EXPECT_EQ(namesShown(), QStringList({"mǎn", "Mango"}));
    tapRelation("mǎn");
    EXPECT_EQ(relationTo("mǎn"), "已互粉");
    tapRelation("Mango");
    EXPECT_EQ(namesShown(), QStringList({"mǎn"}));
    // With two arguments, type() finds the field by the text it shows now and enters the second
    // one.
    type("MAN", "A");
    tapRelation("an");
    EXPECT_EQ(namesShown().first(), "an");
    type("A", "没有这个人");
    see("男神软妹文青学霸一个没有？");
    tap("取消");
    see("我的书友录");
    dontSee("Mango");
}

TEST_F(Friends, ReadersNearbyAreFollowed) {
    qputenv("VELMORA_LOCATION", "39.9042164,116.407396");
    openFriendsOf(zhou);
    tap("添加书友");
    // Both coordinates are sent with six significant digits: 39.9042164 becomes 39.9042 and
    // 116.407396 becomes 116.407.
    EXPECT_EQ(sent("recommendBookFriendList", "lat"), "39.9042");
    EXPECT_EQ(sent("recommendBookFriendList", "lng"), "116.407");
    tapRelation("林晚晴");
    EXPECT_EQ(relationTo("林晚晴"), "已关注");
    stopServer();
    // A failed request must leave the relation on screen as it was.
    tapRelation("林晚晴");
    see("连接失败，请检查你的网络");
    EXPECT_EQ(relationTo("林晚晴"), "已关注");
    startServer();
    scrollToEnd();
    // start counts records from 1, so the page after the first ten begins at 11.
    EXPECT_EQ(sent("recommendBookFriendList", "start"), "11");
    goBack();
    EXPECT_EQ(relationTo("林晚晴"), "已关注");
}

TEST_F(Friends, WithoutAPlaceNobodyIsNear) {
    openFriendsOf(lin);
    for (const char* setting : {"off", "refused"}) {
        qputenv("VELMORA_LOCATION", setting);
        tap("添加书友");
        see("定位失败");
        see("在附近转转");
        // Waits for the message to vanish; otherwise the second round could find the one left by
        // the first.
        seeGo("定位失败");
        goBack();
    }
    EXPECT_TRUE(seller.requests("recommendBookFriendList").isEmpty());
}

TEST_F(Friends, AReaderIsFoundByNameOrThroughTheContacts) {
    openFriendsOf(lin);
    tap("添加书友");
    tap("搜索昵称或手机号");
    type("10");
    dontSee("手机通讯录");
    // The contacts are written only after the first query, so their section is missing at first
    // and the next query finds them.
    giveContacts();
    type("10", "001");
    tap("妈妈");
    EXPECT_EQ(hud(), "没有搜索结果");
    seeGo("没有搜索结果");
    tap("小苏");
    see("苏小满");
    // Blanks, brackets and the country code do not count: the input is read as 138000010, with
    // which 13800001002 begins.
    type("001", "+86 (138) 0000 10");
    see("13800001002");
    tap("老周");
    tapRelation("周远山");
    EXPECT_EQ(relationTo("周远山"), "已关注");
    // The new record comes first and bears the reader's own nickname, not the contact's name 老周.
    EXPECT_EQ(DBBookFriendModel::all().first()->nickName, "周远山");

    type("+86 (138) 0000 10", "晚晴");
    tap("搜索：");
    tap("林晚晴");
    see("这是你的本尊哦~");
}

TEST(FriendTexts, PhoneticsAndMobileNumbers) {
    EXPECT_EQ(ZQBookFriendBusiness::phonetic("林晚晴"), "lin wan qing");
    EXPECT_TRUE(ZQSearchFriendBusiness::isValidateCellphoneNo("17700001002"));
    // In turn: a wrong second digit, a landline, ten digits instead of eleven, and a full number
    // with a newline, which a pattern ending in $ would let through.
    for (const char* other : {"12000001002", "01088887777", "1380000100", "13800001002\n"})
        EXPECT_FALSE(ZQSearchFriendBusiness::isValidateCellphoneNo(other)) << other;
}
