/*
 * Plays two phones of one account against a cloud and checks that notes, bookmarks and the reading
 * place meet there without loss. life and lifeOnSecondPhone start the application on one phone or
 * the other, and opening, closing or leaving a book alone are the moments at which it talks to the
 * server. The first half is about places and the question whether to go to another phone's place.
 * The later tests merge marks directly with CloudMarks::merge or disturb an upload on its way.
 * Questions about the cloud are asked of the server's tables, while unsent shows what the phone
 * still has to send.
 */
#include "app/Common/UserInfo.h"
#include "app/Services/OpenBooks/Marks/CloudMarks.h"
#include "app/Services/OpenBooks/Marks/ZQSyncManager.h"
#include "app/Shelf/Groups/ShelfArrangement.h"
#include "app/Start/Launch.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/Now.h"
#include "platform/core/network/Reachability.h"
#include "standin/StandIn.h"
#include "standin/core/World.h"
#include "standin/users/People.h"
#include "tests/app/Reader/Notes/BookAndPen.h"

#include <QJsonDocument>
#include <QTest>

#include <thread>

namespace {
struct CloudSync : BookAndPen {
    static constexpr const char* marksDown = "getBookCloudSyncReadInfo";
    static constexpr const char* marksUp = "updateBookCloudSyncReadInfo";

    void readAsLin() { readAs(standin::People::lin); }
    void closeBook() {
        reader->close();
        settle();
    }
    // Takes the page as a reader counts it, from 1, and closes the book there, which is when the
    // place is sent.
    void readTo(int page) {
        content().gotoPageNumber(page - 1);
        settle();
        closeBook();
    }
    void leaveOpen() {
        // The clock goes on by six minutes without a touch, and the six seconds after it give the
        // reader time to notice and to send.
        setNow(currentDateTime().addSecs(6 * 60));
        pass(6);
    }
    void readOnAnotherPhone(qint64 place) { // which is played by what it would have left in the cloud
        // Splits the place as placeInCloud joins it: 20035 becomes chapter 2, character 35. The
        // later operating time makes it newer than what this phone has sent.
        seller.world().run("UPDATE cloudProgress SET chaptersIndex = ?, characterIndex = ?, "
                           "clientOperateTime = clientOperateTime + 60",
                           {place / 10000, place % 10000});
    }
    static void offline() { Reachability::shared().pretend(Reachability::None); }
    qint64 placeInCloud() {
        // Has no condition, so it suits tests in which one account reads one book. Without a row
        // it gives 0.
        return seller.world().number("SELECT chaptersIndex * 10000 + characterIndex FROM cloudProgress");
    }
    // Counts marks and places in both directions, so an unchanged number means that nothing was
    // asked or sent.
    qsizetype syncRequests() const {
        return seller.requests(marksDown).size() + seller.requests(marksUp).size() +
               seller.requests("getBookCloudSyncReadProgressInfo").size() +
               seller.requests("updateBookCloudSyncReadProgressInfo").size();
    }
    qint64 marksInCloud() const {
        // Rows with status 3 are left out, so a deletion that reaches the cloud lowers the number
        // although its row may remain.
        return seller.world().number("SELECT count(*) FROM cloudMarks WHERE status != 3");
    }
    Ref<ZQBookMark> noteAt(int place, const QString& text, double modifyTime, double cloudTime, int status) {
        const auto mark = make<ZQBookMark>();
        mark->bookId = shelved->bookId;
        mark->type = ZQBookMark::Note;
        mark->elementStartIndex = mark->elementEndIndex = place;
        // The text also counts as the one last seen in the cloud. A test in which the note was
        // rewritten here sets noteInCloud afterwards.
        mark->noteText = mark->noteInCloud = text;
        mark->modifyTime = modifyTime;
        // A mark known to the cloud was added no later than the cloud heard of it: times 30 and 10
        // give 10, times 20 and 40 give 20. With cloud time 0 it was never sent and was added when
        // it was changed.
        mark->addTime = cloudTime > 0 ? std::min(modifyTime, cloudTime) : modifyTime;
        mark->cloudModifyTime = cloudTime;
        mark->statusForSync = status;
        return mark;
    }
    CloudMarks::Marks unsent() const {
        using namespace ZQBookMarkDatabaseManager;
        // The last argument brings the deleted marks too, which notes() leaves out but which still
        // have to be sent.
        return CloudMarks::unsynced(notesForBook(shelved->bookId, NewestFirst, true));
    }
};
}

TEST_F(CloudSync, TwoHomesShareNotesEditsDeletionsAndThePosition) {
    life([&] {
        readAsLin();
        underline("月亮");
        writeNote("家乡", "想家了");
        content().gotoPageNumber(7);
        settle();
        tap({365, 15}); // the bookmark's corner
        closeBook();
        // Two notes and the bookmark on page 8.
        EXPECT_EQ(marksInCloud(), 3);
    });
    lifeOnSecondPhone([&] {
        readAsLin();
        see("阅读到的第8页");
        tap("确认");
        EXPECT_EQ(number(), 8);
        EXPECT_TRUE(content().hasBookmarkForCurPage());
        content().gotoPageNumber(0);
        settle();
        EXPECT_EQ(underlined(), QStringList({"月亮", "家乡"}));

        // From here on the second phone changes things offline, so the cloud still has its three
        // marks after the closing.
        Reachability::shared().pretend(Reachability::None);
        tap(placeOf("月亮"));
        tap("删除");
        // The other mark is gone, so this can only open the note at 家乡.
        tap("查看笔记");
        tap("想家了");
        type("想家了", "回家了");
        tap("保存");
        closeBook();
        EXPECT_EQ(marksInCloud(), 3);
    });
    lifeOnSecondPhone([&] {
        readAsLin();
        dontSee("是否同步云端进度继续阅读?"); // it is older than ours
        // Opening the book online was enough to send the deletion made offline.
        EXPECT_EQ(marksInCloud(), 2);
    });
    life([&] {
        readAsLin();
        EXPECT_EQ(noteTexts(), QStringList{"家乡|回家了"});
        EXPECT_TRUE(unsent().isEmpty());
    });
}

TEST_F(CloudSync, APartOfAStripIsAPlaceOfItsOwn) {
    const auto readStrip = [&] {
        signInAs(standin::People::lin);
        shelved->userId = UserInfo::sharedInstance().userPubId;
        // One picture ten times as high as wide runs over several pages. They share a single
        // element, so a bookmark has to remember the part of the picture as well.
        shelve("strip.epub", engine::test::EpubBuilder()
                                 .page("text.xhtml", "<p><img src='picture.png'/></p>")
                                 .file("picture.png", "image/png", picture({400, 4000}))
                                 .archive());
        read();
    };
    const auto turnTo = [&](int page) {
        content().gotoPageNumber(page - 1);
        settle();
        return content().hasBookmarkForCurPage();
    };
    life([&] {
        readStrip();
        for (const int page : {3, 5}) {
            // turnTo also tells whether the page has a bookmark, and before the tap it must have
            // none.
            EXPECT_FALSE(turnTo(page));
            tap({365, 15});
        }
        closeBook();
        EXPECT_EQ(marksInCloud(), 2);
    });
    lifeOnSecondPhone([&] {
        readStrip();
        see("阅读到的第5页");
        tap("确认");
        EXPECT_EQ(number(), 5);
        // The pages beside 3 and 5 are checked too, since a bookmark known by its element alone
        // would appear on all parts of the picture.
        for (int page = 1; page <= 6; ++page)
            EXPECT_EQ(turnTo(page), page == 3 || page == 5) << page;
    });
}

// One of them is offline now and then, or is only looked at.
TEST_F(CloudSync, TwoPhonesThatReadInTurnsFindTheFurthestPlace) {
    life([&] {
        readAsLin();
        closeBook();
        // Opening and closing without turning a page sends no place.
        EXPECT_TRUE(seller.requests("updateBookCloudSyncReadProgressInfo").isEmpty())
            << "it may be read there";
        readAsLin();
        readTo(8);
        EXPECT_GT(placeInCloud(), 0);
    });
    lifeOnSecondPhone([&] {
        const qint64 place = placeInCloud();
        // The mark says that something is still unsent. Even so, opening the book and refusing the
        // cloud's place must not push this phone's older place over it.
        ZQSyncManager::sharedManager().setReadProgressUnsent(shelved->bookId, true); // of an earlier reading
        readAsLin();
        see("阅读到的第8页");
        tap("取消");
        closeBook();
        EXPECT_EQ(placeInCloud(), place) << "a mere look leaves it";
        readAsLin();
        // A place that was refused once is not offered again.
        dontSee("阅读到的第8页");
        readTo(12);
        EXPECT_GT(placeInCloud(), place);
    });
    life([&] { // reads on without knowing
        launch();
        offline();
        readAsLin();
        // The cloud has page 12 by now, but this phone is offline and stores its own 9.
        readTo(9);
    });
    life([&] {
        readAsLin();
        // Online again, the phone has to ask about page 12 and not overwrite it with its unsent 9.
        see("阅读到的第12页");
        tap("确认");
        EXPECT_EQ(number(), 12);
        offline();
        readTo(14);
    });
    life([&] {
        const qint64 place = placeInCloud();
        // The book is not opened in this life: the start alone sends the 14 that was read offline.
        launch();
        settle();
        EXPECT_GT(placeInCloud(), place) << "what could not be sent goes with the next start";
    });
    lifeOnSecondPhone([&] {
        readAsLin();
        see("阅读到的第14页");
        // Another page over the book hides the question, and coming back must bring it up once
        // more instead of losing it.
        navigation()->pushViewController(make<UIViewController>(), false); // by a link from outside
        settle();
        dontSee("阅读到的第14页");
        navigation()->popViewController(false);
        settle();
        see("阅读到的第14页");
    });
}

TEST_F(CloudSync, WhatWasReadFurtherDuringAnOutageReplacesAnEarlierPlaceOfAnotherPhone) {
    life([&] {
        readAsLin();
        readTo(4);
        // A value that reading to page 9 does not concern. It has to survive when the place in the
        // same row is replaced.
        seller.world().run("UPDATE cloudProgress SET endTime = 7"); // once it was finished
    });
    lifeOnSecondPhone([&] {
        launch();
        offline();
        readAsLin();
        readTo(9);
    });
    lifeOnSecondPhone([&] {
        const qint64 place = placeInCloud();
        launch();
        settle();
        // The cloud's page 4 was there before this phone's offline reading, so the further place
        // goes up at the start without a question.
        EXPECT_GT(placeInCloud(), place);
        EXPECT_EQ(seller.world().number("SELECT endTime FROM cloudProgress"), 7);
    });
}

TEST_F(CloudSync, APlaceWhoseUploadWasNotAnsweredIsNoNews) {
    readAsLin();
    readTo(4);
    readAsLin();
    const qint64 place = placeInCloud();
    // Answers without data arrive empty. The server has stored the place, as the check after page
    // 8 shows, but the phone gets no proper confirmation.
    seller.distort = [](QJsonObject& answer) {
        if (answer["data"].toObject().isEmpty()) answer = {};
    };
    readTo(8);
    EXPECT_GT(placeInCloud(), place);
    offline();
    readAsLin();
    readTo(10);
    seller.distort = {};
    Reachability::shared().pretend(Reachability::WiFi);
    readAsLin();
    // The cloud holds page 8, which this phone sent itself. It must recognise its own place and
    // not ask about it as another phone's.
    dontSee("是否同步云端进度继续阅读?");
}

TEST_F(CloudSync, WhoStaysAtAFurtherPlaceLeavesItInTheCloud) {
    life([&] {
        launch();
        offline();
        readAsLin();
        readTo(14);
    });
    lifeOnSecondPhone([&] {
        readAsLin();
        readTo(11);
    });
    life([&] {
        Reachability::shared().pretend(Reachability::Mobile4G); // so nothing goes unasked
        readAsLin();
        tap("使用");
        see("当前设备阅读进度是14页");
        see("阅读到的第11页");
        // Refusing page 11 decides for this phone's 14, which the closing then sends although no
        // page was turned.
        tap("取消");
        closeBook();
    });
    lifeOnSecondPhone([&] {
        readAsLin();
        see("阅读到的第14页");
    });
}

TEST_F(CloudSync, AReadingThatEndsWithTheApplicationGoesAtTheNextStart) {
    life([&] {
        readAsLin();
        underline("月亮");
        content().gotoPageNumber(6);
        // The life ends with the book still open, so nothing has been sent for it.
        settle();
    });
    life([&] {
        // Neither number can be negative, so a sum of 0 means that both are.
        EXPECT_EQ(placeInCloud() + marksInCloud(), 0);
        launch();
        settle();
        EXPECT_GT(placeInCloud(), 0);
        EXPECT_EQ(marksInCloud(), 1);
    });
}

TEST_F(CloudSync, WhatAnOutageHeldBackGoesWhenTheServerAnswersAgain) {
    readAsLin();
    underline("月亮");
    stopServer();
    readTo(6);
    startServer();
    // A minute is enough for the phone to try again by itself, with the book closed and nothing
    // touched.
    pass(60);
    EXPECT_GT(placeInCloud(), 0);
    EXPECT_EQ(marksInCloud(), 1);
}

TEST_F(CloudSync, ABookLeftOpenTellsTheCloudAndAsksItAtTheNextTouch) {
    readAsLin();
    content().gotoPageNumber(11);
    leaveOpen();
    const qint64 twelfth = placeInCloud();
    EXPECT_GT(twelfth, 0);
    content().gotoPageNumber(0);
    settle();
    underline("月亮");
    leaveOpen();
    // The cloud's place may go back as well: it follows the latest reading on this phone, not the
    // furthest page.
    EXPECT_LT(placeInCloud(), twelfth);
    EXPECT_EQ(marksInCloud(), 1);

    readOnAnotherPhone(twelfth);
    // The newer place may be known by now, but the question waits until somebody touches the book.
    leaveOpen();
    dontSee("阅读到的第12页"); // to nobody
    tap(rightSide);
    see("阅读到的第12页");
    // The touch that brings the question still turns the page, from 1 to 2.
    EXPECT_EQ(number(), 2);
    tap("确认");
    EXPECT_EQ(number(), 12);

    const qsizetype sent = seller.requests("updateBookCloudSyncReadProgressInfo").size();
    leaveOpen();
    tap(middle);
    // The place was taken over from the cloud and not read further, so two idle times in a row
    // send nothing.
    leaveOpen();
    dontSee("是否同步云端进度继续阅读?");
    EXPECT_EQ(seller.requests("updateBookCloudSyncReadProgressInfo").size(), sent) << "it came from there";

    // Shift moves nothing in the book but counts as a touch, so the idle time ends and a new one
    // can begin.
    press(Qt::Key_Shift);
    content().gotoPageNumber(3);
    settle();
    leaveOpen();
    readOnAnotherPhone(twelfth);
    stopServer();
    // The touch asks a server that is down. The question has to be made up for once it answers,
    // without another touch.
    tap(middle);
    pass(6);
    dontSee("阅读到的第12页");
    startServer();
    pass(60);
    see("阅读到的第12页");
}

TEST_F(CloudSync, ThePlaceOfAnotherPhoneWaitsForTheEndOfListening) {
    readAsLin();
    content().gotoPageNumber(11);
    leaveOpen();
    press(Qt::Key_Shift);
    const qint64 twelfth = placeInCloud();
    content().gotoPageNumber(0);
    settle();
    leaveOpen();
    press(Qt::Key_Shift);

    tapBarButton(bottom().ttsButton);
    readOnAnotherPhone(twelfth);
    leaveOpen();
    // A pause still belongs to the listening, and the question would disturb it. It appears when
    // the listening is stopped.
    press(Qt::Key_MediaPause);
    pass(6);
    dontSee("阅读到的第12页");
    press(Qt::Key_MediaStop);
    see("阅读到的第12页");
}

TEST_F(CloudSync, APageThatIsOnlyLookedUpIsNoPlace) {
    readAsLin();
    content().gotoPageNumber(3);
    settle();
    const auto lookUp = [&](int page) {
        // Keeping the way back before the jump is what makes the new page a looked-up one, with an
        // offer to return.
        content().keepWayBack();
        content().gotoPageNumber(page - 1);
        settle();
    };
    lookUp(12);
    leaveOpen();
    const qint64 fourth = placeInCloud();
    EXPECT_GT(fourth, 0);
    press(Qt::Key_Shift);
    tap("返回原处");
    EXPECT_EQ(number(), 4);
    leaveOpen();
    // The reader is back on page 4 and the cloud's place has not changed, so what was sent from
    // page 12 was page 4.
    EXPECT_EQ(placeInCloud(), fourth);

    press(Qt::Key_Shift);
    lookUp(12);
    const qsizetype sent = seller.requests("updateBookCloudSyncReadProgressInfo").size();
    leaveOpen();
    // The place kept behind the looked-up page is already in the cloud, so nothing is sent a
    // second time.
    EXPECT_EQ(seller.requests("updateBookCloudSyncReadProgressInfo").size(), sent) << "it is there";
    // Whether the reader refuses the other phone's place or goes there, leaving the book open must
    // not pull the cloud back.
    for (const char* answer : {"取消", "确认"}) {
        readOnAnotherPhone(fourth + 10000); // a chapter on
        press(Qt::Key_Shift);
        pass(6);
        tap(answer);
        leaveOpen();
        EXPECT_EQ(placeInCloud(), fourth + 10000) << "it was further there";
    }
    press(Qt::Key_Shift);
    lookUp(12);
    closeBook();
    EXPECT_GT(placeInCloud(), fourth) << "there it opens again";
}

TEST_F(CloudSync, ClosingTheWindowSendsThePlaceToo) {
    readAsLin();
    content().gotoPageNumber(3);
    settle();
    const qsizetype before = seller.requests("updateBookCloudSyncReadProgressInfo").size();
    Launch::leave();
    // Leaving the application counts as the end of the reading and sends the place exactly once.
    EXPECT_EQ(seller.requests("updateBookCloudSyncReadProgressInfo").size(), before + 1);
}

TEST_F(CloudSync, ABookThatWasTakenFromTheShelfComesBackWithItsNotes) {
    readAsLin();
    underline("月亮");
    closeBook();
    EXPECT_FALSE(ShelfArrangement::hasOnlyMarks(shelved->bookId)); // so nobody is frightened
    ShelfArrangement::removeBooks({shelved->bookId});
    // The row went with the book, so the record must not point to it any longer when it is shelved
    // again.
    shelved->_id = 0;
    EXPECT_TRUE(notes().isEmpty());
    shelve();
    read();
    // The local notes were gone a moment ago, so this underline can only have come from the cloud.
    EXPECT_EQ(underlined(), QStringList{"月亮"});
}

TEST_F(CloudSync, MobileDataAsksFirst) {
    launch();
    Reachability::shared().pretend(Reachability::Mobile4G);
    readAsLin();
    see("是否使用移动流量同步数据");
    // Until the reader has answered, no request goes out, not even one that merely asks.
    EXPECT_EQ(syncRequests(), 0);
    tap("使用");
    underline("月亮");
    closeBook();
    EXPECT_EQ(marksInCloud(), 1);

    const qsizetype before = syncRequests();
    readAsLin();
    // The refusal is remembered together with the wish not to be asked. The next opening neither
    // shows the question nor sends anything.
    tap("以后不再提示");
    tap("不使用");
    closeBook();
    readAsLin();
    dontSee("是否使用移动流量同步数据");
    EXPECT_EQ(syncRequests(), before);
}

TEST_F(CloudSync, AGuestSendsNothing) {
    launch();
    // A guest gets an id of his own some time after the start, and the book needs it before it can
    // be opened as his.
    ASSERT_TRUE(waitUntil([] { return !UserInfo::sharedInstance().userPubId.isEmpty(); }));
    shelved->userId = UserInfo::sharedInstance().userPubId;
    read();
    underline("月亮");
    // Leaving the application and closing the book are both moments at which a signed-in reader's
    // marks would be sent.
    leaveAndComeBack();
    closeBook();
    EXPECT_EQ(syncRequests(), 0);
}

TEST_F(CloudSync, AFailingServerLosesNothingAndIsAskedThreeTimesAtMost) {
    readAsLin();
    underline("月亮");
    seller.setReply(marksUp, {.code = 30003});
    closeBook();
    readAsLin();
    // The closing and the opening after it make five attempts together and then stop, with the
    // mark still waiting.
    EXPECT_EQ(seller.requests(marksUp).size(), 2 + 3);
    EXPECT_EQ(unsent().size(), 1);

    seller.clearReply(marksUp);
    closeBook();
    EXPECT_EQ(marksInCloud(), 1);
    EXPECT_TRUE(unsent().isEmpty());
}

TEST_F(CloudSync, ANoteOnThePageIsDeletedInTheCloudThoughItWasSentAfterThePageWasDrawn) {
    readAsLin();
    underline("月亮");
    ZQSyncManager& manager = ZQSyncManager::sharedManager();
    // Sends the mark while the page still shows the object read before. Deleting through that
    // object must not take the mark for one the cloud has never seen, or its row would stay there.
    ended(manager.uploadBookMarks(shelved->bookId));
    tap(placeOf("月亮"));
    tap("删除");
    closeBook();
    EXPECT_EQ(marksInCloud(), 0);
}

TEST_F(CloudSync, AnAnswerForABookThatIsClosedStoresNothing) {
    readAsLin();
    underline("月亮");
    closeBook();
    ZQBookMarkDatabaseManager::deleteAllBookmarksOfBook(shelved->bookId, false);
    ZQSyncManager& manager = ZQSyncManager::sharedManager();
    // The task for the names comes back cancelled, as if the book had been closed meanwhile, so
    // the download must store no marks.
    ended(manager.downloadBookMarks(shelved->bookId, [] { return ZQSyncManager::NamesTask::cancelled(); }));
    // The version must not advance either. Otherwise the next opening would ask for later changes
    // only, and the underline would not come back.
    EXPECT_EQ(manager.syncVersionTimeForBook(shelved->bookId), 0);
    readAsLin();
    EXPECT_EQ(noteTexts(), QStringList{"月亮|"});
}

TEST_F(CloudSync, ADownloadSparesNewerUnsentChanges) {
    using enum ZQBookMark::Status;
    // The cloud's mark was changed at 20. A local change at 15 gives way to it, one at 30 outlives
    // a deletion. In the third case the cloud's text is taken, since the words were not changed
    // here, but the newer local change still has to be sent.
    const struct {
        double localTime, localCloudTime;
        int cloudStatus;
        const char* left;
        bool isUnsent;
    } cases[] = {{10, 10, Modified, "cloud", false},
                 {15, 10, Modified, "cloud", false},
                 {30, 10, Modified, "cloud", true}, // the colour was changed here
                 {30, 10, Deleted, "local", true},
                 {15, 10, Deleted, "", false}};
    for (const auto& each : cases) {
        ASSERT_TRUE(saveRecord(*noteAt(1, "local", each.localTime, each.localCloudTime, Modified)));
        ASSERT_TRUE(CloudMarks::merge({noteAt(1, "cloud", 20, 40, each.cloudStatus)}));
        // The marks have no passage, so noteTexts gives "|cloud" and mid(1) cuts the bar off. The
        // pointer difference names the failing case by its index.
        EXPECT_EQ(noteTexts().value(0).mid(1), each.left) << &each - cases;
        EXPECT_EQ(!unsent().isEmpty(), each.isUnsent) << &each - cases;
    }
}

TEST_F(CloudSync, ANoteThatBothPhonesHaveChangedHasTheWordsOfBoth) {
    // Both texts are compared with "known", the last common one. The newer text stands whole and
    // what the other added follows on a new line: at 30 against 20 mine comes first, at 15 theirs
    // does. A side that changed nothing gives way, even to an emptied text. If the cloud's text
    // already holds both additions, nothing is left to send.
    const struct {
        const char* local;
        double localTime;
        const char* cloud;
        const char* left;
        bool isUnsent;
    } cases[] = {{"known, mine", 30, "known, theirs", "known, mine\n, theirs", true},
                 {"known, mine", 15, "known, theirs", "known, theirs\n, mine", true},
                 {"known, mine", 15, "known", "known, mine", true},
                 {"known", 30, "", "", true},
                 {"", 30, "known, theirs", ", theirs", true},
                 {"known, mine", 15, "known, mine, theirs", "known, mine, theirs", false}};
    for (const auto& each : cases) {
        const auto local = noteAt(1, each.local, each.localTime, 10, ZQBookMark::Modified);
        // Sets the common text apart from the local one, so the merge can tell what was written
        // here.
        local->noteInCloud = "known";
        ASSERT_TRUE(saveRecord(*local));
        ASSERT_TRUE(CloudMarks::merge({noteAt(1, each.cloud, 20, 40, ZQBookMark::Modified)}));
        EXPECT_EQ(noteTexts(), QStringList{QStringLiteral("|") + each.left}) << &each - cases;
        EXPECT_EQ(!unsent().isEmpty(), each.isUnsent) << &each - cases;
    }
}

// Neither phone had heard of the other's mark.
TEST_F(CloudSync, NotesAndUnderlinesOfTwoPhonesOnTheSameWordsLoseNothingWritten) {
    // There is no common text here, so both are kept whole with the newer first: 15 against 20
    // gives "cloud\nlocal". An empty one adds nothing and equal ones are not doubled. A result
    // that differs from the cloud's has to be sent, and so does the first case, in which the local
    // mark was changed later.
    const struct {
        const char* local;
        double localTime;
        const char* cloud;
        const char* left;
        bool isUnsent;
    } cases[] = {{"", 30, "cloud", "cloud", true},
                 {"local", 15, "", "local", true},
                 {"local", 30, "cloud", "local\ncloud", true},
                 {"local", 15, "cloud", "cloud\nlocal", true},
                 {"same", 15, "same", "same", false}};
    for (const auto& each : cases) {
        const auto local = noteAt(1, each.local, each.localTime, 0, ZQBookMark::New);
        local->addTime = 10; // underlined first, and then written to
        ASSERT_TRUE(saveRecord(*local));
        ASSERT_TRUE(CloudMarks::merge({noteAt(1, each.cloud, 20, 40, ZQBookMark::New)}));
        EXPECT_EQ(noteTexts(), QStringList{QStringLiteral("|") + each.left}) << &each - cases;
        EXPECT_EQ(!unsent().isEmpty(), each.isUnsent) << &each - cases;
    }
}

TEST_F(CloudSync, ANoteOutlivesThatOfAnotherPhoneOnTheSameWords) {
    ASSERT_TRUE(saveRecord(*noteAt(1, "mine", 15, 0, ZQBookMark::New)));
    // This note was never sent, so the deletion must mean another phone's note on the same words.
    ASSERT_TRUE(CloudMarks::merge({noteAt(1, "theirs", 20, 40, ZQBookMark::Deleted)}));
    EXPECT_EQ(noteTexts(), QStringList{"|mine"});
    EXPECT_FALSE(unsent().isEmpty());
    // what the cloud deleted was this very note, whose upload had no answer
    ASSERT_TRUE(saveRecord(*noteAt(1, "mine", 15, 0, ZQBookMark::New)));
    // The second argument names the times of change that this phone has sent. The note's 15 is
    // among them, so the deletion applies to it.
    ASSERT_TRUE(CloudMarks::merge({noteAt(1, "mine", 20, 40, ZQBookMark::Deleted)}, {15}));
    EXPECT_EQ(noteTexts(), QStringList{});
}

TEST_F(CloudSync, ANoteInPlaceOfADeletedOneIsNewToTheOtherPhoneToo) {
    using enum ZQBookMark::Status;
    // The cloud time of 10 belongs to the deleted note, so mine is merged like one the cloud has
    // never seen: both texts stay, the newer first. If mine is deleted as well, theirs remains
    // alone.
    const struct {
        double localTime;
        int localStatus;
        const char* left;
    } cases[] = {{30, Modified, "mine\ntheirs"}, {15, Modified, "theirs\nmine"}, {30, Deleted, "theirs"}};
    for (const auto& each : cases) {
        const auto mine = noteAt(1, "mine", each.localTime, 10, each.localStatus);
        mine->addTime = each.localTime; // the cloud knew the deleted one
        ASSERT_TRUE(saveRecord(*mine));
        ASSERT_TRUE(CloudMarks::merge({noteAt(1, "theirs", 20, 40, New)}));
        EXPECT_EQ(noteTexts(), QStringList{QStringLiteral("|") + each.left}) << &each - cases;
    }
}

TEST_F(CloudSync, ANoteOnWhatAnotherPhoneHasWrittenToMeanwhileHasBothTexts) {
    readAsLin();
    underline("月亮");
    // Takes the underline as it would be sent and gives it words, which makes it the same mark
    // written to on another phone.
    QVariantMap others = notes()[0]->toCloudDictionary();
    others["noteInfo"] = "想家了";
    // A moment later than the underline, but earlier than the note typed below. That is why 真圆
    // stands first in the end.
    others["clientOperateTime"] = notes()[0]->addTime + 0.001;
    seller.ask(marksUp,
               {{"productId", shelved->bookId},
                {"versionTime", 0},
                {"markInfo", "[]"},
                {"noteInfo", QJsonDocument::fromVariant(QVariantList{others}).toJson()}},
               standin::People::lin);
    tap(placeOf("月亮"));
    tap("笔记");
    type("请输入笔记内容", "真圆");
    tap("保存");
    closeBook();
    EXPECT_EQ(noteTexts(), QStringList{"月亮|真圆\n想家了"});
    EXPECT_TRUE(unsent().isEmpty());
}

TEST_F(CloudSync, WordsThatComeWhileTheirNoteIsBeingWrittenStay) {
    // Uploads a changed form of the note in lin's name, then lets this phone idle and touches it,
    // so that it fetches the change while the editor is open.
    const auto writeOnAnotherPhone = [&](const QString& text, double secondsLater) {
        QVariantMap theirs = notes()[0]->toCloudDictionary();
        theirs["noteInfo"] = text;
        theirs["clientOperateTime"] = notes()[0]->modifyTime + secondsLater;
        seller.ask(marksUp,
                   {{"productId", shelved->bookId},
                    {"versionTime", seller.world().number("SELECT max(version) FROM cloudMarks")},
                    {"markInfo", "[]"},
                    {"noteInfo", QJsonDocument::fromVariant(QVariantList{theirs}).toJson()}},
                   standin::People::lin);
        leaveOpen();
        press(Qt::Key_Shift);
        pass(6);
    };
    readAsLin();
    longPress(placeOf("月亮"));
    tap("笔记");
    type("请输入笔记内容", "真圆");
    pass(3); // saved by itself
    leaveOpen();
    writeOnAnotherPhone("真圆\n想家了", 60);
    type("啊");
    pass(3);
    writeOnAnotherPhone("真圆啊\n想家了\n回去吧", 60);
    // The editor has been open all the time. Had it not taken in the words that arrived, this
    // would store 真圆啊 alone.
    tap("保存");
    EXPECT_EQ(noteTexts(), QStringList{"月亮|真圆啊\n想家了\n回去吧"});
}

// Its upload was not answered, and it has changed since.
TEST_F(CloudSync, AnEarlierFormOfANoteThatThisPhoneHasSentDoesNotComeBack) {
    const auto note = noteAt(1, "after", 30, 0, ZQBookMark::New);
    ASSERT_TRUE(saveRecord(*note));
    // The 20 says that this phone has sent a form of the note changed at that time, so "before" is
    // its own. Without it the two would be joined to "after\nbefore".
    ASSERT_TRUE(CloudMarks::merge({noteAt(1, "before", 20, 40, ZQBookMark::New)}, {20}));
    EXPECT_EQ(noteTexts(), QStringList{"|after"});
}

TEST_F(CloudSync, WhatChangesDuringAnUploadGoesWithTheNextOne) {
    using enum ZQBookMark::Status;
    // Its times of change and of the cloud agree, so it is not among the unsent, which are the
    // three added next.
    saveRecord(*noteAt(0, "in step and newest", 50, 50, Modified));
    for (const int place : {1, 2, 3})
        saveRecord(*noteAt(place, "old", 10, 0, New));
    // The marks as the upload takes them along. What happens to them afterwards must not be
    // covered by its answer.
    const CloudMarks::Marks sent = unsent();
    ASSERT_EQ(sent.size(), 3);

    // Notes come by place, so index 1 is the mark at place 1 and index 2 the one at place 2. The
    // mark at place 3 stays as it was sent.
    const Ref<ZQBookMark> edited = notes()[1];
    edited->noteText = "new";
    edited->saveAsModified();
    notes()[2]->markAsDelete();
    // The server's time lies 5 seconds ahead, later than the edit and the deletion, so comparing
    // it with their times would wrongly take both as sent.
    ASSERT_TRUE(CloudMarks::noteAsSent(sent, QDateTime::currentSecsSinceEpoch() + 5));

    EXPECT_EQ(noteTexts(), QStringList({"|in step and newest", "|new", "|old"}));
    QMap<qint64, qint64> statusAtPlace;
    for (const Ref<ZQBookMark>& mark : unsent())
        statusAtPlace[mark->elementStartIndex] = mark->statusForSync;
    // Place 3 is settled. The other two now exist in the cloud, so they wait as a change and a
    // deletion and no longer as new.
    EXPECT_EQ(statusAtPlace, (QMap<qint64, qint64>{{1, Modified}, {2, Deleted}}));
}

TEST_F(CloudSync, AnUploadBehindAnotherPhoneGoesAfterTheOthersMarksHaveCome) {
    readAsLin();
    underline("月亮");
    // Another phone leaves a bookmark in the second chapter after this one has last asked, so the
    // upload at the closing comes from behind.
    seller.ask(
        marksUp,
        {{"productId", shelved->bookId},
         {"versionTime", 0},
         {"markInfo", R"([{"chaptersIndex": 1, "characterIndex": 0, "markInfo": "花月", "status": 1}])"},
         {"noteInfo", "[]"}},
        standin::People::lin);
    closeBook();
    // Both marks are there: the upload was made up for, and the other phone's bookmark was not
    // lost to it.
    EXPECT_EQ(marksInCloud(), 2);
    readAsLin();
    tapBarButton(bottom().categoryBtn);
    tap("书签");
    see("第二章 花月");
}

TEST_F(CloudSync, NotesThatADamagedFileHasLostComeAgain) {
    readAsLin();
    underline("月亮");
    closeBook();
    // The condition holds for every row, so all marks are gone without being noted as deleted,
    // which would be sent to the cloud.
    ZQDatabaseManager::getUsingDBHelper().removeWhere<ZQBookMark>(Where("1"));
    // With the old version the next download would bring just what is newer. Without one it brings
    // the marks from the beginning.
    ZQSyncManager::sharedManager().resetSyncVersionTimes();
    readAsLin();
    EXPECT_EQ(noteTexts(), QStringList{"月亮|"});
}

// The answer to its upload waits for the database while the book goes from the shelf.
TEST_F(CloudSync, TheNotesOfARemovedBookStayInTheCloud) {
    readAsLin();
    underline("月亮");
    const QString id = shelved->bookId;
    const auto upload = ZQSyncManager::sharedManager().uploadBookMarks(id);
    // The transaction keeps the database while the upload runs. Its answer comes to another
    // thread, which can write only after the marks have been deleted in here.
    ZQDatabaseManager::getUsingDBHelper().transaction([&] {
        // From now on the server has the mark, so the answer is on its way while the transaction
        // is still open.
        EXPECT_TRUE(QTest::qWaitFor([&] { return marksInCloud() == 1; }));
        QTest::qWait(300); // until the other thread stands before the database
        return ZQBookMarkDatabaseManager::deleteAllBookmarksOfBook(id, true);
    });
    ended(upload);
    // The late answer must not write the removed marks back.
    EXPECT_EQ(notes().size(), 0);
    closeBook();
    readAsLin(); // the book is there again
    EXPECT_EQ(noteTexts(), QStringList{"月亮|"});
    closeBook();
    EXPECT_EQ(marksInCloud(), 1);
}

TEST_F(CloudSync, ANoteThatIsDeletedWhileItsUploadIsAnsweredIsDeletedInTheCloud) {
    // Two threads race here, and a single round would seldom hit the bad moment. The pause grows
    // from 0 to 99 microseconds and begins again, so the deletion falls before, during and after
    // the answer.
    for (int round = 0; round < 500; ++round) {
        saveRecord(*noteAt(1, "old", 10, 0, ZQBookMark::New));
        const CloudMarks::Marks sent = unsent();
        const Ref<ZQBookMark> mark = notes()[0];
        std::atomic<bool> goes = false;
        std::thread answer([&] {
            // Spins until it is released, so that the time of starting a thread does not spoil the
            // short pauses.
            while (!goes) {
            }
            CloudMarks::noteAsSent(sent, 100);
        });
        goes = true;
        std::this_thread::sleep_for(std::chrono::microseconds(round % 100));
        mark->markAsDelete();
        answer.join();
        using namespace ZQBookMarkDatabaseManager;
        const Marks left = notesForBook(shelved->bookId, NewestFirst, true); // for the next upload
        // In whatever order the two came, the deletion has to be left as a row for the next
        // upload, or the cloud would keep the note.
        ASSERT_EQ(left.size(), 1) << "round " << round;
        // Empties the table, so the next round again begins with one new mark.
        removeRecord(*left[0]);
    }
}
