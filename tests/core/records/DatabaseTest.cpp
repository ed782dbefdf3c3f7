/*
 * Exercises a record store that keeps objects as rows of an SQLite file. The small record classes
 * at the top differ in how they are keyed and which fields get a column, and the tests send them
 * through insert, save, update, remove and search. The fixture gives a test its own folder and an
 * open Database; tests about reopening make further Database objects on the same or another path.
 * The later tests damage or withhold the file itself, which needs a fixed order: fill it, close it
 * by leaving a scope, alter the bytes, then open it again and count what is left.
 */
#include "platform/core/records/Database.h"
#include "platform/core/Files.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/StorageTroubles.h"
#include "tests/core/LogCapture.h"
#include "tests/core/Wait.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QTemporaryDir>

#include <csignal>
#include <thread>

#include <sys/resource.h>

// Has no key, so a stored author is known only by its row. It also serves as a nested value inside
// StoredBook, where it goes into a text column instead of a table of its own.
class StoredAuthor : public Object {
    Q_OBJECT
    FIELD(QString, name)
};
RECORD(StoredAuthor)

class StoredThing : public Object {
    Q_OBJECT
    FIELD(QString, inherited)
};

// Mixes fields that get a column with ones that must not: `inherited` comes from the base class,
// `scratch` is left out by name and `fixed` can't be written. The column list in
// ComeBackAsTheyWere holds the other eight.
class StoredBook : public StoredThing {
    Q_OBJECT
    FIELD(qint64, _id)
    FIELD(QString, bookId)
    FIELD(bool, isNew)
    FIELD(double, readTime)
    FIELD(QStringList, tags)
    FIELD(QVariantMap, more)
    FIELD(QString, scratch)
    FIELD(Ref<StoredAuthor>, author)
    FIELD(QList<Ref<StoredAuthor>>, others)
    Q_PROPERTY(int fixed READ fixed)
public:
    int fixed() const { return 1; }
};
// The integer key is filled in by the store: after the first insert into an empty table the
// object's `_id` is 1.
RECORD(StoredBook, .table = "BOOKS", .key = {"_id"}, .leftOut = {"scratch"})

class StoredMark : public Object {
    Q_OBJECT
    FIELD(QString, bookId)
    FIELD(int, chapter)
    FIELD(QString, text)
};
// Two fields form the key together, so marks of one book differ by chapter, and saving an equal
// pair replaces the text.
RECORD(StoredMark, .key = {"bookId", "chapter"}, .realNumbers = true)

class ShownMark : public StoredMark {
    Q_OBJECT
    FIELD(QString, rects)
};
// Reads the rows that were written as StoredMark, so a mark saved through one class is found
// through the other.
RECORD(ShownMark, .like = &StoredMark::staticMetaObject)

namespace {
Ref<StoredAuthor> author(const QString& name) {
    const auto author = make<StoredAuthor>();
    author->name = name;
    return author;
}

Ref<StoredBook> book(const QString& id) {
    const auto book = make<StoredBook>();
    book->bookId = id;
    return book;
}

Ref<StoredMark> mark(const QString& bookId, int chapter, const QString& text) {
    const auto mark = make<StoredMark>();
    mark->bookId = bookId;
    mark->chapter = chapter;
    mark->text = text;
    return mark;
}

// Member order matters: the path needs the folder and the Database needs the path. Destruction
// runs backwards, so the Database closes before its folder is deleted. The "database" subfolder
// doesn't exist beforehand; the store has to make it.
struct Records : testing::Test {
    QTemporaryDir folder;
    QString file = folder.filePath("database/reader.db");
    Database database{file};
    QStringList columns(const QString& table) {
        QStringList names;
        for (const auto& row : database.rows("SELECT name, type FROM pragma_table_info(?)", {table}))
            names << row["name"].toString() + ' ' + row["type"].toString().toLower();
        return names;
    }
};
}

TEST_F(Records, ComeBackAsTheyWere) {
    // The quote and the SQL in the id would break or alter a statement put together as text, so
    // finding the book again shows that values are passed separately.
    const auto stored = book("it's; DROP TABLE BOOKS --");
    stored->isNew = true;
    // The column is text, and the value is later compared exactly, so the written number must keep
    // enough digits to give the same double back.
    stored->readTime = 1457161440.123456;
    stored->tags = {"a", "书"};
    stored->more = {{"n", 1.5}};
    stored->scratch = "gone";
    stored->inherited = "gone";
    stored->author = author("Lu");
    stored->others = {author("Ba"), author("Mao")};
    ASSERT_TRUE(database.insert(*stored));
    EXPECT_EQ(stored->_id, 1);
    EXPECT_EQ(columns("BOOKS"), (QStringList{"_id integer", "bookId text", "isNew integer", "readTime text",
                                             "tags text", "more text", "author text", "others text"}));

    // A second Database has to read from the file, not from what the first one holds in memory. It
    // is gone after this statement, so the found object must stand without it.
    const auto found = Database(file).searchSingle<StoredBook>(Where("bookId = ?", stored->bookId));
    ASSERT_TRUE(found);
    EXPECT_EQ(found->_id, 1);
    EXPECT_TRUE(found->isNew);
    EXPECT_EQ(found->readTime, stored->readTime);
    EXPECT_EQ(found->tags, stored->tags);
    EXPECT_EQ(found->more, stored->more);
    EXPECT_TRUE(found->scratch.isNull());
    EXPECT_TRUE(found->inherited.isNull());
    ASSERT_TRUE(found->author);
    EXPECT_EQ(found->author->name, "Lu");
    ASSERT_EQ(found->others.size(), 2);
    EXPECT_EQ(found->others[1]->name, "Mao");
}

TEST_F(Records, AreWrittenByTheirKey) {
    // The three ways of writing differ by what they find: update fails without a row, insert fails
    // with one, and save does either.
    EXPECT_FALSE(database.update(*mark("1", 2, "none")));
    EXPECT_TRUE(database.insert(*mark("1", 2, "first")));
    EXPECT_FALSE(database.insert(*mark("1", 2, "second")));
    EXPECT_EQ(database.searchSingle<StoredMark>()->text, "first");
    EXPECT_TRUE(database.save(*mark("1", 2, "third")));
    // SQL treats NULLs in a unique key as different from each other, so a missing bookId could
    // pile up rows. The count of 2 (the mark of book "1" and one without a book) shows that the
    // second save met the first.
    EXPECT_TRUE(database.save(*mark(QString(), 2, "no book")));
    EXPECT_TRUE(database.save(*mark(QString(), 2, "no book")));
    EXPECT_EQ(database.rowCount<StoredMark>(), 2);
    EXPECT_TRUE(database.update(*mark("1", 2, "fourth")));
    EXPECT_EQ(database.searchSingle<ShownMark>(Where("bookId = ?", "1"))->text, "fourth");
    // The text differs from the stored "fourth"; only the key decides what is removed. The second
    // call finds nothing and says so.
    EXPECT_TRUE(database.remove(*mark("1", 2, "")));
    EXPECT_FALSE(database.remove(*mark("1", 2, "")));
    EXPECT_EQ(database.rowCount<StoredMark>(), 1);
}

TEST_F(Records, WithoutAKeyGoByTheirRow) {
    const auto lu = author("Lu");
    ASSERT_TRUE(database.insert(*lu));
    // From here the object stands for the newer row, so the save below changes row 2 and leaves
    // "Lu" in row 1.
    ASSERT_TRUE(database.insert(*lu)); // again: another row
    lu->name = "Lu Xun";
    ASSERT_TRUE(database.save(*lu));
    const auto all = database.search<StoredAuthor>({}, "rowid");
    ASSERT_EQ(all.size(), 2);
    EXPECT_EQ(all[0]->name, "Lu");
    EXPECT_EQ(all[1]->name, "Lu Xun");
    // Objects that come from a search know their row too, which is all that remove can go by here.
    EXPECT_TRUE(database.remove(*all[0]));
    EXPECT_EQ(database.search<StoredAuthor>().size(), 1);
}

TEST_F(Records, AreFoundInOrderAndInPortions) {
    for (const char* id : {"b", "d", "a", "c"})
        database.insert(*book(id));
    QStringList ids;
    // Without "a" the descending order is d, c, b. Skipping 1 and taking up to 5 leaves c and b.
    for (const auto& found : database.search<StoredBook>(Where("bookId <> ?", "a"), "bookId DESC", 1, 5))
        ids << found->bookId;
    EXPECT_EQ(ids, (QStringList{"c", "b"}));
    // Marks a and b, which are then removed. Of the remaining d and c, d was inserted earlier and
    // has the smaller `_id`, so it comes first below.
    EXPECT_TRUE(database.updateWhere<StoredBook>({{"isNew", true}}, Where("bookId IN (?, ?)", "a", "b")));
    EXPECT_EQ(database.rowCount<StoredBook>(Where("isNew = 1")), 2);
    EXPECT_TRUE(database.removeWhere<StoredBook>(Where("isNew = ?", true)));
    EXPECT_EQ(database.searchWithQuery<StoredBook>("SELECT BOOKID FROM BOOKS ORDER BY _id").value(0)->bookId,
              "d");
}

TEST_F(Records, TablesOfOlderVersionsGetTheMissingColumns) {
    // The names differ from the record's only in case, which SQLite ignores, so they must not be
    // added a second time. The column `old` belongs to no field.
    database.execute("CREATE TABLE BOOKS (_ID integer primary key autoincrement, BookID text, old text)");
    database.execute("INSERT INTO BOOKS VALUES (7, 'x', 'kept')");
    const auto found = database.searchSingle<StoredBook>();
    ASSERT_TRUE(found);
    EXPECT_EQ(found->_id, 7);
    EXPECT_EQ(found->bookId, "x");
    EXPECT_FALSE(found->isNew);
    found->isNew = true;
    EXPECT_TRUE(database.save(*found));
    // Joins both columns: "kept" shows that saving left the unknown column alone, and 1 that the
    // added column took the new value.
    EXPECT_EQ(database.value("SELECT old || isNew FROM BOOKS"), "kept1");
    EXPECT_TRUE(database.dropTable("BOOKS"));
    EXPECT_FALSE(database.hasTable<StoredBook>());
    EXPECT_TRUE(database.insert(*book("y"))); // the table is made again
}

TEST_F(Records, ChangeTogetherOrNotAtAll) {
    database.insert(*book("before"));
    EXPECT_FALSE(database.transaction([&] {
        database.insert(*book("undone"));
        // The inner transaction succeeds, but `&& false` makes the outer one fail, and that must
        // undo the inner insert as well. Only "before" and "after" remain, hence 2.
        return database.transaction([&] { return database.insert(*book("inner")); }) && false;
    }));
    EXPECT_TRUE(database.transaction([&] { return database.insert(*book("after")); }));
    EXPECT_EQ(database.rowCount<StoredBook>(), 2);
}

TEST_F(Records, TakeTurnsWithManyThreads) {
    std::vector<std::thread> threads;
    std::mutex mutex;
    QSet<qint64> keys;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([&] {
            for (int round = 0; round < 25; ++round) {
                const auto mine = book("x");
                database.insert(*mine);
                // Guards only the set. The insert above runs unguarded on the shared Database, so
                // the store itself must keep a thread from getting another's new key. 4 threads
                // with 25 rounds give 100 different keys.
                std::lock_guard lock(mutex);
                keys << mine->_id;
            }
        });
    for (auto& thread : threads)
        thread.join();
    EXPECT_EQ(keys.size(), 100);
}

TEST_F(Records, AFileThatIsNoDatabaseIsKeptAside) {
    const QString broken = folder.filePath("broken.db");
    const QByteArray content = QByteArray("this was never a database ").repeated(100);
    Files::writeAtomically(broken, content);
    // Has to exist before the Database, or messages from opening the file would be missed.
    LogCapture log;
    Database fresh(broken);
    EXPECT_TRUE(fresh.insert(*book("x")));
    EXPECT_TRUE(log.has("is broken"));
    // The unreadable file is renamed, not deleted: one file with the longer name holds the old
    // bytes, while a fresh database takes over the path.
    const QStringList aside = QDir(folder.path()).entryList({"broken.db.broken-*"});
    ASSERT_EQ(aside.size(), 1);
    EXPECT_EQ(Files::read(folder.filePath(aside[0])), content);
}

TEST_F(Records, WhatADamagedFileStillTellsIsKept) {
    // With names this long at most four books fit on a page of 4096 bytes, so one lost page costs
    // at most four of them.
    constexpr int books = 40, lengthOfName = 1000;
    const QString damaged = folder.filePath("damaged.db");
    {
        // The scope closes the Database before the file is read. Until then, new rows may lie in
        // the -wal file beside it and be absent from these bytes.
        Database whole(damaged);
        for (int i = 0; i < books; ++i)
            whole.insert(*book(QString::number(i) + QString(lengthOfName, 'x')));
        whole.insert(*mark("7", 1, "a note"));
        // Would empty BOOKS if mending deleted a mark while the trigger was in force. The trigger
        // itself must also survive, as the count of 1 below checks.
        whole.execute("CREATE TRIGGER last AFTER DELETE ON StoredMark BEGIN DELETE FROM BOOKS; END");
    }
    QByteArray content = *Files::read(damaged);
    constexpr int page = 4096;
    // Rounds down to the start of the page that holds book 20: byte 30000 would give 7 * 4096 =
    // 28672. A failed search gives -1 / 4096 = 0, so the check below catches that as well as a hit
    // on the first page.
    const qsizetype place = content.indexOf(QByteArray("20") + QByteArray(lengthOfName, 'x')) / page * page;
    ASSERT_GT(place, 0);
    // The first case blanks one page and keeps the length; the second drops that page and what
    // follows it, so far fewer books, but at least 10 of 40, must come back.
    const struct {
        const char* name;
        QByteArray content;
        int least; // of the books
    } cases[]{
        {"a lost page", content.left(place) + QByteArray(page, 0) + content.mid(place + page), books - 4},
        {"a lost end", content.left(place), books / 4}};
    for (const auto& [name, content, least] : cases) {
        SCOPED_TRACE(name);
        Files::writeAtomically(damaged, content);
        LogCapture log;
        bool isTold = false;
        // Observes before the file is opened, since opening or the first search may already report
        // the damage. The message may arrive later than the call, so it is waited for below.
        Subscription trouble = NotificationCenter::shared().addObserver(
            nullptr, DataIsDamagedNotification, [&](const Notification&) { isTold = true; });
        Database mended(damaged);
        const int left = int(mended.search<StoredBook>().size());
        EXPECT_GE(left, least);
        // Fewer books than before prove that the damage really hit some of them and the test
        // didn't pass on an intact file.
        EXPECT_LT(left, books);
        EXPECT_TRUE(mended.insert(*book("new")));
        EXPECT_EQ(mended.value("PRAGMA integrity_check"), "ok");
        EXPECT_EQ(mended.value("SELECT count(*) FROM sqlite_master WHERE type = 'trigger'"), 1);
        EXPECT_TRUE(waitUntil([&] { return isTold; }));
        // The observer writes to a local of this pass, so it is ended while that still exists.
        trouble.cancel();
        EXPECT_FALSE(QDir(folder.path()).entryList({"damaged.db.broken-*"}).isEmpty());
    }
}

TEST_F(Records, OutliveALostListOfTablesAndAFullDisk) {
    const QString damaged = folder.filePath("damaged.db"), copy = folder.filePath("copy.db");
    {
        Database whole(damaged);
        // SQLite keeps the text of each CREATE statement in the list of tables. Three of over 1500
        // characters exceed one page of 4096, so part of the list lies outside the page that is
        // blanked.
        for (int i = 0; i < 3; ++i) // enough for a second page of the list
            whole.execute("CREATE TABLE long" + QString::number(i) + " (" + QString(1500, 'x') + " text)");
        whole.insert(*book("x"));
        whole.insert(*mark("7", 1, "a note"));
    }
    constexpr int page = 4096;
    ASSERT_TRUE(QFile::copy(damaged, copy));
    // Blanks the first page, which holds the file header and the root of the list of tables, and
    // keeps the rest.
    Files::writeAtomically(damaged, QByteArray(page, 0) + Files::read(damaged)->mid(page));
    LogCapture log;

    // Writing past the size limit raises this signal, which would end the process. While it is
    // ignored, the write fails with an error instead, as on a full disk.
    const auto formerHandler = std::signal(SIGXFSZ, SIG_IGN);
    rlimit former;
    getrlimit(RLIMIT_FSIZE, &former);
    // Only the soft limit drops to 0. The hard one stays, because an ordinary process couldn't
    // raise it again afterwards.
    const rlimit none{0, former.rlim_max};
    setrlimit(RLIMIT_FSIZE, &none);
    // The limit holds for the whole process, test output to a file included, so the counts are
    // only stored here and checked once it is lifted. An intact file can still be read; a damaged
    // one can't be mended without writing and shows 0.
    const int books = Database(copy).rowCount<StoredBook>();
    const int mended = Database(damaged).rowCount<StoredBook>();
    setrlimit(RLIMIT_FSIZE, &former);
    std::signal(SIGXFSZ, formerHandler);
    EXPECT_EQ(books, 1);
    EXPECT_EQ(mended, 0);

    // With room to write again the same file is mended, so the failed attempt must not have
    // destroyed what was left.
    Database later(damaged);
    EXPECT_EQ(later.rowCount<StoredBook>(), 1);
    EXPECT_EQ(later.rowCount<StoredMark>(), 1);
    EXPECT_EQ(later.value("PRAGMA integrity_check"), "ok");
}

TEST_F(Records, OutliveALostFileInTheNotesBesideIt) {
    ASSERT_TRUE(database.insert(*book("x")));
    const QString copy = folder.filePath("copy.db");
    // Copies only the -wal file. The fixture's Database is still open, since closing it would move
    // the rows into the main file and delete this one; the book must then be recovered from the
    // copy alone.
    ASSERT_TRUE(QFile::copy(file + "-wal", copy + "-wal"));
    EXPECT_EQ(Database(copy).rowCount<StoredBook>(), 1);
}

TEST_F(Records, FailQuietlyWhenTheFileCannotBeMade) {
    LogCapture log;
    // Uses the path of the database file as a folder, so nothing can be created below it.
    Database nowhere(file + "/below a file.db");
    EXPECT_FALSE(nowhere.insert(*book("x")));
    EXPECT_TRUE(nowhere.search<StoredBook>().isEmpty());
    EXPECT_TRUE(log.has("can't be opened"));
}

TEST_F(Records, AFullDiskIsTold) {
    ASSERT_TRUE(database.insert(*book("x")));
    ASSERT_TRUE(database.execute("PRAGMA max_page_count = 1")); // no more than it has
    bool isTold = false;
    Subscription full = NotificationCenter::shared().addObserver(nullptr, DiskIsFullNotification,
                                                                 [&](const Notification&) { isTold = true; });
    LogCapture log;
    // A name of 100,000 characters needs some 25 more pages of 4096 bytes, which the page limit
    // set above denies.
    EXPECT_FALSE(database.insert(*book(QString(100'000, 'x'))));
    EXPECT_TRUE(waitUntil([&] { return isTold; }));
    full.cancel();
}

TEST(Databases, ThereIsOneForEachFile) {
    const QTemporaryDir folder;
    // The folder x doesn't exist, so both spellings can only meet if the path is tidied as text,
    // without asking the file system.
    EXPECT_EQ(&Database::at(folder.filePath("a.db")), &Database::at(folder.path() + "/./x/../a.db"));
    EXPECT_NE(&Database::at(folder.filePath("a.db")), &Database::at(folder.filePath("b.db")));
}

#include "DatabaseTest.moc"
