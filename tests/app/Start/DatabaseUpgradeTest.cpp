/*
 * Runs upgradeDatabase() on storage of different ages and checks what became of tables, rows,
 * files and the installed version. A test first brings about the old state, with plain SQL, old
 * files or a version set back, then upgrades and reads the result through the database helper.
 * Without a version the database counts as the oldest, so only tests of later steps set one. An
 * upgrade may be repeated or stopped halfway, and neither may lose or double anything.
 */
#include "app/Start/ZQDatabaseUpgrade.h"

#include "app/Common/ZQGlobal.h"
#include "app/Services/OpenBooks/Marks/ZQBookMark.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "app/ZQFramework/Store/ZQSandbox.h"
#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"
#include "tests/app/support/Logged.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QFileInfo>

using namespace ZQDatabaseManager;
using ZQDatabaseUpgrade::upgradeDatabase;

namespace {
// The shelf as early versions kept it.
void writeOldShelf(const QString& path, const QStringList& bookIds) {
    Database database(path);
    // c0 to c24 make 25 columns, as many as the question marks and values below. Their names say
    // nothing, so the upgrade has to go by position, and the values must keep their order.
    QStringList columns;
    for (int place = 0; place <= 24; ++place)
        columns << "c" + QString::number(place);
    database.execute("CREATE TABLE ShelfBooksTable (" + columns.join(", ") + ')');
    for (const QString& id : bookIds) {
        const bool isText = id.endsWith(".txt");
        // Counted from 0, place 9 becomes the type, 13 the progress in reading, 21 the category
        // and 22 the reading time. Place 23 tells an imported text from a book of the shop, and 24
        // holds the dates of the loan.
        database.execute(
            "INSERT INTO ShelfBooksTable VALUES (" + QStringList(25, "?").join(", ") + ')',
            {1,
             id,
             "path",
             "书 " + id,
             "/covers/a.png",
             "Lu Xun",
             "press",
             "2012",
             4,
             ZQEBook::Borrowed,
             1.5,
             4,
             2.5,
             0.25,
             1,
             1,
             3.5,
             0.5,
             4.5,
             "reader",
             "77",
             isText ? 3 : 0,
             "12.5",
             isText ? R"({"isImported": 1, "bookFileType": 1})" : "",
             R"({"borrowBookIsExpired": true, "borrowCreateDateKey": 100, "borrowDeadDateKey": 160.5})"});
    }
}

struct DatabaseUpgrade : testing::Test {
    // Sorted by _id, so a comparison checks the order of the rows too.
    static QStringList books() {
        QStringList ids;
        for (const auto& book : getUsingDBHelper().search<ZQEBook>({}, "_id"))
            ids << book->bookId;
        return ids;
    }
};
}

TEST_F(DatabaseUpgrade, MakesANewDatabase) {
    EXPECT_TRUE(upgradeDatabase());
    EXPECT_EQ(ZQGlobal::getInstalledDatabaseVersion(), "5.4.0");
    for (const char* table : {"BOOKS", "BOOKGROUP", "ShelfCategoryTable", "ZQClickTable", "UserInfo",
                              "Address", "ZQPersonalInfoModel"})
        EXPECT_TRUE(getUsingDBHelper().hasTable(table)) << table;
    EXPECT_EQ(getUsingDBHelper().value("SELECT count(*) FROM sqlite_master WHERE type = 'trigger'"), 2);
    EXPECT_TRUE(upgradeDatabase());

    // So does one that was lost later on.
    getUsingDBHelper().dropTable("BOOKS");
    // The version is already the newest here, so the upgrade cannot go by the version alone and
    // has to notice the missing table. In SQLite the triggers of a table go with it; there must be
    // two again, not more.
    EXPECT_TRUE(upgradeDatabase());
    EXPECT_EQ(getUsingDBHelper().value("SELECT count(*) FROM sqlite_master WHERE type = 'trigger'"), 2);
}

TEST_F(DatabaseUpgrade, GivesBookmarksTheirOwnEnd) {
    ASSERT_TRUE(upgradeDatabase());
    // Setting the version back makes the later steps run once more, now over rows written in
    // today's form.
    ZQGlobal::setInstalledDatabaseVersion("5.2.0");
    for (const auto type : {ZQBookMark::Bookmark, ZQBookMark::Underline}) {
        const auto mark = make<ZQBookMark>();
        mark->type = type;
        mark->elementStartIndex = type; // they lie on different pages
        saveRecord(*mark);
    }
    ASSERT_TRUE(upgradeDatabase());
    // Sorted by type, the bookmark comes first. Only it gets the special end; the underline keeps
    // its 0.
    const auto ends = getUsingDBHelper().search<ZQBookMark>({}, "type");
    EXPECT_EQ(ends[0]->elementEndIndex, ZQBookMark::bookmarkEnd);
    EXPECT_EQ(ends[1]->elementEndIndex, 0);
}

TEST_F(DatabaseUpgrade, LetsEverybodyMarkTheSamePlace) {
    // The old key has no user in it, so two users could not mark the same place. The upgrade has
    // to replace the key and keep the row.
    getUsingDBHelper().execute(
        "CREATE TABLE BookMarks (bookId text, chapterIndex integer, elementStartIndex integer, "
        "elementEndIndex integer, noteText text, type integer, "
        "PRIMARY KEY (bookId, chapterIndex, elementStartIndex, elementEndIndex))");
    getUsingDBHelper().execute("INSERT INTO BookMarks VALUES ('7', 1, 2, 3, 'old', 2)");
    ZQGlobal::setInstalledDatabaseVersion("5.3.0");
    ASSERT_TRUE(upgradeDatabase());
    // A second upgrade must leave the row as it is.
    ASSERT_TRUE(upgradeDatabase());
    const auto old = getUsingDBHelper().searchSingle<ZQBookMark>();
    ASSERT_TRUE(old);
    // Two checks in one: the note is kept and the user is empty.
    EXPECT_EQ(old->noteText + old->userId, "old");
    // The same place is saved for two more users. With the old row that makes three, so neither
    // may replace another.
    for (const char* user : {"lin", "zhou"}) {
        old->userId = user;
        EXPECT_TRUE(saveRecord(*old));
    }
    EXPECT_EQ(getUsingDBHelper().rowCount<ZQBookMark>(), 3);
}

TEST_F(DatabaseUpgrade, BringsTheOldShelfOver) {
    writeOldShelf(currentDatabasePath(), {"1900012345", "a.txt"});
    ASSERT_TRUE(upgradeDatabase()); // without a version it is as old as can be
    EXPECT_FALSE(getUsingDBHelper().hasTable("ShelfBooksTable"));
    ASSERT_EQ(books(), (QStringList{"1900012345", "a.txt"}));

    const auto book = getModelWithProductId<ZQEBook>("1900012345");
    EXPECT_EQ(book->name, "书 1900012345");
    // A book of the shop gets a new cover made from its id, while the imported text keeps the file
    // name of the old path.
    EXPECT_TRUE(book->cover.contains("1900012345_cover_c"));
    EXPECT_EQ(book->type, ZQEBook::Borrowed);
    EXPECT_EQ(book->readProgress, 0.25f);
    EXPECT_EQ(book->readInterval, 12.5);
    // The old category 0 arrives as -1; the 3 of a.txt stays.
    EXPECT_EQ(book->categoryId, -1);
    EXPECT_EQ(book->groupId, -1);
    EXPECT_EQ(book->borrowExpired, 1);
    // The end of the loan less its beginning: 160.5 - 100.
    EXPECT_EQ(book->borrowDuration, 60.5);
    EXPECT_EQ(book->importPath, "");
    const auto text = getModelWithProductId<ZQEBook>("a.txt");
    EXPECT_EQ(text->cover, "a.png");
    EXPECT_EQ(text->categoryId, 3);
    EXPECT_EQ(text->importType, ZQEBook::Txt);
    EXPECT_EQ(text->importPath, "a.txt");
}

TEST_F(DatabaseUpgrade, GoesOnWhereItWasStopped) {
    // The failed INSERT and the step that gives up both log an error, and the test has to announce
    // them.
    expectError("the disk is full");
    expectError("could not be taken over");
    writeOldShelf(currentDatabasePath(), {"1", "2", "3"});
    createAllBookShelfTables();
    const auto half = ZQEBook::buildEbook(); // an early version came as far as this
    half->bookId = "1";
    half->readProgress = 0.75;
    insertModelWithObject(*half);
    // Fails at the third book, when "2" may already have been written.
    getUsingDBHelper().execute("CREATE TRIGGER full BEFORE INSERT ON BOOKS WHEN new.bookId = '3' "
                               "BEGIN SELECT RAISE(ABORT, 'the disk is full'); END");
    EXPECT_FALSE(upgradeDatabase());
    // "1" was there before. Had the rows been written without a transaction, "2" would have stayed
    // as well.
    EXPECT_EQ(books(), QStringList("1")); // all or nothing
    EXPECT_EQ(getUsingDBHelper().value("SELECT count(*) FROM ShelfBooksTable"), 3);
    // With no version stored, the next start tries again.
    EXPECT_EQ(ZQGlobal::getInstalledDatabaseVersion(), QString());

    getUsingDBHelper().execute("DROP TRIGGER full");
    EXPECT_TRUE(upgradeDatabase());
    EXPECT_EQ(books(), (QStringList{"1", "2", "3"}));
    // The old shelf says 0.25. What the new table already has wins, or progress made since would
    // be lost.
    EXPECT_EQ(getModelWithProductId<ZQEBook>("1")->readProgress, 0.75f);
}

TEST_F(DatabaseUpgrade, MovesTheFilesOfTheFirstVersions) {
    const QString documents = Sandbox::documents() + '/';
    writeOldShelf(previousDatabasePath(), {"1"});
    // Three things lie among the documents: a folder named after a book on the shelf, one that
    // belongs to no book, and a style sheet. The first and the last move to their new folders; the
    // other has to stay untouched.
    Files::writeAtomically(documents + "1/META-INF/container.xml", "<container/>");
    Files::writeAtomically(documents + "holiday/photo.jpg", "picture");
    Files::writeAtomically(documents + "style.css", "p {}");
    EXPECT_TRUE(upgradeDatabase());
    EXPECT_EQ(books(), QStringList("1"));
    EXPECT_TRUE(QFileInfo::exists(ZQSandbox::zqCorporationBooksDirectory() + "/1/META-INF/container.xml"));
    EXPECT_TRUE(QFileInfo::exists(ZQSandbox::cssFilesDirectory() + "/style.css"));
    EXPECT_EQ(QDir(documents).entryList(QDir::AllEntries | QDir::NoDotAndDotDot), QStringList("holiday"));
}

TEST_F(DatabaseUpgrade, KeepsTheBooksOfTwoDatabases) {
    ASSERT_TRUE(upgradeDatabase());
    const auto book = ZQEBook::buildEbook();
    book->bookId = "1";
    insertModelWithObject(*book);
    // An old database turns up beside one that is already in use, and both know book "1". It may
    // appear only once afterwards, and "2" has to be added.
    writeOldShelf(previousDatabasePath(), {"1", "2"});
    EXPECT_TRUE(upgradeDatabase());
    EXPECT_EQ(books(), (QStringList{"1", "2"}));
    EXPECT_FALSE(QFileInfo::exists(previousDatabasePath()));
    // The old database is not deleted but kept beside the current one, with both its rows.
    Database old(currentDatabasePath() + ".old-1");
    EXPECT_EQ(old.value("SELECT count(*) FROM ShelfBooksTable"), 2);
}

TEST_F(DatabaseUpgrade, TakesTheMarksOfEarlyVersionsAlong) {
    getUsingDBHelper().execute("CREATE TABLE ZQBookMarkTable (productId, type, chapterIndex)");
    getUsingDBHelper().execute("INSERT INTO ZQBookMarkTable VALUES ('7', 'CurBookMark', 3)");
    EXPECT_TRUE(upgradeDatabase());
    // The chapter arrives one lower, 3 as 2, and productId is now bookId.
    EXPECT_EQ(getUsingDBHelper().value("SELECT chapterIndex FROM BookMarks WHERE bookId = '7'"), 2);
}
