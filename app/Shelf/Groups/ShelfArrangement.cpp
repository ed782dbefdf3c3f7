/*
 * Reads the shelf's arrangement from the local database, changes it there and sends it to the
 * server. items() joins the groups with their books, for display and for upload() alike. The
 * functions that move, rename or remove write to the database first and call upload() last,
 * because it reads everything back from there. groupWithName() alone doesn't send: a new group
 * goes out with the upload that follows once books are put into it.
 */
#include "app/Shelf/Groups/ShelfArrangement.h"

#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "app/Services/OpenBooks/Marks/ZQSyncManager.h"
#include "app/ZQ50API/Shelf/CloudBooks.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/ui/input/ByHand.h"

#include <QCollator>

namespace {
Database& database() { return ZQDatabaseManager::getUsingDBHelper(); }

void sortAsChosen(ShelfItems& items) {
    // Compares by the rules of the zh_CN locale; the < of QString would go by character codes.
    const QCollator chinese{QLocale("zh_CN")};
    const bool byName = ZQGlobal::getBookshelfSortedMode() == ShelfArrangement::ByName;
    // Stable, so items with equal names or times keep the order in which they were read.
    std::ranges::stable_sort(items, [&](const ShelfItem& a, const ShelfItem& b) {
        return byName ? chinese.compare(a.name(), b.name()) < 0 : a.lastUse() > b.lastUse();
    });
}

// Only what the store knows.
QVariantList entriesOf(const QList<Ref<ZQEBook>>& books) {
    QVariantList entries;
    for (const auto& book : books)
        if (!book->imported && book->importType != ZQEBook::Preset)
            entries << QVariantMap{{"productId", book->bookId}, {"lastChangedDate", book->operationTime}};
    return entries;
}

void upload() {
    if (!UserInfo::isUserLogin()) return;
    const ByHand byHand(false); // the next change sends all again
    QVariantList entries;
    for (const ShelfItem& item : ShelfArrangement::items()) {
        const QVariantList books = entriesOf(item.books);
        // A group that holds only imported or preset books has no entries and isn't sent; a mixed
        // group is sent with the rest of its books.
        if (books.isEmpty()) continue;
        // items() gives each book without a group an item of its own, so three such books make
        // three entries, all under the name "zq_no_group".
        entries << QVariantMap{{"categoryName", item.group ? item.group->name : "zq_no_group"},
                               {"lastChangedDate", item.lastUse()},
                               {"books", books}};
    }
    ZQ50API::uploadShelfBooks(entries, UserInfo::sharedInstance().token);
}

void putIntoGroup(const QStringList& bookIds, qint64 groupId) {
    database().transaction([&] {
        // Stops at the first update that fails and hands false to transaction(), so the whole
        // batch is judged as one.
        return std::ranges::all_of(bookIds, [&](const QString& id) {
            return database().updateWhere<ZQEBook>({{"groupId", groupId}}, Where("bookId = ?", id));
        });
    });
    ZQShelfInterface::updateGroupOperationTimeWithGroupId(groupId);
}
}

QStringList ShelfItem::bookIds() const {
    QStringList ids;
    for (const auto& book : books)
        ids << book->bookId;
    return ids;
}

ShelfItems ShelfArrangement::items() {
    ShelfItems items;
    // Remembers by _id where each group stands, so one pass over the books is enough to sort them
    // in.
    QHash<qint64, qsizetype> places; // of the groups among the items
    for (const auto& group : ZQDatabaseManager::getAllEBooksGroup()) {
        places[group->_id] = items.size();
        items << ShelfItem{group, {}};
    }
    for (const auto& book : ZQDatabaseManager::getAllEBooks()) {
        // A groupId that no group has, such as -1, makes the book a single item, so a book whose
        // group is gone still shows. The books of a group keep the order in which getAllEBooks()
        // gives them.
        if (const auto place = places.constFind(book->groupId); place != places.cend())
            items[*place].books << book;
        else
            items << ShelfItem{nullptr, {book}};
    }
    // Empty groups go only now, as removing them earlier would shift the indexes in places. They
    // disappear from the result, not from the database.
    items.removeIf([](const ShelfItem& item) { return item.books.isEmpty(); });
    sortAsChosen(items);
    return items;
}

ShelfItems ShelfArrangement::booksOfGroup(qint64 groupId) {
    ShelfItems items;
    // Each book becomes an item without a group, so sortAsChosen() orders the inside of a group
    // just as it orders the shelf.
    for (const auto& book : ZQDatabaseManager::getEBooksWithGroupId(groupId))
        items << ShelfItem{nullptr, {book}};
    sortAsChosen(items);
    return items;
}

Ref<ZQEBookGroup> ShelfArrangement::groupWithName(const QString& name) {
    // A known name gives back the existing group, so no second one of that name is made here.
    if (const auto known = ZQDatabaseManager::getModelWithName<ZQEBookGroup>(name)) return known;
    const auto group = make<ZQEBookGroup>();
    group->name = name;
    group->CTime = group->lastOperaTime = serversTime();
    // groupByCategory() reads _id from the returned object, so the insert has to fill it in.
    ZQDatabaseManager::insertModelWithObject(*group);
    return group;
}

bool ShelfArrangement::renameGroup(qint64 groupId, const QString& name) {
    const auto namesake = ZQDatabaseManager::getModelWithName<ZQEBookGroup>(name);
    // If the name is the group's own already, the answer is true with no write and no upload.
    // Renaming group 7 to the name of group 9 finds 9, which isn't 7, so the answer is false and
    // nothing changes.
    if (namesake) return namesake->_id == groupId;
    database().updateWhere<ZQEBookGroup>({{"name", name}}, Where("_id = ?", groupId));
    upload();
    return true;
}

void ShelfArrangement::moveBooks(const QStringList& bookIds, qint64 groupId) {
    putIntoGroup(bookIds, groupId);
    upload();
}

void ShelfArrangement::groupByCategory() {
    for (const auto& category : ZQDatabaseManager::getAllEBooksCategory()) {
        const ShelfItem kind{nullptr, ZQDatabaseManager::getUngroupedEBooksWithCategoryId(category->_id)};
        // Groups are looked up or made only for categories that have ungrouped books, so no empty
        // group arises. putIntoGroup() is used instead of moveBooks(), which would upload the
        // shelf once per category.
        if (!kind.books.isEmpty()) putIntoGroup(kind.bookIds(), groupWithName(category->CategoryName)->_id);
    }
    upload();
}

void ShelfArrangement::removeBooks(const QStringList& bookIds) {
    for (const QString& id : bookIds)
        ZQShelfInterface::deleteEBookFileAndDatabaseRecordWithProductId(id);
    // One upload after the loop covers all the deletions.
    upload();
}

bool ShelfArrangement::hasOnlyMarks(const QString& bookId) {
    const Ref<ZQEBook> book = ZQShelfInterface::eBookFromShelf(bookId);
    const bool isInCloud = book && ZQSyncManager::sharedManager().canSyncForBook(*book);
    const auto marks = ZQBookMarkDatabaseManager::allBookmarksAndNotesForBook(bookId, {});
    // For a book that is missing or can't be synced, any mark at all gives true. For one that can,
    // only a mark that isn't in step counts: three marks in step give false, one out of step gives
    // true. Without marks the answer is false.
    return std::ranges::any_of(marks, [&](const auto& mark) { return !isInCloud || !mark->isInStep(); });
}
