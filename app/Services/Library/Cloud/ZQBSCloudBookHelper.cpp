/*
 * Turns raw book data into the app's own records, and those into rows for the search. A map of
 * values becomes a ZQBSCloudBook in commonConfigurationForCloudBook; from there one converter
 * makes a shelf record and another a search row, while a record already on the shelf has its own
 * way to a row. Milliseconds become seconds on the way in, and the later steps count on that. The
 * rest words the time left of a loan and measures text.
 */
#include "app/Services/Library/Cloud/ZQBSCloudBookHelper.h"

#include "app/ZQFramework/Category/CalculateSize.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "app/ZQFramework/Store/BookShelf.h"

namespace {
// Text that spells out a missing value counts as none. Only the exact whole string does, so "null
// point" is kept.
QString validText(const QVariant& value) {
    const QString text = value.toString();
    return text.isEmpty() || text == "(null)" || text == "null" ? "" : text;
}

// Integer division drops the rest, so 1999 gives 1; a value that isn't a number gives 0.
qint64 wholeSeconds(const QVariant& milliseconds) { return milliseconds.toLongLong() / 1000; }

qint64 shelfTypeOf(const ZQBSCloudBook& book) {
    return book.relationType == BookRelation::Loan ? ZQEBook::Borrowed : ZQEBook::Bought;
}
}

QList<Ref<ZQAppStoreBook>> ZQBSCloudBookHelper::appStoreBooksFromEbookList(const QVariantList& ebookList) {
    // A value other than 1 leaves loans out in checkIsDownloadBookWithProductID, so a borrowed
    // copy on the shelf doesn't make the store's book Downloaded.
    constexpr int boughtOnly = 10;
    QList<Ref<ZQAppStoreBook>> books;
    for (const QVariant& entry : ebookList) {
        const auto book = make<ZQAppStoreBook>();
        commonConfigurationForCloudBook(*book, entry.toMap());
        book->downloadState = checkIsDownloadBookWithProductID(book->bookID, boughtOnly)
                                  ? ZQBSSearchBook::Downloaded
                                  : ZQBSSearchBook::NotHere;
        book->isSync = entry.toMap().value("isIapSynced").toBool();
        books << book;
    }
    return books;
}

void ZQBSCloudBookHelper::commonConfigurationForCloudBook(ZQBSCloudBook& book, const QVariantMap& data) {
    const QString edition = "(电子书)", name = data["bookName"].toString();
    book.bookAuthor = validText(data["author"]);
    // The suffix has five characters, so "三体(电子书)" becomes "三体". It is cut before validText, so a
    // name that is only the suffix ends up empty.
    book.bookName = validText(name.endsWith(edition) ? name.chopped(edition.size()) : name);
    book.bookCover = data["imgUrl"].toString();
    book.isFree = data["freeBook"].toBool();
    book.categoryName = validText(data["mainCategory"].toMap().value("name"));
    book.paperPrice = data["paperBookPrice"].toFloat();
    book.ebookPrice = data["price"].toFloat();
    book.bookID = data["productId"].toString();
    book.publishDate = data["publishDate"].toString();
    book.publisher = data["publisher"].toString();
    book.relationType = data["relationType"].toLongLong();
    book.createTime = wholeSeconds(data["createdTime"]);
    book.freeFileSize = data["freeFileSize"].toLongLong();
    book.fullFileSize = data["fullFileSize"].toLongLong();
    book.bookISBN = validText(data["isbn"]);
    book.editorRecommend = validText(data["editorRecommend"]);
    book.isBorrow = data["isBorrow"].toLongLong();
    book.borrowCreateDate = wholeSeconds(data["createDate"]);
    book.borrowDuration = wholeSeconds(data["borrowDuration"]);
    book.isBorrowExpired = false;
    book.bookDescription = validText(data["desc"]);
}

Ref<ZQEBook> ZQBSCloudBookHelper::convertToReadBookWithCloudBook(const ZQBSCloudBook& book,
                                                                 bool isAppStoreBook) {
    const auto record = ZQEBook::buildEbook();
    record->bookId = book.bookID;
    record->name = book.bookName;
    record->cover = book.bookCover;
    record->author = book.bookAuthor;
    record->press = book.publisher;
    record->pTime = book.publishDate;
    record->desc = book.bookDescription;
    record->type = shelfTypeOf(book);
    record->downloadState = ZQEBook::Waiting;
    record->appStore = isAppStoreBook;
    record->user = record->userId = "";
    record->categoryId = ZQDatabaseManager::getCategoryIdIfOrNotExistByName(book.categoryName);
    // Both times are in seconds by now. For a bought book they stay as buildEbook left them.
    if (record->type == ZQEBook::Borrowed) {
        record->borrowCreateTime = double(book.borrowCreateDate);
        record->borrowDuration = double(book.borrowDuration);
    }
    return record;
}

bool ZQBSCloudBookHelper::checkIsDownloadBookWithProductID(const QString& productId, int bookType) {
    // The row's type decides, not its downloadState: a bought row is enough for any bookType, a
    // borrowed one only for 1, and no row gives false.
    const auto row = ZQDatabaseManager::getModelWithProductId<ZQEBook>(productId);
    return row && (row->type == ZQEBook::Bought || (bookType == 1 && row->type == ZQEBook::Borrowed));
}

Ref<ZQBSSearchBook> ZQBSCloudBookHelper::searchBookWithEbook(const ZQEBook& book) {
    using Row = ZQBSSearchBook;
    const auto row = make<Row>();
    row->bookID = book.bookId;
    row->bookName = book.name;
    row->bookCover = book.cover;
    row->bookDescription = book.desc;
    row->bookAuthor = book.author;
    row->relationType = book.type == ZQEBook::Borrowed ? BookRelation::Loan
                        : book.type == ZQEBook::Bought ? BookRelation::Bought
                                                       : BookRelation::Other;
    row->borrowCreateDate = qint64(book.borrowCreateTime);
    row->borrowDuration = qint64(book.borrowDuration);
    row->isBorrowExpired = book.borrowExpired;
    row->importType = book.importType == ZQEBook::Epub && !book.imported ? Row::fromStore : book.importType;
    row->type = book.type;
    row->isEbook = true;
    // The record's downloadState is the index: 0 gives NotHere, 1 and 2 Downloading, 3 Paused, 4
    // Downloaded. An index outside the list gives 0, the default of QList::value, so the order
    // here must follow ZQEBook's numbers.
    row->downloadState =
        QList<int>{Row::NotHere, Row::Downloading, Row::Downloading, Row::Paused, Row::Downloaded}.value(
            book.downloadState);
    return row;
}

Ref<ZQBSSearchBook> ZQBSCloudBookHelper::searchBookWithCloudBook(const ZQBSCloudBook& book) {
    const auto row = make<ZQBSSearchBook>();
    // Copied by property name at run time, so both classes must declare these under the same
    // names; the compiler won't notice a rename.
    for (const char* same :
         {"bookID", "bookName", "bookCover", "bookDescription", "bookAuthor", "relationType",
          "borrowCreateDate", "borrowDuration", "isBorrowExpired", "downloadState"})
        row->setProperty(same, book.property(same));
    row->importType = ZQBSSearchBook::fromStore;
    row->type = shelfTypeOf(book);
    return row;
}

QString ZQBSCloudBookHelper::expiredTimeStringWithBorrowCreateTime(double start, double duration) {
    constexpr double earliestStart = 100000, hour = 3600, day = 24 * hour;
    if (start < earliestStart) return "";
    // A start ahead of the server's clock counts as no time used, so what is left never exceeds
    // the whole duration.
    const double left = duration - std::max(0.0, serversTime() - start);
    if (left <= 0) return "已过期";
    // Rounded to the nearest unit: 2.6 days left give 3, 1.4 days give 1. From exactly one day
    // down it counts in hours, so 23.7 hours read as 24.
    if (left > day) return QString("剩余%1天到期").arg(qint64(left / day + 0.5));
    if (left > hour) return QString("剩余%1小时到期").arg(int(left / hour + 0.5));
    return left > 600 ? "1小时内过期" : "即将过期";
}

double ZQBSCloudBookHelper::heightForSingleLineTextWithFontSize(double size) {
    static QMap<double, double> known;
    // Measured once for each font size and kept. The sample is two characters, which fit on one
    // line of 100 at ordinary sizes.
    if (!known.contains(size)) known[size] = heightForText("测试", UIFont::systemFontOfSize(size), 100);
    return known[size];
}

double ZQBSCloudBookHelper::heightForText(const QString& text, const UIFont& font, double limitWidth) {
    return calculateSizeWithFont(text, font, {{limitWidth, TextLayout::Unlimited}}).height();
}
