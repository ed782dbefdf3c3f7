#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "app/ZQFramework/Store/Records/ZQEBookGroup.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"

// The books on the shelf, with their groups and categories. Lists of books begin with the one used last.
namespace ZQDatabaseManager {
QList<Ref<ZQEBookGroup>> getAllEBooksGroup();
QList<Ref<ZQEBookCategory>> getAllEBooksCategory();
QList<Ref<ZQEBook>> getAllEBooks();
QList<Ref<ZQEBook>> getAllUngroupedEBooks();
QList<Ref<ZQEBook>> getEBooksWithGroupId(qint64 groupId);
QList<Ref<ZQEBook>> getUngroupedEBooksWithCategoryId(qint64 categoryId);
QList<Ref<ZQEBook>> getAllWiFiTransferEBooks();
QList<Ref<ZQEBook>> getAllUnfinshedNovelBooks(); // serials that are bought by chapter
QList<Ref<ZQEBook>> getAllFollowedNovelBooks();
QList<Ref<ZQEBook>> getAllReadedBooks();                       // of the store
QList<Ref<ZQEBook>> searchWithKeyword(const QString& keyword); // in names, authors and publishers
int getNumberWithImportType(int importType);

// The first row of a class with this book, number or name; null when there is none.
template <typename T>
Ref<T> getModelWithProductId(const QString& productId) {
    return getUsingDBHelper().searchSingle<T>(Where("bookId = ?", productId));
}
template <typename T>
Ref<T> getModelWithModelId(qint64 id) {
    return getUsingDBHelper().searchSingle<T>(Where("_id = ?", id));
}
template <typename T>
Where hasName(const QString& name) {
    return Where(std::is_same_v<T, ZQEBookCategory> ? "CategoryName = ?" : "name = ?", name);
}
template <typename T>
Ref<T> getModelWithName(const QString& name) {
    return getUsingDBHelper().searchSingle<T>(hasName<T>(name));
}
template <typename T>
int getRowCountWithName(const QString& name) {
    return getUsingDBHelper().rowCount<T>(hasName<T>(name));
}

qint64
getCategoryIdIfOrNotExistByName(const QString& name); // a new one when there is none; -1 without a name

bool deleteShelfBookWithProductID(const QString& productId);
void modifyShelfBorrowBookToExpiredState(const QString& productId);
// A serial has a new chapter, or is whole now. Other books stay as they are.
void updateNovelBookType(const QString& productId, qint64 newChapterIndex, bool isFull);
void forgetNewChapters(const QString& productId);
bool updateMonthlyPamentBookEndTime(const QString& productId, quint64 endTime);
void updateDownloadProgress(const ZQEBook& book);

void endUsesToCome(); // which a wrong clock has noted, so that what is read now comes first again

bool createAllBookShelfTables();
bool createAllBookShelfTriggers(); // a group goes with its last book
}
