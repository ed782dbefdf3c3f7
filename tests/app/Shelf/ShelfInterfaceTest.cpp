/*
 * Checks the shelf's functions against a real database and a seller's server that records
 * requests, without any page. Tests put rows on the shelf, call one function and read the row
 * afresh with eBookFromShelf, since the objects they hold may be out of date by then. A first
 * group covers order, categories and the passage between trial, loan and purchase; a second covers
 * removal and what survives it. The last ones follow reading time on its way to the server, where
 * the answer comes later than the call and has to be waited for.
 */
#include "app/Common/UserInfo.h"
#include "app/Reader/Shell/ReadingClock.h"
#include "app/Services/Library/Download/ZQDownloadManager.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "app/ZQFramework/Store/Records/ZQReadDurationModel.h"
#include "platform/core/Activity.h"
#include "platform/core/NotificationCenter.h"
#include "standin/StandIn.h"
#include "tests/app/Shelf/Shelf.h"
#include "tests/app/support/AppTest.h"

#include <QCoreApplication>
#include <QJsonDocument>

using namespace ZQShelfInterface;

namespace {
// Signs in as user "7" before each test, which is the owner that added books get and that the
// check for giving away compares with.
struct ShelfInterface : Shelf {
    static constexpr char upload[] = "batchUpdateBookCloudSyncReadingTime";

    ShelfInterface() {
        const auto user = make<UserInfo>();
        user->token = "token";
        user->userName = "ann";
        user->userPubId = "7";
        UserInfo::sharedInstance().initData(*user);
        seller.setReply(upload, {}); // which knows no such user
    }

    static Database& database() { return ZQDatabaseManager::getUsingDBHelper(); }
    // A period covers the 5 units before the given time, so two whose times differ by 5 touch each
    // other.
    static void addPeriod(qint64 time) {
        const auto period = make<ZQReadDurationModel>();
        period->productId = "1";
        period->startTime = time - 5;
        period->endTime = period->timestamp = time;
        database().insert(*period);
    }
    // Reads the row first and writes it back whole, so the other fields keep what the database
    // has.
    static void setReadInterval(const QString& id, double seconds) {
        const auto book = eBookFromShelf(id);
        book->readInterval = seconds;
        updateLocalEBook(*book);
    }
};
}

// A time of 0 counts as not read, so "never" is left out even with room for 9. The list takes "c"
// in spite of its state 3, but lastReadBook passes over it, though 11.0 is the latest time, and
// gives "b".
TEST_F(ShelfInterface, KnowsWhatWasReadLast) {
    for (const auto& [id, time, state] :
         {std::tuple{"never", 0.0, 4}, {"a", 9.5, 4}, {"b", 10.5, 4}, {"c", 11.0, 3}}) {
        const auto book = storeBook(id);
        book->lastReadTime = time;
        book->downloadState = state;
        shelve(book);
    }
    EXPECT_EQ(ids(lastReadBooks(true, 9)), (QStringList{"c", "b", "a"}));
    EXPECT_EQ(ids(lastReadBooks(true, 2)), (QStringList{"c", "b"}));
    EXPECT_EQ(lastReadBook()->bookId, "b");
}

// The name ends at the first comma, be it the ASCII or the full-width one, so both spellings lead
// to the id of the first category alone. An empty text gives -1, not an id.
TEST_F(ShelfInterface, FilesABookUnderItsFirstCategory) {
    const qint64 novels = categoryIdForCategory("小说");
    EXPECT_GT(novels, 0);
    EXPECT_EQ(categoryIdForCategory("小说,历史"), novels);
    EXPECT_EQ(categoryIdForCategory("小说，历史"), novels);
    EXPECT_NE(categoryIdForCategory("历史,小说"), novels);
    EXPECT_EQ(categoryIdForCategory(""), -1);
}

// The books come in marked as downloaded. Media type "1" keeps state 4, "2" is set back to 3, and
// "4" keeps 4 but gets cartoon state 2.
TEST_F(ShelfInterface, OnlyBooksReadByChapterNeedNoDownload) {
    for (const auto& [media, state, comic] : {std::tuple{"1", 4, 0}, {"2", 3, 0}, {"4", 4, 2}}) {
        const auto book = storeBook(media);
        book->mediaType = media;
        addBookToBookShelf(*book);
        const auto row = eBookFromShelf(media);
        EXPECT_EQ(row->downloadState, state);
        EXPECT_EQ(row->ycCartoonState, comic);
        // storeBook sets no owner, so "ann" and "7" can only come from the signed-in user.
        EXPECT_EQ(row->user + row->userId, "ann7");
    }
}

TEST_F(ShelfInterface, TheWholeBookTakesItsTrialsPlaceInItsGroup) {
    ZQDatabaseManager::createAllBookShelfTables();
    ZQDatabaseManager::createAllBookShelfTriggers();
    for (const bool byDownload : {false, true}) {
        const QString id = byDownload ? "1" : "2";
        const auto group = make<ZQEBookGroup>();
        // Inserted before its _id is read, as the trial needs the id of a stored group.
        database().insert(*group);
        const auto trial = storeBook(id, ZQEBook::Trial), whole = storeBook(id);
        trial->groupId = group->_id;
        trial->readProgress = whole->readProgress = 0.5;
        trial->downloadState = ZQEBook::Paused; // else it stays until the download's end
        shelve(trial);
        const QString file = written(inStoreFolder(id + ".epub"));

        // The cast drops the download's result, because both branches of the conditional have to
        // be void.
        byDownload ? void(downloadBookWithEbook(whole)) : addBookToBookShelf(*whole);

        const auto row = eBookFromShelf(id);
        EXPECT_EQ(ids().count(id), 1);
        // The whole book was handed in with a progress of 0.5, yet the row must start at 0.
        EXPECT_EQ(std::tuple(row->type, row->isNew, row->readProgress), std::tuple(ZQEBook::Bought, 0, 0));
        // Looks the group up instead of comparing ids: replacing the trial must not take its group
        // away with it, even while the group has no other book.
        EXPECT_TRUE(ZQDatabaseManager::getModelWithModelId<ZQEBookGroup>(row->groupId));
        EXPECT_FALSE(QFileInfo::exists(file));
    }
}

TEST_F(ShelfInterface, TheWholeBookIsUnreadThoughItsTrialWasReadToTheEnd) {
    for (const bool isGift : {false, true}) {
        const auto trial = storeBook(isGift ? "1" : "2", ZQEBook::Trial);
        trial->readProgress = 1;
        trial->readFinishedTime = 1700000000;
        trial->setReadingFinished(true);
        shelve(trial);
        // The second road hands over the trial's own row, with progress 1 and a finishing time in
        // it, so these must be cleared and not just left unset.
        isGift ? addBookToBookShelf(*storeBook("1")) : downloadAsBought(eBookFromShelf("2"));

        const auto row = eBookFromShelf(trial->bookId);
        EXPECT_EQ(std::tuple(row->type, row->readProgress, row->readFinishedTime),
                  std::tuple(ZQEBook::Bought, 0, 0));
        EXPECT_FALSE(row->readingFinished());
    }
}

// In both rounds the book arrives with its finished mark set. The mark stays only where a reading
// place is stored for the book; otherwise it is dropped on the way to the shelf.
TEST_F(ShelfInterface, ABookThatComesBackIsFinishedOnlyForWhoeverHasAPlaceInIt) {
    for (const bool hasPlace : {false, true}) {
        const auto book = storeBook(hasPlace ? "1" : "2");
        book->setReadingFinished(true);
        const auto place = ZQBookMark::curReadBookmarkWithBookID(book->bookId, 1, 9);
        if (hasPlace) ZQBookMarkDatabaseManager::insertOrUpdateCurReadBookmark(*place);
        hasPlace ? addBookToBookShelf(*book) : void(downloadBookWithEbook(book));
        EXPECT_EQ(eBookFromShelf(book->bookId)->readingFinished(), hasPlace);
    }
}

// The purchase changes the loan's row in place: the borrowing fields go back to 0, while the state
// stays Downloaded, so nothing has to be fetched again.
TEST_F(ShelfInterface, ALoanThatIsBoughtKeepsItsRow) {
    const auto loan = storeBook("1", ZQEBook::Borrowed);
    loan->borrowDuration = 60;
    loan->borrowExpired = 1;
    shelve(loan);
    addBookToBookShelf(*storeBook("1"));
    const auto row = eBookFromShelf("1");
    EXPECT_EQ(ids().size(), 1);
    EXPECT_EQ(std::tuple(row->type, row->borrowDuration, row->borrowExpired, row->downloadState),
              std::tuple(ZQEBook::Bought, 0, 0, ZQEBook::Downloaded));
}

// What counts is the end of the loan, not its length. It first ends at 100 + 100 = 200. A new one
// of 50 from 150 ends at 200 too, so nothing changes, not even the expired flag. One of 60 ends at
// 210 and is taken, but that is long past, hence expired; 1e10 lies far ahead and clears the flag.
// The cases build on each other, so their order matters.
TEST_F(ShelfInterface, ALoanOnlyGetsLonger) {
    const auto loan = storeBook("1", ZQEBook::Borrowed);
    loan->borrowCreateTime = loan->borrowDuration = 100;
    shelve(loan);
    for (const auto& [duration, kept, expired] :
         {std::tuple{50.0, 100.0, 0}, {60.0, 60.0, 1}, {1e10, 1e10, 0}}) {
        updateBorrowBook("1", 150, duration);
        EXPECT_EQ(eBookFromShelf("1")->borrowDuration, kept);
        EXPECT_EQ(eBookFromShelf("1")->borrowExpired, expired);
    }
}

// The untouched book passes. Each obstacle is then set alone on a new copy, so that one is enough
// to forbid the gift and a failure names the key at fault.
TEST_F(ShelfInterface, OnlyOnesOwnPurchaseCanBeGivenAway) {
    const auto own = [] {
        const auto book = storeBook("1");
        book->userId = "7";
        return book;
    };
    EXPECT_TRUE(isBookCanSendToOthers(*own()));
    const QVariantMap obstacles{
        {"monthlyPaymentType", 1}, {"imported", 1},     {"importType", -1}, {"type", 2},
        {"isReceived", true},      {"downloadTime", 0}, {"userId", "8"}};
    for (const auto& [key, value] : obstacles.asKeyValueRange()) {
        const auto book = own();
        book->setValueForKey(value, key);
        EXPECT_FALSE(isBookCanSendToOthers(*book)) << key.toStdString();
    }
}

TEST_F(ShelfInterface, RemovingABookKeepsThePlaceUnlessItWasATrial) {
    QStringList announced;
    const QObject listener;
    NotificationCenter::shared().addObserver(
        &listener, "kDeleteEbookToshelfNotification",
        [&](const Notification& removal) { announced << qobject_cast<ZQEBook*>(removal.object)->bookId; });
    // The list is built before the loop starts, so all three books are on the shelf when the first
    // is removed.
    for (const auto& book :
         {shelve(storeBook("trial", ZQEBook::Trial)), shelve(storeBook("own")), imported("a.txt")}) {
        const auto place = make<ZQBookMark>();
        place->bookId = book->bookId;
        ASSERT_TRUE(ZQBookMarkDatabaseManager::insertOrUpdateCurReadBookmark(*place));
        deleteEBookFileAndDatabaseRecordWithProductId(book->bookId);
        EXPECT_EQ(bool(ZQBookMarkDatabaseManager::curReadBookmarkForBook(book->bookId)),
                  book->bookId != "trial");
    }
    deleteEBookFileAndDatabaseRecordWithProductId("unknown");
    EXPECT_EQ(ids(), QStringList());
    // Neither the imported file nor the unknown id is announced; observers hear of the two store
    // books only.
    EXPECT_EQ(announced, (QStringList{"trial", "own"}));
}

// The first two periods touch and are sent as one, from 1699999999995 to 1700000000005; the third
// stands alone. The first call sends nothing, as no book has reading time yet. The second sends
// 1.5 as 1500. What is added before the answer must outlast it: the row keeps 4 - 1.5 = 2.5 and
// the late period stays in the table.
TEST_F(ShelfInterface, ReadingThatGoesOnDuringAnUploadIsKept) {
    shelve(storeBook("1"));
    for (const qint64 time : {1700000000000, 1700000000005, 1700000000200}) // two parts of a sitting, and one
        addPeriod(time);
    uploadReadDuration(); // periods don't go alone
    setReadInterval("1", 1.5);
    uploadReadDuration();
    setReadInterval("1", 4);
    addPeriod(1700000000900);

    ASSERT_TRUE(waitUntil([] { return database().rowCount<ZQReadDurationModel>() == 1; }));
    EXPECT_EQ(eBookFromShelf("1")->readInterval, 2.5);
    ASSERT_EQ(seller.requests(upload).size(), 1);
    const auto sent = [&](const char* name) {
        return QJsonDocument::fromJson(seller.requests(upload)[0].parameter(name).toUtf8())
            .toJson(QJsonDocument::Compact);
    };
    EXPECT_EQ(sent("readingTimes"), R"([{"productId":"1","readingTime":1500}])");
    EXPECT_EQ(sent("timeIntervals"),
              R"([{"endTime":1700000000005,"productId":"1","startTime":1699999999995},)"
              R"({"endTime":1700000000200,"productId":"1","startTime":1700000000195}])");
}

// The open book still carries the interval of 100 and the type from before the upload and the
// purchase. Saving it must add just the 7 seconds read since, giving 7 and not 107, and must leave
// the type Bought, while its progress of 0.5 does get through.
TEST_F(ShelfInterface, AnOpenBookUndoesNeitherAnUploadNorAPurchase) {
    shelve(storeBook("1", ZQEBook::Borrowed));
    setReadInterval("1", 100);
    const auto open = ZQReadBook::readBookWithEBook(*eBookFromShelf("1"));
    uploadReadDuration();
    ASSERT_TRUE(waitUntil([] { return eBookFromShelf("1")->readInterval == 0; }));
    addBookToBookShelf(*storeBook("1"));

    ReadingClock clock(open);
    const QDateTime start = QDateTime::fromSecsSinceEpoch(1700000000);
    clock.start(start);
    clock.stop(start.addSecs(7));
    open->readProgress = 0.5;
    open->saveToShelf();
    const auto row = eBookFromShelf("1");
    EXPECT_EQ(std::tuple(row->readInterval, row->type, row->readProgress),
              std::tuple(7, ZQEBook::Bought, 0.5));
}

// Both texts are nine characters long and share one name, so only the content tells them apart.
// With the same content the place and the finished mark come back; with another the old place must
// be gone as well.
TEST_F(ShelfInterface, OnlyTheSameFileTakesUpTheReadingOfARemovedOne) {
    for (const auto& [content, isSame] : {std::pair{"one story", true}, {"two story", false}}) {
        const auto first = imported("a.txt", "one story");
        const auto place = make<ZQBookMark>();
        place->bookId = first->bookId;
        ASSERT_TRUE(ZQBookMarkDatabaseManager::insertOrUpdateCurReadBookmark(*place));
        first->setReadingFinished(true);
        deleteEBookFileAndDatabaseRecordWithProductId("a.txt");

        EXPECT_EQ(imported("a.txt", content)->readingFinished(), isSame);
        EXPECT_EQ(bool(ZQBookMarkDatabaseManager::curReadBookmarkForBook("a.txt")), isSame);
        // Clears the shelf so that the next round starts with an import of its own.
        deleteEBookFileAndDatabaseRecordWithProductId("a.txt");
    }
}

// The server has the report, but the application can't know it. So the second attempt must repeat
// the first, with the same request id and the old 3, even though the row says 8 by then. Once that
// is answered, 8 - 3 = 5 remains to be sent.
TEST_F(ShelfInterface, AReportWhoseAnswerIsLostGoesAgainAsItWas) {
    shelve(storeBook("1"));
    setReadInterval("1", 3);
    seller.server.breakAfter = 3;
    uploadReadDuration();
    // Both conditions are needed: a request may have come in before its answer is dealt with, and
    // there is no activity before the upload begins either.
    ASSERT_TRUE(waitUntil([&] { return !seller.requests(upload).isEmpty() && !Activity::isUnderWay(); }));
    seller.server.breakAfter = -1;
    setReadInterval("1", 8);
    uploadReadDuration();
    ASSERT_TRUE(waitUntil([] { return eBookFromShelf("1")->readInterval == 5; }));
    const auto sent = seller.requests(upload);
    EXPECT_NE(sent[0].parameter("requestId"), "");
    for (const char* part : {"requestId", "readingTimes"})
        EXPECT_EQ(sent[0].parameter(part), sent[1].parameter(part));
}

TEST_F(ShelfInterface, ARefusedUploadLeavesAllForTheNextStart) {
    seller.setReply(upload, {{}, 500, "no"});
    shelve(storeBook("1"));
    setReadInterval("1", 3);
    addPeriod(9);
    uploadReadDuration();
    ASSERT_TRUE(waitUntil([&] { return !seller.requests(upload).isEmpty() && !Activity::isUnderWay(); }));
    // Gives queued work a chance to run, since a change that came late would otherwise escape the
    // checks below.
    QCoreApplication::processEvents();
    EXPECT_EQ(eBookFromShelf("1")->readInterval, 3);
    EXPECT_EQ(database().rowCount<ZQReadDurationModel>(), 1);
}
