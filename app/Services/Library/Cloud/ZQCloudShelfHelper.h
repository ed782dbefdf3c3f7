/*
 * Brings books that are owned, borrowed, bought in the phone's store or read by the month into the
 * one record type of the shelf.
 */
#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"

// Only references to these are taken, so users of the header needn't include their definitions.
class MonthlyPaymentMediaList;
class ZQBSCloudBook;
class ZQCloudBook;
class ZQCloudBorrowBook;

// New records for the shelf, not saved yet.
namespace ZQCloudShelfHelper {
Ref<ZQEBook> eBookWithBookId(const QString& bookId, const QString& saleId, const QString& name,
                             const QString& author, const QString& desc, int type, const QString& category,
                             const QString& cover, int mediaType = -1);
Ref<ZQEBook> eBookWithCloudBook(const ZQCloudBook& book);
Ref<ZQEBook> eBookWithBorrowBook(const ZQCloudBorrowBook& loan);
Ref<ZQEBook> eBookWithIAPBook(const ZQBSCloudBook& book);
Ref<ZQEBook> eBookWithMonthlyBook(const MonthlyPaymentMediaList& book);
}
