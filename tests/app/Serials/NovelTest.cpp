/*
 * Plays through reading, buying and downloading serials against a local server whose tables,
 * delays and failures the tests change. The novel tests mostly start from readLastFreePage(),
 * where one more turn meets the first chapter for sale, and then compare the chapter in sight, the
 * bells left and the files on the phone. Several life() blocks in one test are successive runs of
 * the app that share what was stored. OpenSerial and SerialWithoutList repeat their tests for a
 * novel and a comic.
 */
#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/Links/BookPages.h"
#include "app/Reader/Serial/SerialChapters.h"
#include "app/Reader/SidePanel/ZQReaderCategoryCell.h"
#include "app/Reader/Speech/BookParagraphs.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/OpenBooks/ZQChapterCacheManager.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/ZQ50UI/Widgets/SmallWidgets.h"
#include "app/ZQ50UI/Widgets/ZQCheckbox.h"
#include "platform/core/Files.h"
#include "platform/core/Now.h"
#include "platform/core/Sandbox.h"
#include "standin/books/Ownership.h"
#include "tests/app/Serials/SerialReading.h"

#include <QJsonDocument>

namespace {
// 三侠五义: ten free chapters, then 15 bells each. 儒林外史: one free chapter, and also sold whole.
struct Novel : SerialReading {
    static constexpr qint64 heroes = standin::Books::heroes, scholars = standin::Books::scholars;

    // Stops one turn before chapter 11, so the caller decides how that chapter is asked for and
    // whether the balance covers its 15 bells.
    void readLastFreePage(qint64 balance) {
        signInWith(balance);
        openFromStore(heroes);
        chooseChapter("第10回");
        turnToChapterEnd();
    }
};
}

TEST(SerialChapterList, NumbersRowsAndChaptersApartAndLeavesOutIdsThatAreNoNames) {
    const QVariantMap data = QJsonDocument::fromJson(R"({"isTimeFree": 1, "contents": [
        {"volumeId": 1, "title": "", "chapterList": [{"id": 1960000004001, "title": "a", "wordCnt": 20}]},
        {"volumeId": 2, "title": "B", "chapterList": [{"id": "../x"}, {"id": "7", "isFree": 1}]}]})")
                                 .toVariant()
                                 .toMap();
    QStringList rows;
    // The first number runs over all rows, the second over chapters alone. The untitled volume
    // gets no row; volume B is row 1 and the parent of chapter 7. The id with a path in it is
    // dropped before counting, so chapter 7 follows directly as row 2 and chapter 1.
    for (const auto& row : SerialChapters::rowsOfAnswer(data, true))
        rows << QString("%1 %2 %3 %4 %5 %6 [%7]")
                    .arg(row->chapterIndex)
                    .arg(row->outlineIndex)
                    .arg(row->level)
                    .arg(row->parentIndex)
                    .arg(row->isFree)
                    .arg(row->pageCount)
                    .arg(row->chapterId);
    EXPECT_EQ(rows, QStringList({"0 0 0 0 0 20 [1960000004001]", "1 1 0 0 1 0 []", "2 1 1 1 1 0 [7]"}));
}

TEST_F(Novel, FromTheCloudShelfItReadsAcrossFreeChaptersAndSellsTheNextOne) {
    signInWith(100);
    openFromCloud("三侠五义");
    EXPECT_EQ(novelChapter(), 1);
    turnToChapterEnd();
    see("100%");
    tap(rightSide);
    EXPECT_EQ(novelChapter(), 2);
    swipe(rightwards);
    EXPECT_EQ(novelChapter(), 1);

    chooseChapter("第10回");
    turnToChapterEnd();
    tap(rightSide);
    see("需要支付：15铃铛");
    // A tap outside the box closes it without buying. The reader stays in chapter 10, and the next
    // turn offers chapter 11 again.
    tap({20, 60});
    dontSee("购买本章");
    EXPECT_EQ(novelChapter(), 10);
    swipe(leftwards);
    tap("购买本章");
    EXPECT_EQ(hud(), "购买成功！");
    EXPECT_EQ(novelChapter(), 11);
    // 100 - 15 = 85, which the offer for chapter 12 must show as well.
    EXPECT_EQ(bells(), 85);
    turnToChapterEnd();
    tap(rightSide);
    see("余额：85铃铛");
}

TEST_F(Novel, WhatWasBoughtOnAnotherPhoneHasNoLockAlsoForWhoSignsInWhileHeReads) {
    standin::giveBook(seller.world(), me, scholars);
    // Builds a row of its own instead of looking for one on screen, so chapters far down the list
    // can be checked. Chapters count from one, the outlines from zero.
    const auto isLocked = [](int chapter) {
        const auto cell = make<ZQReaderCategoryCell>();
        cell->show(*novel().kernel()->outlines()[chapter - 1], *novel().readBook, false, false);
        return !cell->lockIcon()->isHidden();
    };
    // The book is opened as a guest and the login comes while the contents are showing, so locks
    // must follow the new account without reopening.
    const auto signInOver = [&](qint64 serial, int chapter) {
        openFromStore(serial);
        tapInBars("目录");
        EXPECT_TRUE(isLocked(chapter)) << "for a guest";
        signInWith(0);
        settle();
        EXPECT_FALSE(isLocked(chapter));
    };
    signInOver(scholars, 3);
    tap("暂时不用"); // a merge
    // The owned chapter is opened straight from the contents, and neither it nor the bars may
    // offer a purchase.
    tap(novel().kernel()->outlines()[2]->text);
    tap(middle);
    dontSee("购买");
    tap("返回");
    UserInfo::userLogout();
    // Of this serial the user owns single chapters: 100 is unlocked, its neighbour 99 is not.
    signInOver(heroes, 100);
    EXPECT_TRUE(isLocked(99));
}

TEST_F(Novel, WithAutoBuyTheNextChapterAsksNothing) {
    // Switched off first, so that only the box ticked during the purchase can have switched it on.
    ZQGlobal::setIsAutoBuyEnabled(false);
    readLastFreePage(100);
    tap(rightSide);
    tap("自动购买后续章节");
    tap("购买本章");
    turnToChapterEnd();
    tap(rightSide);
    EXPECT_EQ(novelChapter(), 12);
    EXPECT_TRUE(ZQGlobal::isAutoBuyEnabled());
}

TEST_F(Novel, TheVoiceGoesOnWhereChaptersBuyThemselves) {
    // Thirty bells pay for chapters 11 and 12 and for no more.
    readLastFreePage(30);
    tap(rightSide);
    tap("自动购买后续章节");
    tap("购买本章");
    const auto listenToChapterEnd = [] {
        turnToChapterEnd();
        tapInBars("听书");
        const int chapter = novelChapter();
        // Ends when the voice enters another chapter or falls silent; the limit of 100 rounds
        // keeps a voice that hangs from blocking the test.
        for (int i = 0; i < 100 && novelChapter() == chapter && novel().speech.isOn(); ++i)
            pass(2);
    };
    listenToChapterEnd();
    EXPECT_EQ(novelChapter(), 12);
    EXPECT_TRUE(novel().speech.isOn());
    EXPECT_EQ(bells(), 0);
    // The first round leaves the voice speaking in chapter 12. It is stopped so that the second
    // starts anew at that chapter's end, where 13 can't be paid for.
    press(Qt::Key_MediaStop);
    listenToChapterEnd();
    EXPECT_EQ(novelChapter(), 12);
    EXPECT_FALSE(novel().speech.isOn());
    see("余额不足，去充值");
    EXPECT_TRUE(first<ZQCheckbox>().checked()) << "what was chosen stays";
}

TEST_F(Novel, AShortBalanceLeadsToRechargeAndBuysNothing) {
    // One bell less than the chapter costs.
    readLastFreePage(14);
    tap(rightSide);
    see("余额不足，去充值");
    tap("购买本章");
    waitUntil([&] { return navigation()->presentedViewController(); });
    see("充值");
    EXPECT_EQ(bells(), 14);
    EXPECT_FALSE(files(heroes).contains(chapterFile(heroes, 11, "html")));
}

TEST_F(Novel, BoughtWholeAnyChapterOpensAndTheGlobalSwitchStays) {
    ZQGlobal::setIsAutoBuyEnabled(false);
    const qint64 price = 400; // for some days
    // The price can change while an offer is open, which is how the app comes to hold an outdated
    // one.
    const auto setPrice = [&](qint64 now) {
        seller.world().replace("bookPromotions", {{"bookId", scholars}, {"price", now}});
    };
    setPrice(price);
    signInWith(price);
    openFromStore(scholars);
    const auto chapters = novel().kernel()->outlines();
    chooseChapter(chapters[2]->text);
    tap("按章购买");
    tap("取消");
    dontSee("余额不足");
    // Even a lower price is refused, because it isn't the one that was shown; nothing is charged.
    setPrice(price - 1);
    tap(the("购买全本").at(1));
    EXPECT_EQ(hud(), "价格已变化，请重新购买");
    EXPECT_EQ(bells(), price);
    setPrice(price);
    chooseChapter(chapters[2]->text);
    seller.server.breakAfter = 0; // the answer is lost, the bells are gone
    tap(the("购买全本").at(1));
    EXPECT_EQ(bells(), 0);
    seller.server.breakAfter = -1;
    pass(4);
    // The first attempt took all the bells although its answer never came. Trying again must find
    // the purchase and open the chapter, since a second charge couldn't be paid.
    tap(the("购买全本").at(1));
    EXPECT_EQ(novelChapter(), 3);
    EXPECT_EQ(bells(), 0);
    // Owning the whole book makes its chapters open without asking, but must not switch on
    // automatic buying for other serials.
    EXPECT_FALSE(ZQGlobal::isAutoBuyEnabled());
    turnToChapterEnd();
    tap(rightSide);
    EXPECT_TRUE(novel().isCurrentEndingPageView());
    chooseChapter(chapters[1]->text);
    EXPECT_EQ(novelChapter(), 2);
    // The message has to be gone before the bars are checked, where no purchase may be offered any
    // more.
    seeGo("购买成功！");
    tap(middle);
    see("目录");
    dontSee("购买");
}

TEST_F(Novel, WhatItsOwnerHasWholeIsForSaleToTheNextUserOfThePhone) {
    standin::giveBook(seller.world(), me, scholars);
    signInWith(0);
    openFromStore(scholars);
    const QString third = novel().kernel()->outlines()[2]->text;
    chooseChapter(third); // so that it lies on the phone
    EXPECT_EQ(novelChapter(), 3);
    tapInBars("返回");
    const QString book = QString::number(scholars), file = chapterFile(scholars, 3, "html");
    // Moves the chapter into the folder shared by all accounts, so its presence there says nothing
    // about who owns it.
    EXPECT_TRUE(QFile::rename(ZQBookFileManager::chapterFolderOfBook(book) + '/' + file,
                              ZQBookFileManager::folderOfChaptersForAll(book) + '/' + file))
        << "where early versions had it";
    // The other user comes first: his visit must neither open the chapter nor remove the file, and
    // the owner must find both book and file as before.
    for (const auto& [person, isOwner] : {std::pair{standin::People::zhou, false}, {me, true}}) {
        UserInfo::userLogout();
        signInAs(person);
        openBookPage({.mediaId = QString::number(scholars)});
        isOwner ? see("阅读") : see("全本下载");
        goBack();
        open("sb://BookShelf");
        tap("儒林外史");
        chooseChapter(third);
        EXPECT_EQ(isInSight("购买全本"), !isOwner);
        if (!isOwner) tap("取消");
        tapInBars("返回");
        EXPECT_TRUE(files(scholars).contains(file));
        // The shelf's record follows the account too: whole for its owner, by chapter for the
        // other user.
        EXPECT_EQ(ZQShelfInterface::eBookFromShelf(book)->type,
                  isOwner ? ZQEBook::WholeSerial : ZQEBook::SerialByChapter);
    }
}

TEST_F(Novel, WhatOneHasPaidForStaysAndIsNoOtherAccountsThoughThereIsNoNetwork) {
    standin::giveBook(seller.world(), me, scholars);
    // The 15 bells buy one chapter here, while the other serial is owned whole, so both kinds of
    // ownership are tested offline.
    readLastFreePage(15);
    tap(rightSide);
    tap("购买本章");
    QHash<QString, QString> paid{{"三侠五义", novel().currentPageView()->page()->outline->text}};
    tapInBars("返回");
    pass(1.1); // such a button takes one tap a second
    openFromStore(scholars);
    // Notes the title of the chapter while opening it, so that it can be looked for later without
    // the server.
    chooseChapter(paid["儒林外史"] = novel().kernel()->outlines()[2]->text);
    tapInBars("返回");
    for (const auto& [person, isOwner] : {std::pair{standin::People::zhou, false}, {me, true}}) {
        UserInfo::userLogout();
        signInAs(person);
        // Logging in needs the server, so it is stopped only afterwards and started again for the
        // next person.
        stopServer();
        open("sb://BookShelf");
        for (const auto& [title, chapter] : paid.asKeyValueRange()) {
            tap(title);
            chooseChapter(chapter);
            const auto* page = novel().currentPageView();
            // There may be no page at all if the chapter can't be opened, so the pointer is
            // checked before its title.
            EXPECT_EQ(page && page->page()->outline->text == chapter, isOwner) << title.toStdString();
            tapInBars("返回");
        }
        startServer();
    }
}

TEST_F(Novel, BehindItsLastChapterLiesTheBoxThatFollowsIt) {
    signInWith(100);
    openFromStore(scholars);
    chooseChapter(novel().kernel()->outlines().last()->text);
    tap("按章购买");
    tap("购买本章");
    // A reference to the reader's own record, so the checks before and after the turn read its
    // current state. Opening the last chapter isn't yet finishing the book; reaching its end is.
    const ZQReadBook& book = *novel().readBook;
    EXPECT_FALSE(book.readingFinished() || book.readProgress == 1) << "for a look at its last chapter";
    turnToChapterEnd();
    EXPECT_TRUE(book.readingFinished() && book.readProgress == 1);
    tap(rightSide);
    see("最新章节已经看完了");
    // This is ZQCheckBox, a different type from the ZQCheckbox in the purchase box. Buying a
    // chapter has already ticked it; the tap clears it and sends 0 to the server.
    EXPECT_TRUE(first<ZQCheckBox>().isChecked()) << "whoever buys of a serial follows it";
    tap("追更图书！");
    EXPECT_FALSE(first<ZQCheckBox>().isChecked());
    EXPECT_EQ(seller.requests("getUpdateCustomerSubscribe").last().parameter("operationType"), "0");
}

TEST_F(Novel, ANewChapterThatComesWhileItIsReadTakesThePlaceOfTheEnding) {
    signInWith(100);
    int chapters = 1;
    // The server's list follows this variable, so raising it later publishes a chapter while the
    // book is open.
    listOnlyFirst(chapters);
    openFromStore(heroes);
    // The machine sleeps, and its clocks for delays stand still.
    const auto leaveOpen = [] { setNow(currentDateTime().addSecs(8 * 3600)); };
    // Counts the reports by which the server learns what the user has seen. They must come when a
    // chapter is entered, not when it is merely found.
    const auto timesSeen = [&] { return seller.requests("saveMediaCustomerSubscription").size(); };
    const qsizetype before = timesSeen();
    turnToChapterEnd();
    tap(rightSide);
    see("最新章节已经看完了");
    leaveOpen();
    chapters = 2;
    // This key turns no page, but it wakes the app after the eight hours, and the next seconds
    // give it time to ask for the list.
    press(Qt::Key_Shift);
    pass(6);
    dontSee("最新章节已经看完了");
    EXPECT_EQ(novelChapter(), 2) << "which is free";
    EXPECT_EQ(timesSeen(), before + 1) << "the shelf would say that there is something new";

    turnToChapterEnd(); // for which it looks again
    leaveOpen();
    chapters = 3;
    press(Qt::Key_Shift);
    pass(6);
    // Chapter 3 is known but unread, so no report has been sent; only the turn into it sends the
    // second.
    EXPECT_EQ(timesSeen(), before + 1);
    tap(rightSide);
    EXPECT_EQ(novelChapter(), 3);
    EXPECT_EQ(timesSeen(), before + 2);
}

TEST_F(Novel, WhoTurnsBackFromItsEndAndReturnsFindsTheChapterThatHasCome) {
    signInWith(100);
    int chapters = 1;
    listOnlyFirst(chapters);
    openFromStore(heroes);
    turnToChapterEnd();
    tap(rightSide);
    see("最新章节已经看完了");
    // Going back takes the ending out of sight. The new chapter comes while the last page of
    // chapter 1 is showing, so the next turn must look for it again.
    tap(leftSide);
    dontSee("最新章节已经看完了");
    chapters = 2;
    pass(61);
    tap(rightSide);
    seeGo("最新章节已经看完了");
    EXPECT_EQ(novelChapter(), 2);
}

TEST_F(Novel, BoughtWholeFromItsBarItIsDownloadedAsASerial) {
    signInWith(5000);
    openFromStore(scholars);
    tapInBars("购买");
    tap("确认支付");
    tap("下载");
    // One file for each of its three chapters, and not a single book file.
    EXPECT_EQ(files(scholars).size(), 3);
    tap("阅读");
    EXPECT_EQ(novelChapter(), 1);
    tap(middle);
    see("目录");
    dontSee("购买");
}

TEST_F(Novel, ABatchCostsWhatItSaysAndReadsWithoutTheServer) {
    life([&] {
        readLastFreePage(200);
        tapInBars("购买");
        see("您将从第10章开始购买");
        // From chapter 10, twenty chapters include one free one: 19 * 15 = 285, more than the 200
        // bells. Ten chapters cost 9 * 15 = 135.
        tap("后20章");
        see("余额不足，请充值");
        tap("上一步");
        tap("后10章");
        see("其中免费1章，不会重复扣费。");
        see("135铃铛");
        // Doubles the price behind the open offer. The purchase at 135 must be refused without a
        // charge, and a new offer must say 270.
        seller.world().run("UPDATE books SET priceUnit = priceUnit * 2 WHERE id = ?", {heroes});
        tap("确认购买");
        EXPECT_EQ(hud(), "价格已变化，请重新购买");
        EXPECT_EQ(bells(), 200);
        pass(4);
        tapInBars("购买");
        tap("后10章");
        see("270铃铛");
        // Going back a step and forward again has to fetch the price anew; otherwise the halved
        // price would be refused as changed.
        tap("上一步");
        seller.world().run("UPDATE books SET priceUnit = priceUnit / 2 WHERE id = ?", {heroes});
        tap("后10章");
        tap("确认购买");
        // 200 - 135 = 65. The archive the chapters came in may not stay behind.
        EXPECT_EQ(bells(), 65);
        EXPECT_TRUE(files(heroes).filter(".zip").isEmpty());
    });
    life([&] {
        stopServer();
        openFromShelf("三侠五义");
        EXPECT_EQ(novelChapter(), 10);
        // Chapter 19 is the last of the batch. It opens offline, and a turn beyond it shows a
        // message and leaves its last page in place.
        chooseChapter("第19回");
        turnToChapterEnd();
        tap(rightSide);
        EXPECT_EQ(hud(), "网络质量太差，请稍后重试！");
        EXPECT_EQ(novelChapter(), 19);
        see("100%");
    });
}

TEST_F(Novel, ARefusedBatchBringsTheBooksPageTheNewPrice) {
    readLastFreePage(200);
    tapInBars("购买");
    tap("后10章");
    seller.world().run("UPDATE books SET priceUnit = 7 WHERE id = ?", {heroes});
    tap("确认购买");
    // The refusal brought the new price with it, so the page of the book beneath must show 7 as
    // well.
    press(Qt::Key_Escape);
    see("7铃铛/千字");
}

TEST_F(Novel, WhoseLoginHasRunOutIsNotToldAGuestsBalance) {
    readLastFreePage(200);
    tapInBars("购买");
    see("后10章");
    // The session ends on the server while the app still believes it is signed in. The first tap
    // reports that, and the second leads to the login instead of an offer with a guest's empty
    // balance.
    seller.world().run("DELETE FROM sessions");
    tap("后10章");
    seeGo("登录已失效，请重新登录");
    tap("后10章");
    see("欢迎回来");
}

TEST_F(Novel, ADamagedBatchSaysSoAndLeavesNoFile) {
    readLastFreePage(200);
    const QStringList before = files(heroes);
    // The purchase itself succeeds but what arrives isn't an archive. The list of files taken
    // before shows that neither chapters nor remains of the download were left.
    seller.setFile("downloadMediaBatch", "no archive");
    tapInBars("购买");
    tap("后10章");
    tap("确认购买");
    EXPECT_EQ(hud(), "章节文件已损坏，请重新下载");
    EXPECT_EQ(files(heroes), before);
}

TEST_F(Novel, ATurnWaitsForTheChapterThatIsOnItsWay) {
    signInWith(0);
    openFromStore(heroes);
    chooseChapter("第5回");
    // From here answers break off partway. The next chapter, fetched early with chapter 5, is
    // deleted, so reaching the chapter's end makes the app fetch it again and fail.
    seller.server.breakAfter = 100;
    const QString next = chapterFile(heroes, 6, "html");
    QFile::remove(novel().kernel()->outlines()[5]->documentPath);
    turnToChapterEnd();
    EXPECT_FALSE(hasHUD());
    // Without its five characters ".html" the name also matches a partly written file. A failed
    // fetch ahead of time stays silent and leaves nothing.
    EXPECT_TRUE(files(heroes).filter(next.chopped(5)).isEmpty());
    // This range reaches past the end of chapter 5, so whatever follows would be in chapter 6. As
    // that is missing, the text must be null, not the start of a later chapter.
    const ZQParagraph last{novel().kernel()->outlines()[4], {}, 0, 99'999};
    EXPECT_TRUE(BookParagraphs(*novel().kernel()).after(last).text.isNull()) << "the voice stops here";

    seller.server.breakAfter = -1;
    const qsizetype asked = seller.requests("downloadMedia").size();
    ZQEpubContentViewController& pages = novel();
    // Two turns without a pause both wait for chapter 6. They must share one download and turn
    // once, to its first page and not its second.
    pages.scrollToNextPage(true);
    pages.scrollToNextPage(true);
    settle();
    EXPECT_EQ(novelChapter(), 6);
    EXPECT_EQ(novel().currentPageView()->page()->pageNumber, 0);
    EXPECT_EQ(seller.requests("downloadMedia").size(), asked + 2) << "itself once, and the one after it";
    EXPECT_FALSE(hasHUD());
}

TEST_F(Novel, OpenedWithoutItsChapterATapAsksForItAgain) {
    life([&] {
        signInWith(0);
        openFromCloud("三侠五义");
        // Leaves the next life a known book whose first chapter has no file.
        QFile::remove(novel().kernel()->outlines().first()->documentPath);
    });
    life([&] {
        stopServer();
        openFromShelf("三侠五义");
        see("网络质量太差，请稍后重试");
        tap("刷新");
        see("刷新");
        startServer();
        // With no chapter on screen a tap fetches the missing one and shows its first page; it
        // doesn't turn past it.
        tap(rightSide);
        EXPECT_EQ(novelChapter(), 1);
        EXPECT_EQ(novel().currentPageView()->page()->pageNumber, 0);
        dontSee("刷新");
        QFile::remove(novel().kernel()->outlines().first()->documentPath);
    });
    life([&] {
        const auto timesOpened = [&] { return seller.requests("saveMediaCustomerSubscription").size(); };
        const qsizetype before = timesOpened();
        stopServer();
        openFromShelf("三侠五义");
        see("刷新");
        startServer();
        // Nobody touches anything here: the app itself has to try again within this minute. The
        // opening is reported once, though it failed at first.
        pass(60);
        EXPECT_EQ(novelChapter(), 1) << "by itself, when the server answers again";
        dontSee("刷新");
        EXPECT_EQ(timesOpened(), before + 1) << "the shelf would say that there is something new";
    });
}

TEST_F(Novel, WhoDoesNotBuyTheChapterToBeginWithCanStillDoSo) {
    life([&] {
        signInWith(15);
        openFromStore(heroes);
        chooseChapter("第100回"); // bought before
        // Takes away both the file and the ownership, so the saved place is in a chapter that must
        // be bought again.
        QFile::remove(novel().kernel()->outlines()[99]->documentPath);
        seller.world().run("DELETE FROM ownedChapters");
        kill();
    });
    life([&] {
        openFromShelf("三侠五义");
        see("需要支付：15铃铛");
        // Declining leaves a page with a button in place of the text. Buying from there must end
        // in the chapter that was wanted, number 100.
        tap({20, 60});
        see("本章购买后可以阅读");
        tap("购买");
        tap("购买本章");
        EXPECT_EQ(novelChapter(), 100);
        EXPECT_EQ(bells(), 0);
        dontSee("本章购买后可以阅读");
    });
}

TEST_F(Novel, OnNoShelfAndBoughtWholeItIsDownloadedOntoIt) {
    signInWith(5000);
    // The book was never put on the shelf, so the download has to add it there as well as store
    // its three chapters.
    openUnshelved(scholars);
    tapInBars("购买");
    tap("确认支付");
    tap("下载");
    EXPECT_EQ(files(scholars).size(), 3);
    see("儒林外史"); // on the shelf
}

TEST_F(Novel, OpensWhereItWasLeftAndTouchesNoOtherChapter) {
    life([&] {
        signInWith(0);
        openFromStore(heroes);
        chooseChapter("第5回");
        kill();
    });
    life([&] {
        stopServer();
        // Chapter 5, where reading stopped, is gone and can't be fetched. No page may be shown,
        // and this failed visit must not replace the saved place.
        removeFiles(heroes, {chapterFile(heroes, 1, "html"), chapterFile(heroes, 5, "html")});
        openFromShelf("三侠五义");
        EXPECT_FALSE(novel().currentPageView());
        kill();
    });
    life([&] {
        openFromShelf("三侠五义");
        EXPECT_EQ(novelChapter(), 5);
        // Chapter 1 is still missing: only the place of reading was fetched, not the start of the
        // book.
        EXPECT_FALSE(files(heroes).contains(chapterFile(heroes, 1, "html")));
    });
}

TEST_F(Novel, AHugeTextCanBeLeftWhileItsChaptersAreSought) {
    const QString path = Sandbox::home() + "/长书.txt";
    QByteArray text;
    // A heading and fifty lines for each of 4000 chapters keep the search for headings busy long
    // enough to leave during it.
    for (int chapter = 1; chapter <= 4000; ++chapter)
        text += "第" + QByteArray::number(chapter) + "章 长\n" +
                QByteArray("白日依山尽，黄河入海流。\n").repeated(50);
    Files::writeAtomically(path, text);
    launch();
    withoutWaiting([&] {
        openFromOutside(path);
        const auto& reader = top<ZQReaderViewController>();
        // If the search were already over, leaving would prove nothing, so the test stops here.
        ASSERT_TRUE(reader.contentViewController->isLoadingChapters());
        tapInBars("返回");
        EXPECT_FALSE(qobject_cast<ZQReaderViewController*>(navigation()->topViewController()));
    });
}

// Each a novel and a comic, whose chapter costs nothing.
struct OpenSerial : SerialReading, testing::WithParamInterface<std::tuple<qint64, const char*, const char*>> {
    static int chapterInSight() {
        auto* page = navigation()->topViewController();
        return qobject_cast<ZQReaderViewController*>(page) ? novelChapter() : comicPlace().first;
    }
};

TEST_P(OpenSerial, ASilentServerHoldsUpNobody) {
    const auto [book, title, _] = GetParam();
    life([&] {
        signInWith(0);
        openFromStore(book);
    });
    life([&] {
        launch();
        // Set after the launch, so that only opening the book meets the slow server. The list and
        // chapter stored in the first life must be enough.
        seller.server.delay = 80;
        withoutWaiting([&] {
            tap(title);
            EXPECT_TRUE(waitUntil([] { return chapterInSight() == 1; }));
            tapInBars("返回");
            see("添加图书");
        });
    });
}

TEST_P(OpenSerial, WithoutItsListItCanBeLeft) {
    signInWith(0);
    const qint64 book = std::get<0>(GetParam());
    openUnshelved(book);
    tapInBars("返回");
    tap("不了");
    // Opening the book once has stored its list. Without it the reader depends on the slow server,
    // and going back must still work.
    ZQChapterCacheManager::removeCachedChapterListForBook(QString::number(book));
    seller.server.delay = 80;
    withoutWaiting([&] {
        const auto record = ZQEBook::buildEbook();
        record->bookId = QString::number(book);
        record->type = ZQEBook::SerialByChapter;
        // The record is made by hand, so the comic has to be marked as one to get the comic
        // reader.
        if (book == standin::Books::mountains) record->ycCartoonState = ZQEBook::Cartoon;
        openBook(record, navigation()->topViewController());
        top<ZQBaseReaderViewController>();
        tapInBars("返回");
        tap("不了");
        EXPECT_FALSE(qobject_cast<ZQBaseReaderViewController*>(navigation()->topViewController()));
    });
}

TEST_P(OpenSerial, HeldWholeItShowsWhatIsPublishedLater) {
    const auto [book, title, chapter] = GetParam();
    life([&] {
        standin::giveBook(seller.world(), me, book);
        signInWith(0);
        openFromStore(book);
    });
    life([&] {
        // The app stored the list with one chapter fewer. Owning the whole book must cover the new
        // last chapter too, which has to be found and opened.
        seller.world().run("UPDATE books SET chapterCnt = chapterCnt + 1 WHERE id = ?", {book});
        openFromShelf(title);
        chooseChapter(QString(chapter).arg(seller.world().get("books", book).number("chapterCnt")));
        EXPECT_EQ(chapterInSight(), seller.world().get("books", book).number("chapterCnt"));
    });
}

TEST_P(OpenSerial, WhatMayBeReadHasNoLock) {
    const auto [book, title, chapter] = GetParam();
    const auto isLocked = [&](int place) {
        const QString name = QString(chapter).arg(place);
        // Only rows on screen can be asked, so the contents must be open near the chapter. The
        // sign after the number keeps chapter 1 from matching 12.
        for (ZQReaderCategoryCell* row : all<ZQReaderCategoryCell>())
            if (row->textLabel()->text().startsWith(name)) return !row->lockIcon()->isHidden();
        return giveUp("not in sight: " + name), false;
    };
    signInWith(100);
    openFromStore(book);
    chooseChapter(QString(chapter).arg(12));
    tap("购买本章");
    tapInBars("目录");
    EXPECT_FALSE(isLocked(12));
    EXPECT_TRUE(isLocked(13));
    tap(QString(chapter).arg(12));
    // The gift is made on the server alone; leaving and reading again is what brings it to the app
    // and unlocks chapter 13.
    standin::giveBook(seller.world(), me, book);
    tapInBars("返回");
    pass(1.1); // the button takes one tap a second
    tap("阅读");
    tapInBars("目录");
    EXPECT_FALSE(isLocked(13));
}

INSTANTIATE_TEST_SUITE_P(, OpenSerial,
                         testing::Values(std::tuple(standin::Books::heroes, "三侠五义", "第%1回"),
                                         std::tuple(standin::Books::mountains, "山海经", "第%1话")),
                         [](const auto& serial) { return serial.index ? "Comic" : "Novel"; });

// The parameters are the book and the server's reply code, giving four cases. Code 0 is an answer
// without any chapters and 500 an error; each has its own alert, and both end with the reader
// closed.
struct SerialWithoutList : SerialReading, testing::WithParamInterface<std::tuple<qint64, int>> {};

TEST_P(SerialWithoutList, AlertsAndCloses) {
    const auto [book, code] = GetParam();
    signInWith(0);
    seller.setReply("getAllChapterByMediaId", {.code = code, .message = code ? "出错了" : ""});
    openFromStore(book);
    see(code ? "下载书籍错误" : "暂时无法阅读，稍后重试");
    tap("确定");
    EXPECT_FALSE(qobject_cast<ZQBaseReaderViewController*>(navigation()->topViewController()));
    EXPECT_FALSE(hasHUD());
}

INSTANTIATE_TEST_SUITE_P(, SerialWithoutList,
                         testing::Combine(testing::Values(standin::Books::heroes, standin::Books::mountains),
                                          testing::Values(0, 500)));
