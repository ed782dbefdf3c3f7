/*
 * Queries and changes for the bookshelf, all run on the one database helper. Most lists go through
 * books(), which puts the last used first. Books refer to their group and category by number, with
 * -1 for none. Removing emptied groups is left to two triggers, so functions that move or delete
 * books needn't think of groups. Tables have to be created before the triggers that watch them.
 */
#include "app/ZQFramework/Store/BookShelf.h"

#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/Now.h"

namespace {
using Books = QList<Ref<ZQEBook>>;

// Fractions are kept as text, which would order 9 after 10.
const QString lastUsedFirst = "CAST(operationTime AS REAL) DESC";

Database& database() { return ZQDatabaseManager::getUsingDBHelper(); }

// An empty condition selects all books.
Books books(const Where& where) { return database().search<ZQEBook>(where, lastUsedFirst); }

// In a pattern of LIKE these three are ordinary characters.
QString escaped(QString keyword) {
    // The backslash goes first; done later, it would double those just put before % and _. "50%"
    // becomes "50\%".
    return keyword.replace('\\', "\\\\").replace('%', "\\%").replace('_', "\\_");
}
}

QList<Ref<ZQEBookGroup>> ZQDatabaseManager::getAllEBooksGroup() {
    return database().search<ZQEBookGroup>({}, "CAST(lastOperaTime AS REAL) DESC");
}

QList<Ref<ZQEBookCategory>> ZQDatabaseManager::getAllEBooksCategory() {
    return database().search<ZQEBookCategory>({}, "CAST(CategoryCTime AS REAL) DESC");
}

Books ZQDatabaseManager::getAllEBooks() { return books({}); }

// A book outside of any group has the group number -1.
Books ZQDatabaseManager::getAllUngroupedEBooks() { return getEBooksWithGroupId(-1); }

Books ZQDatabaseManager::getEBooksWithGroupId(qint64 groupId) { return books(Where("groupId = ?", groupId)); }

// Books of the category that lie in a group are left out, since the shelf number has to be -1 too.
Books ZQDatabaseManager::getUngroupedEBooksWithCategoryId(qint64 categoryId) {
    return books(Where("categoryId = ? AND groupId = -1", categoryId));
}

// Needs both marks: brought in from outside, and over WiFi.
Books ZQDatabaseManager::getAllWiFiTransferEBooks() {
    return books(Where("importMode = ? AND imported = 1", int(ZQEBook::OverWiFi)));
}

Books ZQDatabaseManager::getAllUnfinshedNovelBooks() {
    return books(Where("type = ?", int(ZQEBook::SerialByChapter)));
}

Books ZQDatabaseManager::getAllFollowedNovelBooks() {
    return books(Where("type = ? AND isFollow = 1", int(ZQEBook::SerialByChapter)));
}

// Any reading time above 0 counts. No order is asked for here, unlike in the other lists.
Books ZQDatabaseManager::getAllReadedBooks() {
    return database().search<ZQEBook>(Where("CAST(readInterval AS REAL) > 0 AND imported = 0"));
}

Books ZQDatabaseManager::searchWithKeyword(const QString& keyword) {
    // The outer signs stay wildcards, so the keyword may stand anywhere in a field. An empty
    // keyword gives "%%", which fits any text.
    const QString pattern = '%' + escaped(keyword) + '%';
    const Where contains("name LIKE ? ESCAPE '\\' OR author LIKE ? ESCAPE '\\' OR press LIKE ? ESCAPE '\\'",
                         pattern, pattern, pattern);
    // The rows added last come first, whenever they were used.
    return database().search<ZQEBook>(contains, "_id DESC");
}

int ZQDatabaseManager::getNumberWithImportType(int importType) {
    return database().rowCount<ZQEBook>(Where("importType = ?", importType));
}

// Looks up and creates within one transaction, so asking twice for a name gives the same number.
qint64 ZQDatabaseManager::getCategoryIdIfOrNotExistByName(const QString& name) {
    if (name.isEmpty()) return -1;
    qint64 id = -1;
    database().transaction([&] { // nobody else makes the same one in between
        if (const auto known = getModelWithName<ZQEBookCategory>(name)) {
            id = known->_id;
            return true;
        }
        const auto category = make<ZQEBookCategory>();
        category->CategoryName = name;
        category->CategoryCTime = secondsSince1970();
        // After a failed insert the id is still -1, which is what the caller gets.
        if (!insertModelWithObject(*category)) return false;
        id = category->_id;
        return true;
    });
    return id;
}

// When this was the last book of its group, the delete trigger removes the group as well.
bool ZQDatabaseManager::deleteShelfBookWithProductID(const QString& productId) {
    return database().removeWhere<ZQEBook>(Where("bookId = ?", productId));
}

void ZQDatabaseManager::modifyShelfBorrowBookToExpiredState(const QString& productId) {
    database().updateWhere<ZQEBook>({{"borrowExpired", 1}}, Where("bookId = ?", productId));
}

// The condition on the type keeps books numbered below WholeSerial out of it, even if the product
// matches. The chapter index is written in both cases, whole or not.
void ZQDatabaseManager::updateNovelBookType(const QString& productId, qint64 newChapterIndex, bool isFull) {
    const int type = isFull ? ZQEBook::WholeSerial : ZQEBook::SerialByChapter;
    database().updateWhere<ZQEBook>({{"chapterNewIndex", newChapterIndex}, {"type", type}},
                                    Where("bookId = ? AND type >= ?", productId, int(ZQEBook::WholeSerial)));
}

// Rows that are at 0 already are passed over, which spares a write and a run of the update
// trigger.
void ZQDatabaseManager::forgetNewChapters(const QString& productId) {
    database().updateWhere<ZQEBook>({{"chapterNewIndex", 0}},
                                    Where("bookId = ? AND chapterNewIndex != 0", productId));
}

bool ZQDatabaseManager::updateMonthlyPamentBookEndTime(const QString& productId, quint64 endTime) {
    return database().updateWhere<ZQEBook>({{"monthlyPaymentEndTime", endTime}},
                                           Where("bookId = ?", productId));
}

// Writes this one column, so other changes in the book object are not saved along with it. The row
// is found by its own number, not by the product.
void ZQDatabaseManager::updateDownloadProgress(const ZQEBook& book) {
    database().updateWhere<ZQEBook>({{"downloadProgress", book.downloadProgress}},
                                    Where("_id = ?", book._id));
}

void ZQDatabaseManager::endUsesToCome() {
    constexpr double day = 86400; // phones differ, and their times are shared
    // To a clock that went back all uses would be to come, but it is later than the servers have told.
    const double now = std::max(serversTime(), lastServersTime());
    const auto isToCome = [&](const QString& column) {
        // A day of tolerance: with now at 1000000, a use at 1086401 is set back to 1000000, and
        // one at 1086400 stays. The cast makes it a comparison of numbers, as the columns may hold
        // text.
        return Where("CAST(" + column + " AS REAL) > ?", now + day);
    };
    // One column at a time, so a book with one wrong time keeps the other.
    for (const char* column : {"operationTime", "lastReadTime"})
        database().updateWhere<ZQEBook>({{column, now}}, isToCome(column));
    database().updateWhere<ZQEBookGroup>({{"lastOperaTime", now}}, isToCome("lastOperaTime"));
}

// Stops at the first table that fails.
bool ZQDatabaseManager::createAllBookShelfTables() {
    return database().createTable<ZQEBook>() && database().createTable<ZQEBookGroup>() &&
           database().createTable<ZQEBookCategory>();
}

// Both triggers share one body; the argument fills in name and event. They run after the change,
// when the book no longer counts for its old group. If no other book has that number, the group's
// row is deleted. An update that leaves the group alone does nothing, because the book itself is
// still found there.
bool ZQDatabaseManager::createAllBookShelfTriggers() {
    const QString trigger = "CREATE TRIGGER IF NOT EXISTS %1 ON BOOKS "
                            "WHEN old.groupId NOT IN (SELECT groupId FROM BOOKS WHERE groupId = old.groupId) "
                            "BEGIN DELETE FROM BOOKGROUP WHERE _id = old.groupId; END";
    return database().execute(trigger.arg("Update_Groups AFTER UPDATE")) &&
           database().execute(trigger.arg("Delete_Groups AFTER DELETE"));
}
