/*
 * Checks how bookmarks, notes, underlines and reading positions are stored, listed, deleted,
 * exchanged with the cloud and merged between users. They share one table and are told apart by
 * type; the tests save marks, call the functions of ZQBookMarkDatabaseManager and look at the
 * lists and rows that result. Two tests convert rows of an older table, and the last two cover the
 * row of an open book and the formatting of SQL conditions. The row counts need an empty table at
 * the start of a test, and the current user is state shared through UserInfo.
 */
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"

#include "app/Common/UserInfo.h"
#include "app/Services/OpenBooks/ZQReadBook.h"
#include "app/ZQFramework/Category/NSString/Sql.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/Files.h"
#include "tests/engine/support/EpubBuilder.h"

#include <gtest/gtest.h>

#include <QDir>

using namespace ZQBookMarkDatabaseManager;
using ZQDatabaseManager::getUsingDBHelper;

namespace {
// The quotes and the comment sign would break a query that puts the id into its text without
// escaping it.
const QString book = "O'Neil' OR 1 --";

struct BookMarks : testing::Test {
    // The modify time falls as the start rises, 995 for 5 and 960 for 40, so an order by time
    // can't pass for an order by place. The mark is saved before it is returned; what a test
    // changes afterwards isn't in the table yet.
    static Ref<ZQBookMark> add(ZQBookMark::Type type, int chapter, int start, const QString& bookId = book) {
        const auto mark = make<ZQBookMark>();
        mark->bookId = bookId;
        mark->type = type;
        mark->chapterIndex = chapter;
        mark->elementStartIndex = start;
        mark->modifyTime = 1000 - start;
        EXPECT_TRUE(saveRecord(*mark));
        return mark;
    }

    static QList<qint64> starts(const Marks& marks) {
        QList<qint64> result;
        for (const auto& mark : marks)
            result << mark->elementStartIndex;
        return result;
    }

    // Columns missing from the row stay NULL. A QVariantMap gives its keys and values in the same
    // order, so each placeholder meets its own value.
    static void addOld(const QVariantMap& row) {
        getUsingDBHelper().execute(
            "CREATE TABLE IF NOT EXISTS ZQBookMarkTable (productId, type, noteType, chapterIndex, "
            "chapterPath, "
            "elementIndex, noteStartIndex, NoteEndIndex, NoteText, textForNote, time, BookMarkTwo)");
        getUsingDBHelper().execute("INSERT INTO ZQBookMarkTable (" + row.keys().join(',') + ") VALUES (" +
                                       QStringList(row.size(), "?").join(',') + ')',
                                   row.values());
    }
};
using Starts = QList<qint64>;
}

TEST_F(BookMarks, KeepOneReadingPositionForEachBook) {
    add(ZQBookMark::Bookmark, 1, 10);
    for (const auto& [id, start] : {std::pair{book, 10}, {"other", 5}, {book, 20}})
        EXPECT_TRUE(insertOrUpdateCurReadBookmark(*ZQBookMark::curReadBookmarkWithBookID(id, 1, start)));
    // One bookmark and a position for each of two books: the position at 20 has replaced the one
    // at 10.
    EXPECT_EQ(getUsingDBHelper().rowCount<ZQBookMark>(), 3);
    EXPECT_EQ(curReadBookmarkForBook(book)->elementStartIndex, 20);

    // The flag decides whether the reading position goes as well.
    deleteAllBookmarksOfBook(book, false);
    EXPECT_TRUE(bookmarksForBook(book, ByPlace).isEmpty());
    EXPECT_TRUE(curReadBookmarkForBook(book));
    deleteAllBookmarksOfBook(book, true);
    EXPECT_FALSE(curReadBookmarkForBook(book));
    EXPECT_TRUE(curReadBookmarkForBook("other"));
}

TEST_F(BookMarks, AreListedByKindPlaceAndTime) {
    add(ZQBookMark::Bookmark, 2, 5);
    add(ZQBookMark::Bookmark, 1, 30);
    add(ZQBookMark::Bookmark, 1, 10);
    add(ZQBookMark::Note, 1, 20);
    add(ZQBookMark::Underline, 0, 40);
    add(ZQBookMark::Note, 1, 11, "other");
    add(ZQBookMark::ReadingPosition, 1, 12);
    // Sorted by chapter, then by start: 10 and 30 of chapter 1 come before 5 of chapter 2. The
    // next order keeps the chapters rising but turns the marks within each round.
    EXPECT_EQ(starts(bookmarksForBook(book, ByPlace)), (Starts{10, 30, 5}));
    EXPECT_EQ(starts(bookmarksForBook(book, ByChapterLastFirst)), (Starts{30, 10, 5}));
    // Underlines are listed with the notes. The times are 960 and 980, so the underline at 40 is
    // the older.
    EXPECT_EQ(starts(notesForBook(book, OldestFirst)), (Starts{40, 20}));
    // The reading position at 12 and the other book's note at 11 must not appear.
    EXPECT_EQ(starts(allBookmarksAndNotesForBook(book, NewestFirst)), (Starts{5, 10, 20, 30, 40}));
    // Both ends belong to the range; the note at 20 and the reading position at 12 are passed
    // over.
    EXPECT_EQ(starts(bookmarksInRange(10, 30, 1, book)), (Starts{10, 30}));
    EXPECT_EQ(starts(bookmarksInRange(-1, 29, 1, book)), (Starts{10}));
    // ZQReadNote counts rows of the same table, so it sees all seven marks added above, whatever
    // their kind or book.
    EXPECT_EQ(getUsingDBHelper().rowCount<ZQReadNote>(), 7);
}

TEST_F(BookMarks, StayAsDeletedOnlyWhenTheCloudKnowsThem) {
    const auto local = add(ZQBookMark::Bookmark, 0, 1), synced = add(ZQBookMark::Bookmark, 0, 2);
    // Set on the object after saving, and the object is what deleteBookmark gets. With a cloud
    // time the row is kept as deleted, without one it is removed.
    synced->cloudModifyTime = 5;
    EXPECT_TRUE(deleteBookmark(*local));
    EXPECT_TRUE(deleteBookmark(*synced));
    EXPECT_TRUE(bookmarksForBook(book, ByPlace).isEmpty());
    EXPECT_TRUE(bookmarksInRange(0, 9, 0, book).isEmpty());
    const Marks kept = bookmarksForBook(book, ByPlace, true);
    ASSERT_EQ(starts(kept), Starts{2});
    // Deleting replaces the 998 given by add with the current time in seconds.
    EXPECT_GT(kept[0]->modifyTime, 1e9);
}

TEST_F(BookMarks, GoToTheCloudAndBack) {
    const QVariantMap common{{"productId", "7"}, {"chaptersIndex", 2},       {"drawLineColor", 3},
                             {"status", 1},      {"clientOperateTime", 9.5}, {"bookmodversion", "2.1"}};
    // The type follows from the keys: characterIndex makes a bookmark; without it, a filled
    // noteInfo makes a note and an empty one an underline. The fourth case stays a bookmark
    // although it has a characterEndIndex.
    const QList<std::pair<ZQBookMark::Type, QVariantMap>> cases{
        {ZQBookMark::Bookmark, {{"characterIndex", 4}, {"markInfo", ""}}},
        {ZQBookMark::Note,
         {{"characterStartIndex", 4}, {"characterEndIndex", 8}, {"callOutInfo", "a"}, {"noteInfo", "b"}}},
        {ZQBookMark::Underline,
         {{"characterStartIndex", 4}, {"characterEndIndex", 8}, {"callOutInfo", "a"}, {"noteInfo", ""}}},
        {ZQBookMark::Bookmark, {{"characterIndex", 4}, {"markInfo", ""}, {"characterEndIndex", -500002}}},
        {ZQBookMark::Bookmark,
         {{"characterIndex", 4}, {"markInfo", "a"}, {"status", 3}, {"modifyTime", 9.5}}}};
    for (const auto& [type, own] : cases) {
        QVariantMap dictionary = common;
        // Values of the case replace common ones under the same key, so the last case has status 3
        // instead of 1.
        dictionary.insert(own);
        const auto mark = ZQBookMark::bookMarkWithCloudDictionary(dictionary);
        EXPECT_EQ(mark->type, type);
        EXPECT_EQ(mark->cloudModifyTime, 9.5);
        // The way back must give the same dictionary, with no key lost or added.
        EXPECT_EQ(mark->toCloudDictionary(), dictionary);
    }
    EXPECT_FALSE(ZQBookMark::bookMarkWithCloudDictionary({}));

    // Values that don't fit fall back to defaults: colour 5 becomes 0, the text (null) an empty
    // note, and a missing version a fixed one.
    const QVariantMap odd =
        ZQBookMark::bookMarkWithCloudDictionary({{"drawLineColor", 5}, {"noteInfo", "(null)"}})
            ->toCloudDictionary();
    EXPECT_EQ(odd["drawLineColor"], 0);
    EXPECT_EQ(odd["noteInfo"], "");
    EXPECT_EQ(odd["bookmodversion"], "19991101.1");
}

TEST_F(BookMarks, OfAGuestReplaceNoWordsOfTheUsersOwn) {
    UserInfo::sharedInstance().userPubId = "me";
    struct Case {
        const char *guests, *own;
        bool guestsAreNewer;
        const char* kept;
    };
    // The newer text wins, except that an empty one doesn't replace words. In the first case the
    // guest's mark is newer but empty, so "mine" stays; in the second the guest's older words win
    // over none.
    const Case cases[]{{"", "mine", true, "mine"},
                       {"guest's", "", false, "guest's"},
                       {"guest's", "mine", true, "guest's"},
                       {"guest's", "mine", false, "mine"}};
    for (const auto& [guests, own, guestsAreNewer, kept] : cases) {
        for (const bool isOwn : {false, true}) {
            const auto mark = make<ZQBookMark>();
            mark->bookId = book;
            mark->noteText = isOwn ? own : guests;
            mark->type = mark->noteText.isEmpty() ? ZQBookMark::Underline : ZQBookMark::Note;
            mark->userId = isOwn ? "me" : "guest";
            // With guestsAreNewer the guest's mark gets 2000 and the own one 1000, otherwise the
            // reverse.
            mark->modifyTime = isOwn == guestsAreNewer ? 1000 : 2000;
            EXPECT_TRUE(saveRecord(*mark));
        }
        EXPECT_TRUE(takeOverMarksOf("guest"));
        const Marks marks = notesForBook(book, ByPlace);
        ASSERT_EQ(marks.size(), 1);
        EXPECT_EQ(marks.first()->noteText, kept);
    }
}

TEST_F(BookMarks, MadeWhileTheKeychainWasClosedAreTheUsersOwn) {
    UserInfo& user = UserInfo::sharedInstance();
    // Writes a position and a note while the given id is set, then goes back to "me", so the
    // checks below read as that user. The note is saved once by add and again with its text.
    const auto readAs = [&](const char* id, int place, const QString& note) {
        user.userPubId = id;
        EXPECT_TRUE(insertOrUpdateCurReadBookmark(*ZQBookMark::curReadBookmarkWithBookID(book, 1, place)));
        const auto mark = add(ZQBookMark::Note, 1, 5);
        mark->noteText = note;
        EXPECT_TRUE(mark->saveAsModified());
        user.userPubId = "me";
    };
    readAs("me", 10, "before");
    readAs("", 0, "later"); // who only looks into the book begins at its beginning
    EXPECT_EQ(curReadBookmarkForBook(book)->elementStartIndex, 10);
    readAs("", 20, "later");
    EXPECT_EQ(curReadBookmarkForBook(book)->elementStartIndex, 20);
    // The notes share chapter 1 and start 5. Claiming that place must leave one of them, with the
    // text written last.
    EXPECT_TRUE(notesForBook(book, ByPlace).first()->claimPlace());
    ASSERT_EQ(notesForBook(book, ByPlace).size(), 1);
    EXPECT_EQ(notesForBook(book, ByPlace).first()->noteText, "later");
}

TEST_F(BookMarks, OfTwoReadingPlacesAMergeKeepsTheFurther) {
    UserInfo::sharedInstance().userPubId = "me";
    for (const bool guestsIsFurther : {false, true}) {
        for (const bool isOwn : {false, true}) {
            // In both rounds the nearer place is the newer one and has the larger start, 20
            // against 10. Chapter 2 must still win, so the chapter goes before both time and
            // start.
            const auto place = isOwn == guestsIsFurther ? ZQBookMark::curReadBookmarkWithBookID(book, 1, 20)
                                                        : ZQBookMark::curReadBookmarkWithBookID(book, 2, 10);
            place->userId = isOwn ? "me" : "guest";
            place->modifyTime = isOwn == guestsIsFurther ? 2000 : 1000;
            EXPECT_TRUE(saveRecord(*place));
        }
        // A guest's place that lies behind the user's own is nothing to take over.
        EXPECT_EQ(hasMarksToTakeOver("guest"), guestsIsFurther);
        EXPECT_TRUE(takeOverMarksOf("guest"));
        EXPECT_EQ(curReadBookmarkForBook(book)->chapterIndex, 2);
        EXPECT_TRUE(deleteCurReadBookmarkOfBook(book));
    }
}

TEST_F(BookMarks, TellTheirAge) {
    const QDate day(2016, 3, 5);
    // Seen from 14:00, 13:50 is just now and 0:05 is today. 23:05 of the day before is less than
    // 15 hours old but already shows its date, so the calendar day counts and not the hours.
    const QList<std::pair<QDateTime, QString>> cases{
        {{day, {13, 50}}, "刚刚"}, {{day, {0, 5}}, "今天"}, {{day.addDays(-1), {23, 5}}, "2016-03-04 23:05"}};
    for (const auto& [time, label] : cases) {
        ZQBookMark mark;
        mark.addTime = double(time.toSecsSinceEpoch());
        EXPECT_EQ(mark.addTimeStr(QDateTime(day, {14, 0})), label);
    }
}

TEST_F(BookMarks, OfEarlyVersionsAreTakenOver) {
    addOld({{"productId", book}, {"type", "BookMark"}, {"elementIndex", 7}, {"time", "2013-01-02 03:04:05"}});
    // This time can't be read as a date and becomes 0.
    addOld({{"productId", book}, {"type", "CurBookMark"}, {"elementIndex", 7}, {"time", "once"}});
    // The text (null) counts as no text, which makes this an underline, and the stored chapter 3
    // comes out as 2.
    addOld({{"productId", book},
            {"type", "BookNote"},
            {"chapterIndex", 3},
            {"noteStartIndex", 1},
            {"NoteText", "(null)"},
            {"BookMarkTwo", 2}});
    // A row like this one isn't taken over.
    addOld({{"productId", book}, {"type", "BookNote"}, {"noteType", 1}});
    ASSERT_TRUE(excuteUpdateForOldDatabase(false));

    EXPECT_FALSE(getUsingDBHelper().hasTable("ZQBookMarkTable"));
    EXPECT_EQ(curReadBookmarkForBook(book)->addTime, 0);
    const Marks marks = allBookmarksAndNotesForBook(book, ByPlace);
    ASSERT_EQ(starts(marks), (Starts{7, 1}));
    EXPECT_EQ(marks[0]->addTime, QDateTime({2013, 1, 2}, {3, 4, 5}).toSecsSinceEpoch());
    EXPECT_EQ(marks[0]->statusForSync, ZQBookMark::New);
    EXPECT_EQ(marks[1]->type, ZQBookMark::Underline);
    EXPECT_EQ(marks[1]->chapterIndex, 2);
    EXPECT_EQ(marks[1]->statusForSync, ZQBookMark::Modified);
}

TEST_F(BookMarks, OfTheFirstVersionsFindTheirChapterByItsFile) {
    engine::test::EpubBuilder epub;
    epub.page("a.xhtml", "<p>a</p>").page("b.xhtml", "<p>b</p>");
    for (const auto& [name, content] : epub.files()) {
        const QString path = ZQSandbox::zqCorporationBooksDirectory() + "/7/" + QString::fromStdString(name);
        QDir().mkpath(QFileInfo(path).path());
        ASSERT_TRUE(Files::writeAtomically(path, QByteArray::fromStdString(content)));
    }
    // One of the three rows survives: "gone" has no folder, and "7/../7" isn't accepted although
    // it would lead to the folder of 7. The chapter is found by the name b.xhtml, since the stored
    // folder isn't where the book lies now.
    for (const char* id : {"7", "gone", "7/../7"})
        addOld({{"productId", id}, {"chapterIndex", 9}, {"chapterPath", "/old/place/b.xhtml"}});
    ASSERT_TRUE(excuteUpdateForOldDatabase(true));
    ASSERT_EQ(getUsingDBHelper().rowCount<ZQBookMark>(), 1);
    // b.xhtml is the second page, index 1 counted from 0, and replaces the stored 9. Without a
    // type the row has become a reading position.
    EXPECT_EQ(curReadBookmarkForBook("7")->chapterIndex, 1);
}

TEST(ReadBook, SharesTheShelfsRowAndKeepsWholeSeconds) {
    const auto onShelf = ZQEBook::buildEbook();
    onShelf->bookId = "7";
    ASSERT_TRUE(saveRecord(*onShelf));

    const auto open = ZQReadBook::readBookWithEBook(*onShelf);
    open->readProgress = 0.5;
    open->setReadProgressOpTime(12.75);
    EXPECT_TRUE(updateRecord(*open));

    // Updating the open book has changed the shelf's own row, so this search finds the new
    // progress in it.
    const auto stored = getUsingDBHelper().searchSingle<ZQEBook>();
    EXPECT_EQ(stored->readProgress, 0.5);
    EXPECT_EQ(open->readProgressOpTime(), 12.75);
    // The fraction lives in the object; read back from the table, 12.75 is 12.
    EXPECT_EQ(ZQReadBook::readBookWithEBook(*stored)->readProgressOpTime(), 12);
}

TEST(SqlCondition, WritesItsValues) {
    // Quotes within a value are doubled, while those around it come from the format. As %u, -1
    // wraps to 2^32 - 1. In the last case %s and %5d lose just their percent sign and take no
    // value, so the 3 goes to %i, and the lone % at the end disappears.
    const QList<std::tuple<QString, QVariantList, QString>> cases{
        {"bookId = '%@' AND type = %zd", {"O'Neil", 2}, "bookId = 'O''Neil' AND type = 2"},
        {"'%@'", {QString()}, "''"},
        {"%ld %lld %d %u", {-1, -1, -1, -1}, "-1 -1 -1 4294967295"},
        {"%X %lf", {255, 0.5}, "ff 0.500000"},
        {"100%% %s %5d %i%", {3}, "100% s 5d 3"}};
    for (const auto& [format, values, expected] : cases)
        EXPECT_EQ(sqlStringWithFormat(format, values), expected);
}
