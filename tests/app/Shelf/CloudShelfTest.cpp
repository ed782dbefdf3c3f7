/*
 * Walks through the cloud shelf as a reader does, across its tabs for bought books, loans, VIP
 * books and App Store purchases. The tests change the seller's data or replies, tap through the
 * pages, and then compare the screen with the local rows, the files and the seller's records.
 * Several turn on the difference between what the phone remembers and what the server says, so
 * servers are stopped, clocks shifted and memberships ended in the middle. The list on screen
 * often needs a pull to refresh before such a change shows.
 */
#include "app/Common/UserInfo.h"
#include "app/Services/Library/Cloud/ZQBSCloudBookHelper.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "app/Services/Reading/MonthlyRight.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "app/Shared/Books/ZQCloudShelfBookCell.h"
#include "platform/core/Now.h"
#include "platform/core/StorageTroubles.h"
#include "platform/core/UserDefaults.h"
#include "platform/services/PhoneStore.h"
#include "standin/books/Contents.h"
#include "standin/books/Ownership.h"
#include "tests/app/Shelf/Cloud.h"

namespace {
struct CloudShelf : Cloud {
    // The names in the order of the cells on screen, which is what the sorting tests compare.
    static QStringList titles() {
        QStringList all;
        for (const auto* cell : AppTest::all<ZQCloudShelfBookCell>())
            all << cell->nameLabel->text();
        return all;
    }
    qint64 hiddenAtSeller() { return seller.world().number("SELECT count(*) FROM ownedBooks WHERE isHide"); }
};
}

TEST_F(CloudShelf, SortsAndGroups) {
    signInAndOpen();
    EXPECT_EQ(titles().mid(0, 3), (QStringList{"红楼梦", "呐喊", "朝花夕拾"}));
    choose("首字母排序");
    // The new order shows after the list has been fetched again.
    pullToRefresh();
    EXPECT_EQ(titles().mid(0, 3), (QStringList{"傲慢与偏见", "白鲸", "背影"}));
    tap("大闹天宫");
    EXPECT_EQ(rowOf("大闹天宫")->ycCartoonState, 2);
    // This book gets its local row by a tap, without a request for a whole file.
    EXPECT_EQ(seller.requests("downloadMediaWhole").size(), 0);

    choose("状态分组");
    see("共14本");
    tap("书友赠书");
    tap("瓦尔登湖");
    EXPECT_TRUE(isWhole("瓦尔登湖") && rowOf("瓦尔登湖")->isReceived);
    tap("瓦尔登湖");
    top<ZQBaseReaderViewController>();
}

TEST_F(CloudShelf, HidesAndShowsAgainAlsoAcrossARestart) {
    // Each life is one run of the app. What the second one shows has to come from storage or from
    // the server.
    life([&] {
        signInAndOpen();
        choose("整理书架");
        tap("红楼梦");
        tap("呐喊");
        see("已选择2本");
        tap("隐藏");
        dontSee("红楼梦");
        EXPECT_EQ(hiddenAtSeller(), 2);
    });
    life([&] {
        launch();
        // With the server down, the hidden books must stay hidden by what the phone itself has
        // kept.
        stopServer();
        openCloudShelf();
        EXPECT_EQ(titles().first(), "朝花夕拾");
        startServer();
        choose("查看隐藏");
        tap("编辑");
        tap("呐喊");
        tap("取消隐藏");
        see("查看隐藏");
        // Of the two hidden books one was shown again, so one is left both here and at the seller.
        EXPECT_EQ(titles(), QStringList{"红楼梦"});
        EXPECT_EQ(hiddenAtSeller(), 1);
        goBack();
        EXPECT_EQ(titles().first(), "呐喊");
    });
}

TEST_F(CloudShelf, ASerialThatIsHeldByTheChapterStaysHidden) {
    const qint64 serial = idOf("三侠五义");
    // The account holds a single chapter and not the whole serial, so the serial reaches the list
    // by another table than ownedBooks.
    seller.world().insert("ownedChapters", {{"userId", standin::People::lin},
                                            {"bookId", serial},
                                            {"chapterId", standin::chapterIdOf(serial, 11)}});
    // Hiding comes first and is then undone at the seller, so the second round proves that the
    // mark isn't kept from the first.
    for (const bool hides : {true, false}) {
        seller.ask("hideUserBookList", {{"mediaId", serial}, {"isHide", int(hides)}}, standin::People::lin);
        signInAndOpen(); // each time the whole list comes anew
        EXPECT_EQ(titles().contains("三侠五义"), !hides);
        UserInfo::userLogout();
    }
}

TEST_F(CloudShelf, KeepsNothingOfAnEarlierUser) {
    signInAs(standin::People::lin);
    EXPECT_TRUE(ZQCloudBooksManager::isBookCanSendToOthers(QString::number(idOf("红楼梦"))));
    EXPECT_EQ(ZQCloudBooksManager::searchWithKeyword("三百").size(), 2);
    UserInfo::userLogout();
    openCloudShelf();
    // With nobody signed in the page shows its empty text and not lin's books.
    see("消费是愉悦的来源~");
    signInAs(standin::People::zhou);
    // The page was open during the sign-in and has to fill itself with zhou's list.
    EXPECT_EQ(titles(), (QStringList{"三国演义", "呐喊", "史记", "资治通鉴"}));
}

TEST_F(CloudShelf, FetchesTheBooksAgainThatADamagedFileHasLost) {
    signInAndOpen();
    // The condition holds for each row, so the table ends up empty, as after the loss of a damaged
    // file.
    ZQDatabaseManager::getUsingDBHelper().removeWhere<ZQCloudBook>(Where("1"));
    tellOfTrouble(DataIsDamagedNotification);
    tap("知道了");
    // The list was fetched again without a pull, set off by the notice of the damage.
    EXPECT_TRUE(ZQCloudBooksManager::isBought(QString::number(idOf("红楼梦"))));
}

TEST_F(CloudShelf, TwoPagesThatFetchTheListAtOnceBothGetIt) {
    signInAs(standin::People::lin);
    // Holds the first answer back long enough for the second call to start while the first is
    // under way.
    seller.server.delay = 0.1;
    const auto first = ZQCloudBooksManager::sharedManager().updateCloudBooks();
    const auto second = ZQCloudBooksManager::sharedManager().updateCloudBooks();
    EXPECT_TRUE(ended(first).succeeded());
    EXPECT_TRUE(ended(second).succeeded());
}

TEST_F(CloudShelf, OnlyABookOfTheAccountEndsALoan) {
    signInAndOpen();
    // Both books are on loan here, and the seller then records a relation for each. With 1001 the
    // book counts as the account's own and the loan's row becomes Bought. With 9999 it doesn't, so
    // that row stays Borrowed and the title is not among the first three.
    for (const auto& [title, relation] : {std::pair{"呐喊", 9999}, {"西游记", 1001}}) {
        shelve(storeBook(QString::number(idOf(title)), ZQEBook::Borrowed));
        standin::giveBook(seller.world(), standin::People::lin, idOf(title), relation);
    }
    pullToRefresh();
    EXPECT_EQ(titles().mid(0, 3), (QStringList{"西游记", "红楼梦", "朝花夕拾"}));
    EXPECT_EQ(rowOf("呐喊")->type, ZQEBook::Borrowed);
    EXPECT_EQ(rowOf("西游记")->type, ZQEBook::Bought);
}

TEST_F(CloudShelf, AnExpiredLoanRenewsAndEndsOnTheRightDay) {
    const auto loan = storeBook(QString::number(idOf("志摩的诗")), ZQEBook::Borrowed);
    // Shelved before the page opens, so the renewal has a local row to bring up to date.
    shelve(loan);
    signInAndOpen("借阅");
    see("剩余5天到期");
    see("剩余8小时到期");
    see("已过期");
    tap("志摩的诗");
    tap("续借7天");
    see("续借成功");
    see("剩余7天到期");
    const auto row = rowOf("志摩的诗");
    // The end is the start plus the duration, and must lie seven days from now. The hour of
    // tolerance covers rounding and the time the test takes.
    EXPECT_NEAR(row->borrowCreateTime + row->borrowDuration, secondsSince1970() + 7 * 86400, 3600);
    EXPECT_FALSE(row->borrowExpired);
    tap("菜根谭");
    EXPECT_TRUE(isWhole("菜根谭"));
}

TEST_F(CloudShelf, WhatHasRunOutHereButNotAtTheServerOpens) {
    signInAndOpen("借阅");
    tap("菜根谭");
    EXPECT_TRUE(isWhole("菜根谭"));
    tap("VIP");
    tap("金银岛");
    EXPECT_TRUE(isWhole("金银岛"));
    const auto loan = rowOf("菜根谭"), member = rowOf("金银岛"); // another phone has renewed both
    // Both rows are made to look long expired: a loan of one minute, and a membership that ended
    // 60 milliseconds into 1970. The seller's records still grant both.
    loan->borrowDuration = 60;
    member->monthlyPaymentEndTime = 60;
    for (const auto& [title, row] : {std::pair{"菜根谭", loan}, {"金银岛", member}}) {
        // Stores the changed row first, so the tap on the shelf meets the expired times and has to
        // ask the server.
        ZQShelfInterface::updateLocalEBook(*row);
        open("sb://BookShelf");
        tap(title);
        EXPECT_EQ(top<ZQBaseReaderViewController>().book->name, title);
        top<ZQBaseReaderViewController>().close();
        settle();
    }
}

TEST_F(CloudShelf, ABoughtLoanGoesToTheBoughtBooks) {
    signInAndOpen("借阅");
    tap("志摩的诗");
    tap("直接购买");
    tap("确定");
    // Buying takes the title off the tab of loans.
    dontSee("志摩的诗");
    EXPECT_TRUE(ZQCloudBooksManager::isBought(QString::number(idOf("志摩的诗"))));
}

TEST(Loans, TellTheirTimeLeft) {
    // A start in the future adds nothing to the time left: a duration of 0 already reads as
    // expired. The 1000 seconds thus keep the expected texts exact, however long the test runs.
    const double start = secondsSince1970() + 1000;
    // Hours are rounded up and days down: 5400 seconds are 1.5 hours and read as 2, while 90000
    // are 25 hours and read as 1 day. Exactly 86400 still counts in hours, and exactly 3600 falls
    // under "within the hour".
    const std::pair<double, QString> cases[]{{90000, "剩余1天到期"},  {86400, "剩余24小时到期"},
                                             {5400, "剩余2小时到期"}, {3600, "1小时内过期"},
                                             {600, "即将过期"},       {0, "已过期"}};
    for (const auto& [duration, text] : cases)
        EXPECT_EQ(ZQBSCloudBookHelper::expiredTimeStringWithBorrowCreateTime(start, duration), text);
    // A start this close to 1970 gives no text, although the sum lies centuries ahead.
    EXPECT_EQ(ZQBSCloudBookHelper::expiredTimeStringWithBorrowCreateTime(99999, 1e10), "");
}

TEST_F(CloudShelf, APurchaseInThePhonesStoreDownloadsAndIsLinked) {
    signInAndOpen();
    tap("AppStore已购");
    see("您没有AppStore书籍");
    tap("确定");
    // The book's id is the end of the product name, which is how the purchase is matched to a
    // title.
    PhoneStore::addCompletedTransaction("Reader_Book_" + QString::number(idOf("西游记")));
    tap("AppStore已购");
    tap("西游记");
    EXPECT_TRUE(isWhole("西游记"));

    // A reply with one success and one failure has to be reported as both, and the mark for what
    // is not yet linked must remain.
    seller.setReply("syncIAPBooks", {{{"successCount", 1}, {"failCount", 1}}});
    tap("同步");
    see("同步完成，同步了1本，失败了1本");
    see("未同步");
    seller.clearReply("syncIAPBooks");
    tap("同步");
    dontSee("未同步");
    goBack();
    // Once linked, the purchase belongs to the account and heads the list of bought books.
    EXPECT_EQ(titles().first(), "西游记");
}

TEST_F(CloudShelf, AVipBookOpensOfflineWithinADay) {
    signInAndOpen("VIP");
    tap("金银岛");
    EXPECT_TRUE(isWhole("金银岛"));
    goBack();
    stopServer();
    // A day has 86,400,000 milliseconds, so this is 100 seconds more than a day ago.
    const qint64 yesterday = QDateTime::currentMSecsSinceEpoch() - 86'500'000;
    UserDefaults::standard().set("SystemTime", yesterday);
    tap("金银岛");
    // A tap without a network must not renew the stored time, or the limit of a day would never be
    // reached.
    EXPECT_EQ(UserDefaults::standard().integer("SystemTime"), yesterday);
    tap("开始校验(推荐)");
    see("校验失败");

    startServer();
    // Order matters: the online round has the right confirmed, and the offline one then opens on
    // the strength of that.
    for (const bool isOnline : {true, false}) { // the first tap asks by itself
        if (!isOnline) stopServer();
        tap("金银岛");
        top<ZQBaseReaderViewController>().close();
        settle();
    }
}

TEST_F(CloudShelf, AVipBookOpensOnAPhoneWhoseClockIsWrong) {
    // The phone runs three days ahead of the server. A right that was just confirmed must count
    // all the same.
    setNow(QDateTime::currentDateTime().addDays(3));
    signInAndOpen("VIP");
    tap("金银岛");
    EXPECT_TRUE(isWhole("金银岛"));
    EXPECT_EQ(MonthlyRight::verdictFor(*rowOf("金银岛")), MonthlyRight::Granted);
    setNow(QDateTime::currentDateTime());
    // Seen from the corrected clock, the confirmation lies three days in the future, so it no
    // longer counts and the server has to be asked again.
    EXPECT_EQ(MonthlyRight::verdictFor(*rowOf("金银岛")), MonthlyRight::Unconfirmed);
}

TEST_F(CloudShelf, AnExpiredVipBookIsBoughtOrDeleted) {
    signInAndOpen("VIP");
    tap("金银岛");
    // Both books get their rows while the membership still runs. One is deleted later, the other
    // bought.
    tap("飞鸟集");
    // Ends the gifts at the seller only. The phone learns of it by the refresh that follows.
    seller.world().run("UPDATE vipGifts SET ends = ?", {seller.world().daysAgo(1)});
    pullToRefresh();
    tap("金银岛");
    see("您购买的频道包月已到期");
    press(Qt::Key_Return); // it is no answer
    press(Qt::Key_Escape);
    dontSee("您购买的频道包月已到期");
    dontSee("确认支付");
    // Closing the question without an answer neither buys nor deletes.
    EXPECT_TRUE(rowOf("金银岛"));
    tap("金银岛");
    tap("删除");
    EXPECT_FALSE(rowOf("金银岛"));

    tap("飞鸟集");
    tap("购买本书");
    tap("确认支付");
    see("购买成功");
    EXPECT_TRUE(isWhole("飞鸟集"));
    // The purchase turns the member's row into a bought one, so the ended membership no longer
    // affects its verdict.
    EXPECT_EQ(rowOf("飞鸟集")->type, ZQEBook::Bought);
    EXPECT_EQ(MonthlyRight::verdictFor(*rowOf("飞鸟集")), MonthlyRight::Granted);
}

TEST_F(CloudShelf, AVipBookThatWasBoughtElsewhereOutlastsTheMembership) {
    signInAndOpen("VIP");
    tap("金银岛");
    // Given at the seller behind the phone's back, as if bought on another device.
    standin::giveBook(seller.world(), standin::People::lin, idOf("金银岛"));
    seller.world().run("UPDATE vipGifts SET ends = ?", {seller.world().daysAgo(1)});
    pullToRefresh();
    tap("已购");
    // The tab of bought books needs its own refresh. After that the VIP row opens by the purchase,
    // even though the membership has ended.
    pullToRefresh();
    see("金银岛");
    tap("VIP");
    tap("金银岛");
    top<ZQBaseReaderViewController>();
}

TEST_F(CloudShelf, OnlyAReturnThatSucceedsTakesBookAndNotes) {
    signInAndOpen("VIP");
    tap("海底两万里");
    const auto note = make<ZQBookMark>();
    note->bookId = rowOf("海底两万里")->bookId;
    note->type = 2;
    ASSERT_TRUE(ZQDatabaseManager::insertModelWithObject(*note));
    // Counts the rows of the whole table, so the test relies on its note being the sole one.
    const auto notes = [] { return ZQDatabaseManager::getUsingDBHelper().rowCount<ZQBookMark>(); };

    // The code alone looks like success. The refusal shows in the message, so book and note must
    // stay.
    seller.setReply("returnChannelBook", {.code = 200, .message = "现在不能还书"});
    tap(the("还书").at(0));
    tap("确认还书");
    see("现在不能还书");
    EXPECT_TRUE(isWhole("海底两万里"));
    EXPECT_EQ(notes(), 1);

    seller.clearReply("returnChannelBook");
    tap(the("还书").at(0));
    tap("确认还书");
    dontSee("海底两万里");
    EXPECT_FALSE(rowOf("海底两万里") || QFile::exists(pathOf("海底两万里")));
    // A return that went through takes the row, the file and the notes together.
    EXPECT_EQ(notes(), 0);
}

TEST_F(CloudShelf, AFailedVipListIsNoEmptyOne) {
    signInAs(standin::People::zhou);
    // The request fails with a message. Showing the empty text here would tell the reader that
    // there are no books when nobody knows yet.
    seller.setReply("getUserChannelBookList", {.code = 200, .message = "忙"});
    openCloudShelf("VIP");
    dontSee("您没有可用的VIP图书");
    seller.clearReply("getUserChannelBookList");
    tap("刷新");
    // The same words are right now, because the list did arrive and zhou has no VIP books.
    see("您没有可用的VIP图书");
    signInAs(standin::People::lin);
    openCloudShelf("VIP");
    // The empty answer for zhou must not carry over to lin.
    dontSee("您没有可用的VIP图书");
    see("金银岛");
}
