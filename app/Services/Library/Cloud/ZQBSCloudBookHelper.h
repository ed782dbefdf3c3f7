#pragma once

#include "app/Services/Library/Cloud/ZQBSCloudBook.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"

class UIFont;

// Books of the phone's store, rows of the search, and loans. Times are in seconds.
namespace ZQBSCloudBookHelper {
QList<Ref<ZQAppStoreBook>> appStoreBooksFromEbookList(const QVariantList& ebookList);
void commonConfigurationForCloudBook(ZQBSCloudBook& book, const QVariantMap& data);
Ref<ZQEBook> convertToReadBookWithCloudBook(const ZQBSCloudBook& book, bool isAppStoreBook);
bool checkIsDownloadBookWithProductID(const QString& productId, int bookType); // with 1 a loan counts too

Ref<ZQBSSearchBook> searchBookWithEbook(const ZQEBook& book);
Ref<ZQBSSearchBook> searchBookWithCloudBook(const ZQBSCloudBook& book);

QString expiredTimeStringWithBorrowCreateTime(double start, double duration); // "剩余3天到期"

double heightForSingleLineTextWithFontSize(double size);
double heightForText(const QString& text, const UIFont& font, double limitWidth);
}
