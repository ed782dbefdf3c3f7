/*
 * Follows a reader from opening to leaving and checks what remains: the kind of controller, the
 * shelf row, the recorded clicks, the requests to the server and the reading time. A test shelves
 * bytes under a name, opens them with show() or read(), and leaves through close(), the back
 * button or a plain navigation pop. Loading and requests run on their own, so results are awaited
 * with waitUntil or settle(). Reading time is tested both through an open reader, with the clock
 * set and notifications posted, and directly on a ReadingClock that is handed its times; the clock
 * must be stopped before the totals are compared.
 */
#include "app/Common/UserInfo.h"
#include "app/Reader/Cartoon/ZQCartoonViewController.h"
#include "app/Reader/Notifications.h"
#include "app/Reader/PDF/ZQPDFViewController.h"
#include "app/Reader/Shell/ReadingClock.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/OpenBooks/ZQChapterCacheManager.h"
#include "app/Services/Plans/ZQTrainingInfo.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/ui/UINavigationController.h"
#include "standin/StandIn.h"
#include "standin/users/People.h"
#include "tests/app/Reader/Shell/ShelvedBook.h"

#include <QFile>

struct ReaderOpening : ShelvedBook {
    // What happens from now on has a later time than what happened before.
    static qint64 later() {
        // The returned moment lies strictly between past and future: events before the call are at
        // most start, those after it later than start + 5. A stretch that contains start + 3
        // therefore ran on through the call.
        const qint64 start = QDateTime::currentMSecsSinceEpoch();
        waitUntil([&] { return QDateTime::currentMSecsSinceEpoch() > start + 5; });
        return start + 3;
    }
};

TEST_F(ReaderOpening, TellsTheServerAndTheShelf) {
    // Without a book there is no reader, and the attempt must not be counted as an opening either.
    EXPECT_FALSE(ZQBaseReaderViewController::openReaderWithReadBook(nullptr, {}, {}));
    EXPECT_TRUE(clicks("openToRead").isEmpty());

    // A mark for new chapters, which has to be back at 0 once the book has been read.
    shelved->chapterNewIndex = 3;
    show(ZQBaseReaderViewController::FromItemPage);
    settle();
    ASSERT_TRUE(waitUntil([&] { return !seller.requests("saveMediaCustomerSubscription").isEmpty(); }));
    const QVariantMap click = clicks("openToRead").value(0);
    EXPECT_EQ(click["ebookType"], "complete");
    EXPECT_EQ(click["referType"], "itemPage");
    EXPECT_EQ(click["productId"], shelved->bookId);
    EXPECT_EQ(clicks("firstOpenReader").value(0)["fontValue"].toInt(), 17);
    EXPECT_TRUE(ZQGlobal::isReadingWhenLastTerminate());
    EXPECT_TRUE(navigation()->isNavigationBarHidden());
    // Kept for comparison with the second opening, which must leave firstReadTime alone and move
    // lastReadTime forward.
    const Ref<ZQEBook> first = row();
    EXPECT_EQ(first->isNew, 0);
    EXPECT_EQ(first->cartoonState, 1);
    EXPECT_GT(first->firstReadTime, 0);

    tapBarButton(topBar().backBtn);
    EXPECT_TRUE(isOnShelf());
    EXPECT_FALSE(reader) << "a closed reader is gone";
    EXPECT_FALSE(navigation()->isNavigationBarHidden());
    EXPECT_FALSE(ZQGlobal::isReadingWhenLastTerminate());
    EXPECT_EQ(row()->chapterNewIndex, 0);

    read();
    EXPECT_EQ(row()->firstReadTime, first->firstReadTime);
    EXPECT_GT(row()->lastReadTime, first->lastReadTime);
}

TEST_F(ReaderOpening, EachKindOfBookGetsItsReader) {
    const auto readerFor = [](int type, int importType, int cartoonState) {
        const auto book = make<ZQReadBook>();
        book->type = type;
        book->importType = importType;
        book->cartoonState = cartoonState;
        return ZQBaseReaderViewController::openReaderWithReadBook(book, {}, {}, 7);
    };
    // The PDF format wins over cartoonState 2, which makes a comic of the EPUB in the next case.
    EXPECT_TRUE(dynamic_cast<ZQPDFViewController*>(readerFor(ZQEBook::Bought, ZQEBook::Pdf, 2).get()));
    EXPECT_TRUE(dynamic_cast<ZQCartoonViewController*>(readerFor(ZQEBook::Borrowed, ZQEBook::Epub, 2).get()));
    EXPECT_TRUE(dynamic_cast<ZQReaderViewController*>(readerFor(ZQEBook::Bought, ZQEBook::Txt, 0).get()));
    EXPECT_EQ(readerFor(ZQEBook::Monthly, ZQEBook::Epub, 0)->book->cartoonState, 0);

    QStringList kinds;
    for (const QVariantMap& click : clicks("openToRead"))
        kinds << click["ebookType"].toString() + " " + click["referType"].toString();
    // The format goes before the way the book was obtained: the bought PDF and text report pdf and
    // txt, while the EPUBs report complete when borrowed and tryRead when monthly. The clicks come
    // in the order of opening.
    EXPECT_EQ(kinds, QStringList({"pdf shelf", "complete shelf", "txt shelf", "tryRead shelf"}));
}

TEST_F(ReaderOpening, AComicIsFoundOutOnce) {
    shelve("comic.epub", epub("<meta name='zq-catagory' content='comic'/>"));
    shelved->type = ZQEBook::Monthly;
    EXPECT_TRUE(dynamic_cast<ZQCartoonViewController*>(show().get()));
    // Opening settles the state: 2 for a comic, 1 for an ordinary book as in the first test, while
    // 0 means not yet found out.
    EXPECT_EQ(row()->cartoonState, 2);
}

TEST_F(ReaderOpening, AFileThatDoesNotOpenMayStillBeAComic) {
    // These bytes are no archive, so nothing can be learnt from them. The state has to stay 0, or
    // a comic would be taken for an ordinary book for good.
    shelve("book.epub", "no archive");
    show();
    EXPECT_EQ(row()->cartoonState, 0);
}

// The file's name and its bytes. A null pointer stands for a file that is missing, unlike "",
// which is a file without content.
struct UnreadableBook : ReaderOpening, testing::WithParamInterface<std::pair<std::string, const char*>> {};

TEST_P(UnreadableBook, SaysSoAndLeadsBack) {
    const auto& [name, bytes] = GetParam();
    shelve(name, bytes ? bytes : "");
    // The file is shelved first and removed afterwards, so the row still points to a path where
    // nothing lies.
    if (!bytes) QFile::remove(path);
    show();
    ASSERT_TRUE(waitUntil(alert));
    settle();
    // Only a book of the store can be downloaded again, so an imported one gets a different
    // message.
    EXPECT_EQ(alert()->title, shelved->imported ? "文件已损坏，无法打开" : "文件错误，请重新下载");
    draw("reader-unreadable");
    alert()->dismissWithClickedButtonIndex(0, false);
    settle();
    EXPECT_TRUE(isOnShelf());
    EXPECT_FALSE(alert());
    // Nothing was read, so no reading time may be reported.
    EXPECT_TRUE(clicks("readingTime").isEmpty());
}

INSTANTIATE_TEST_SUITE_P(Reader, UnreadableBook,
                         testing::Values(std::pair("broken.epub", "PK no book"),
                                         std::pair("gone.epub", nullptr), std::pair("empty.txt", ""),
                                         std::pair("gone.txt", nullptr), std::pair("strange.doc", "words")));

TEST_F(ReaderOpening, ADamagedBookOfTheStoreIsFetchedAnew) {
    // The row claims a finished download. Once the complaint is answered it must say Paused
    // instead, so that the broken file no longer passes for a complete one.
    shelved->downloadState = ZQEBook::Downloaded;
    shelve("broken.epub", "PK no book");
    show();
    ASSERT_TRUE(waitUntil(alert));
    settle();
    alert()->dismissWithClickedButtonIndex(0, false);
    settle();
    EXPECT_EQ(row()->downloadState, ZQEBook::Paused);
}

TEST_F(ReaderOpening, ABookWithoutItsChaptersCantBeRead) {
    engine::test::ZipWriter zip;
    engine::test::EpubBuilder book;
    // Copies the built book without its single chapter: the archive itself can be opened, but
    // there is no text to show.
    for (const auto& [name, bytes] : book.page("one.xhtml", "<p>One</p>").files())
        if (!name.ends_with("one.xhtml")) zip.add(name, bytes);
    shelve("hollow.epub", zip.finish());
    show();
    EXPECT_TRUE(waitUntil(alert));
}

TEST_F(ReaderOpening, TheComplaintAboutABookGoesWithItsReader) {
    shelve("broken.epub", "PK no book");
    show();
    ASSERT_TRUE(waitUntil(alert));
    // Closes without answering. The alert must not outlive the reader it belongs to.
    reader->close();
    settle();
    EXPECT_FALSE(alert());
}

// The window may be closed on the complaint, or another file opened over it.
TEST_F(ReaderOpening, ADamagedFileFromOutsideIsGoneBeforeTheComplaintIsAnswered) {
    shelved->imported = 1;
    shelved->importMode = ZQEBook::FromOtherApplication;
    for (const auto& [name, type] : {std::pair("torn.epub", ZQEBook::Epub), {"torn.pdf", ZQEBook::Pdf}}) {
        // Makes shelve() store a new row for each file, as the row of the previous round has been
        // removed.
        shelved->_id = 0;
        shelved->importType = type;
        shelve(name, "torn");
        const auto shown = show();
        ASSERT_TRUE(waitUntil(alert));
        // The row is gone while the alert still stands. Answering it must cope with that and must
        // not bring the row back.
        EXPECT_FALSE(row()) << name;
        settle();
        alert()->dismissWithClickedButtonIndex(0, false);
        settle();
        EXPECT_TRUE(isOnShelf());
        EXPECT_FALSE(row()) << name;
    }
}

TEST_F(ReaderOpening, TheQuestionAtATrainingsEndGoesWithItsReader) {
    // A training that is past its end limit and otherwise does nothing, which is enough for
    // readLimited() below to raise the question.
    struct OfOnePage : ZQTrainingInfo {
        bool isInPlan(int, int, int, bool) override { return false; }
        void calcStartAndEndPageIndex(int) override {}
        bool isOutEndLimited() const override { return true; }
        bool showTodayTrainingCelebrate() override { return false; }
        void stopTTS() override {}
    };
    // Stays in scope to the end of the test, because the view is handed only a bare pointer.
    const auto training = make<OfOnePage>();
    read();
    content().contentView()->setTrainingInfo(training.get());
    content().contentView()->setCalcTrainingLimited(true);
    content().contentView()->readLimited(1, 0, 0, {});
    ASSERT_TRUE(alert());
    EXPECT_EQ(alert()->title, "是否继续阅读？");
    navigation()->pushViewController(make<UIViewController>(), false); // as a link from outside does
    settle();
    // The reader was covered without close() being called, and still its question has to go.
    EXPECT_FALSE(alert());
}

TEST_F(ReaderOpening, ChaptersThatCantBeDrawnLieInNobodysWay) {
    engine::test::ZipWriter zip;
    engine::test::EpubBuilder book;
    // One chapter will be missing, one empty, one whole and one without well-formed markup, with
    // the whole one among the damaged.
    for (const char* name : {"gone.xhtml", "empty.xhtml", "sound.xhtml", "noise.xhtml"})
        book.page(name, "<p>Words</p>");
    for (const auto& [name, bytes] : book.files()) {
        if (name.ends_with("gone.xhtml")) continue;
        zip.add(name, name.ends_with("empty.xhtml")   ? ""
                      : name.ends_with("noise.xhtml") ? "\xff<\x01<<&"
                                                      : bytes);
    }
    shelved->imported = 1;
    shelve("damaged.epub", zip.finish());
    read();
    const int last = content().pageCount();
    ASSERT_GE(last, 3);
    // One tap has to move exactly one page, so a damaged chapter may neither stop the reader nor
    // be jumped over in a way that upsets the numbers.
    for (int expected = 2; expected <= last; ++expected) {
        tap(rightSide);
        EXPECT_EQ(number(), expected);
    }
    EXPECT_TRUE(shelved->readingFinished());

    tapBarButton(topBar().backBtn);
    read();
    // Reopening starts at the last page, and the way back is checked down to page 1. The final tap
    // on the left then has nowhere to go.
    for (int expected = last; expected >= 1; --expected) {
        EXPECT_EQ(number(), expected);
        tap(leftSide);
    }
}

TEST_F(ReaderOpening, APageThatComesWhileTheReaderIsCoveredHasItsBar) {
    read();
    // Kept to show that merely covering the reader leaves its style as it was, with no new layout.
    const Ref<ZQPageStyle> style = content().kernel()->pageStyle();
    reader->settings->showMoreSettingView();
    settle();
    EXPECT_EQ(content().kernel()->pageStyle(), style);

    // The new page is pushed beneath the settings, which are then dismissed. The reader is
    // uncovered from one side but still covered from the other, so it must not hide the bar or
    // block the back gesture that now belong to the pushed page. Popping that page gives the
    // reader its hidden bar again.
    navigation()->pushViewController(make<UIViewController>(), false);
    navigation()->dismissViewController(false);
    EXPECT_FALSE(navigation()->isNavigationBarHidden());
    EXPECT_TRUE(navigation()->interactivePopGestureRecognizer()->isEnabled());
    navigation()->popViewController(false);
    EXPECT_TRUE(navigation()->isNavigationBarHidden());
}

TEST_F(ReaderOpening, ATextKeepsItsChaptersUntilItsFileChanges) {
    shelve("book.txt", text());
    read();
    tap(rightSide);
    const int pages = content().pageCount();
    reader->close();

    const auto kept = ZQChapterCacheManager::cachedChapterListForBook(shelved->bookId, path);
    ASSERT_EQ(kept.size(), 3);
    // Marks the stored list with words that the file doesn't contain. If the reader split the text
    // again instead of using what was kept, the mark would be missing from its outlines.
    kept[1]->text = "As it was kept";
    ZQChapterCacheManager::cacheChapterList(kept, shelved->bookId, path);
    read();
    EXPECT_EQ(reader->drawer->panel->categoryView()->outlines()[1]->text, "As it was kept");
    EXPECT_EQ(content().pageCount(), pages);
    EXPECT_EQ(number(), 2);
    reader->close();

    // The same name and book with other content: five chapters instead of three. The kept list no
    // longer fits and must give way.
    shelve("book.txt", text(5));
    read();
    EXPECT_EQ(reader->drawer->panel->categoryView()->outlines().size(), 5);
}

TEST_F(ReaderOpening, ClosesWhileTheBookStillLoads) {
    for (const auto& [name, file] : {std::pair("book.epub", epub()), {"book.txt", text()}}) {
        shelve(name, file);
        // No settle() in between, so the reader closes while loading is under way. The shelf must
        // be back at once, but the reader itself may live a little longer, hence the wait.
        show()->close();
        EXPECT_TRUE(isOnShelf());
        EXPECT_TRUE(waitUntil([&] { return !reader; }));
    }
}

TEST_F(ReaderOpening, AStretchOfReadingIsKeptThreeWays) {
    shelved->type = ZQEBook::Borrowed;
    shelved->readInterval = 10;
    shelve();
    ReadingClock clock(ZQReadBook::readBookWithEBook(*shelved));
    const QDateTime start = QDateTime::fromSecsSinceEpoch(1700000000);
    // A stop without a start is ignored. So are the second start at 100, which must not move the
    // beginning, and the second stop at 400.
    clock.stop(start);
    clock.start(start);
    clock.start(start.addSecs(100));
    for (int second = 50; second < 300; second += 50)
        clock.tick(start.addSecs(second));
    clock.stop(start.addSecs(300));
    clock.stop(start.addSecs(400));
    clock.start(start);
    // The clock was set back a day during this stretch. Its end lies before its start, so it must
    // add nothing.
    clock.stop(start.addDays(-1));

    // The 10 seconds already there plus the stretch from 0 to 300.
    EXPECT_EQ(row()->readInterval, 310);
    ASSERT_EQ(durations().size(), 1);
    // The stored stretch is in milliseconds, the readingTime click in whole seconds. A borrowed
    // book reports the 300 seconds in a click of its own as well.
    EXPECT_EQ(durations()[0]->startTime, 1700000000000);
    EXPECT_EQ(durations()[0]->endTime, 1700000300000);
    EXPECT_EQ(clicks("readingTime").value(0)["endTime"], "1700000300");
    EXPECT_EQ(clicks("borrowBookReadTime").value(0)["readingTime"].toDouble(), 300);
}

TEST_F(ReaderOpening, ACrashTakesNoMoreThanAMinuteOfReading) {
    read();
    const QDateTime start = currentDateTime();
    for (int second = 50; second <= 250; second += 50) {
        setNow(start.addSecs(second));
        NotificationCenter::shared().post(ZQClockTimeChangedNotification);
    }
    // After the last tick at 250 the row may lag by about a minute, so anything from 145 to 255
    // will do. What is in the row by now would survive a crash; the click is sent only on closing.
    EXPECT_NEAR(row()->readInterval, 200, 55);
    EXPECT_TRUE(clicks("readingTime").isEmpty());
    reader->close();
    EXPECT_NEAR(row()->readInterval, 250, 5);
    ASSERT_EQ(clicks("readingTime").size(), 1);
    EXPECT_NEAR(clicks("readingTime")[0]["length"].toDouble(), 250, 5);
}

TEST_F(ReaderOpening, ASleepRightAfterASaveIsNoReadingTime) {
    shelve();
    ReadingClock clock(ZQReadBook::readBookWithEBook(*row()));
    const QDateTime start = currentDateTime();
    const auto tickAt = [&](int second) {
        setNow(start.addSecs(second));
        NotificationCenter::shared().post(ZQClockTimeChangedNotification);
    };
    // Sums over the clicks, since a sleep may split the reading into several of them.
    const auto length = [this] {
        double seconds = 0;
        for (const auto& click : clicks("readingTime"))
            seconds += click["length"].toDouble();
        return seconds;
    };
    clock.start();
    for (const int second : {50, 100, 300, 350}) // asleep from 100 to 300
        tickAt(second);
    clock.stop();
    // From 0 to 100 and from 300 to 350 makes 150; the gap of 200 is left out although a tick came
    // right before it.
    EXPECT_NEAR(length(), 150, 5);
    clock.start();
    for (const int second : {400, 450, 1000}) // and closed after the next one
        tickAt(second);
    clock.stop();
    // Started again at 350, the clock adds the time up to 450, which is 100 more. The jump from
    // 450 to 1000 counts for nothing, even with the stop directly after it.
    EXPECT_NEAR(length(), 250, 5);
}

TEST_F(ReaderOpening, WhatAFullDiskDoesNotTakeIsStoredWhenThereIsRoom) {
    read();
    const auto storedPlace = [this] {
        // Reads the position from the database itself, past anything the reader holds in memory.
        const Where place("bookId = ? AND type = ?", shelved->bookId, int(ZQBookMark::ReadingPosition));
        return ZQDatabaseManager::getUsingDBHelper().searchSingle<ZQBookMark>(place)->position();
    };
    const auto before = storedPlace();
    const QStringList noRoom{"INSERT ON BookMarks", "UPDATE ON BOOKS"};
    // Each entry serves as both the name and the event of a trigger, for example BEFORE INSERT ON
    // BookMarks, which makes that write fail as a full disk would.
    for (const QString& write : noRoom)
        ZQDatabaseManager::getUsingDBHelper().execute(
            QString("CREATE TRIGGER '%1' BEFORE %1 BEGIN SELECT RAISE(FAIL, 'no room'); END").arg(write));
    expectError("no room");
    tap(rightSide);
    const auto place = content().curReadBookmark()->position();
    const double progress = reader->book->readProgress;
    reader->close();
    read();
    // The new reader knows the latest place while the database still has the old one, so the
    // unsaved position must have been held in memory across the closing.
    EXPECT_EQ(content().curReadBookmark()->position(), place);
    EXPECT_EQ(storedPlace(), before);
    for (const QString& write : noRoom)
        ZQDatabaseManager::getUsingDBHelper().execute("DROP TRIGGER '" + write + '\'');
    // With the triggers gone, passing time alone has to bring the held position and progress into
    // the database, with no further page turned.
    pass(30);
    EXPECT_EQ(storedPlace(), place);
    EXPECT_EQ(row()->readProgress, progress);
}

TEST_F(ReaderOpening, ANightWithTheBookOpenIsNoReadingTime) {
    shelve();
    const QDateTime start = QDateTime::currentDateTime();
    // Runs one course of events on a new clock and returns what it added to the row. The given
    // function must stop the clock, as the row is read directly after it.
    const auto secondsRead = [&](const auto& live) {
        const double before = row()->readInterval;
        ReadingClock clock(ZQReadBook::readBookWithEBook(*row()));
        clock.start(start);
        live(clock);
        return row()->readInterval - before;
    };
    const auto tickUntil = [&](ReadingClock& clock, int from, int to) {
        for (int second = from; second <= to; second += 30)
            clock.tick(start.addSecs(second));
        clock.stop(start.addSecs(to));
    };
    // Eight hours of ticks without a touch count only up to the clock's patience, give or take one
    // tick of 30 seconds.
    EXPECT_NEAR(secondsRead([&](ReadingClock& clock) { tickUntil(clock, 0, 8 * 3600); }),
                ReadingClock::patience, 30);
    EXPECT_NEAR(secondsRead([&](ReadingClock& clock) { // the machine sleeps
                    clock.tick(start.addSecs(40));
                    // After the jump the clock ticks for another minute, yet the total stays at
                    // 40: waking up alone doesn't resume the count.
                    tickUntil(clock, 8 * 3600, 8 * 3600 + 60);
                }),
                40, 1);
    EXPECT_NEAR(secondsRead([&](ReadingClock& clock) {
                    // Someone who listens needn't touch the screen, so the whole hour counts.
                    clock.isListening = [] { return true; };
                    tickUntil(clock, 0, 3600);
                }),
                3600, 1);
    EXPECT_NEAR(secondsRead([&](ReadingClock& clock) { // and is taken up again in the morning
                    for (int second = 0; second <= 8 * 3600; second += 30)
                        clock.tick(start.addSecs(second));
                    // The touch takes its time from the set clock, which therefore has to agree
                    // with the times given to tick(). The tap resumes the count and adds the last
                    // minute to the patience already used up.
                    setNow(start.addSecs(8 * 3600));
                    tap({100, 100});
                    tickUntil(clock, 8 * 3600, 8 * 3600 + 60);
                }),
                ReadingClock::patience + 60, 30);
}

TEST_F(ReaderOpening, TheNamesOfOnesOwnFilesStayOnThePhone) {
    signInAs(standin::People::lin);
    // An imported file's name serves as its id here, so any request that carries the id would give
    // the name away.
    shelved->bookId = "我的日记.txt";
    shelve("diary.txt", text());
    read();
    tap(rightSide);
    setNow(QDateTime::currentDateTime().addSecs(30));
    reader->close();
    // Makes sure there is time to upload for this file; without it the search below would pass for
    // lack of anything to send.
    EXPECT_GT(row()->readInterval, 0);
    shelved->bookId = "1900";
    // Stored as a second row, this time a book of the store, whose upload is awaited before the
    // requests are searched.
    shelved->_id = 0;
    shelved->imported = shelved->importType = 0;
    shelved->readInterval = 60; // takes the others' times along
    shelve();
    ZQShelfInterface::uploadReadDuration();
    ASSERT_TRUE(waitUntil([&] { return !seller.requests("batchUpdateBookCloudSyncReadingTime").isEmpty(); }));
    for (const ServerRequest& request : seller.requests()) {
        for (const QVariant& value : request.parameters)
            EXPECT_FALSE(value.toString().contains("我的日记")) << request.path.toStdString();
    }
}

TEST_F(ReaderOpening, TimeAwayFromTheBookIsNoReadingTime) {
    NotificationCenter& center = NotificationCenter::shared();
    read();
    center.post(UIApplicationDidEnterBackgroundNotification);
    const qint64 inBackground = later();
    center.post(UIApplicationWillEnterForegroundNotification);
    later();
    reader->settings->showMoreSettingView();
    settle();
    // The application comes back, but the reader is still covered by the settings. This must not
    // start the clock.
    center.post(UIApplicationWillEnterForegroundNotification);
    const qint64 underAnotherPage = later();
    reader->dismissViewController(false);
    settle();
    later();
    navigation()->popViewController(false); // as a link does, without closing

    // The three stretches run from opening to the background, from the return to the settings, and
    // from their dismissal to the pop. Neither moment taken while away may fall inside one of
    // them.
    ASSERT_EQ(durations().size(), 3);
    for (const auto& stretch : durations()) {
        for (const qint64 away : {inBackground, underAnotherPage})
            EXPECT_FALSE(stretch->startTime <= away && away <= stretch->endTime);
    }
    EXPECT_FALSE(ZQGlobal::isReadingWhenLastTerminate());
}

TEST_F(ReaderOpening, AsksWhetherASignedInUserFollowsTheBook) {
    UserInfo& user = UserInfo::sharedInstance();
    // The user has to be signed in before the book opens, since the question is asked during
    // opening. The answer arrives later and is therefore awaited.
    user.token = seller.tokenOf(standin::People::lin);
    user.isTourist = false;
    seller.setReply("getCustomerIsSubscriped", {{{"subscribStatus", "1"}}});
    read();
    EXPECT_TRUE(waitUntil([&] { return reader->book->isFollow; }));
}
