/*
 * Builds shelf records from the several kinds of remote book. Each converter passes its source's
 * fields to eBookWithBookId, which fills what all records share, and then sets what is peculiar to
 * its kind: the gift mark, the loan's times, the missing user or the monthly end. Those additions
 * must come after the shared call, since it makes the record.
 */
#include "app/Services/Library/Cloud/ZQCloudShelfHelper.h"

#include "app/Services/Library/Cloud/ZQBSCloudBook.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/ZQ50API/Shelf/CloudBooks.h"
#include "app/ZQ50API/Shelf/MonthlyBooks.h"

Ref<ZQEBook> ZQCloudShelfHelper::eBookWithBookId(const QString& bookId, const QString& saleId,
                                                 const QString& name, const QString& author,
                                                 const QString& desc, int type, const QString& category,
                                                 const QString& cover, int mediaType) {
    const auto book = ZQEBook::buildEbook();
    book->bookId = bookId;
    book->saleId = saleId;
    book->name = name;
    book->author = author;
    book->cover = cover;
    book->desc = desc;
    book->type = type;
    book->categoryId = ZQShelfInterface::categoryIdForCategory(category);
    if (mediaType == MediaType::Comic) book->ycCartoonState = ZQEBook::Cartoon;
    // Such a record starts as fully downloaded, with progress 1, so it doesn't wait for a download
    // as a whole.
    if (type == ZQEBook::WholeSerial) {
        book->downloadProgress = 1;
        book->downloadState = ZQEBook::Downloaded;
    }
    return book;
}

Ref<ZQEBook> ZQCloudShelfHelper::eBookWithCloudBook(const ZQCloudBook& book) {
    // The type depends on the kind of media and on whether the book is full, so a cloud book that
    // comes out as WholeSerial is Downloaded from the start.
    const auto record = eBookWithBookId(book.mediaId, book.saleId, book.title, book.authorPenname, book.descs,
                                        ZQEBook::typeWhenOwned(book.mediaType, book.isFull), book.categorys,
                                        book.coverPic, int(book.mediaType));
    record->isReceived = book.relationType == BookRelation::Gift;
    return record;
}

Ref<ZQEBook> ZQCloudShelfHelper::eBookWithBorrowBook(const ZQCloudBorrowBook& loan) {
    const auto record = eBookWithBookId(loan.productId, loan.saleId, loan.bookName, loan.authorName,
                                        loan.descs, ZQEBook::Borrowed, loan.categorys, loan.coverPic);
    record->borrowCreateTime = loan.start();
    record->borrowDuration = loan.duration();
    return record;
}

Ref<ZQEBook> ZQCloudShelfHelper::eBookWithIAPBook(const ZQBSCloudBook& book) {
    // The product's id serves as saleId too. The type is Bought whatever the book's relationType
    // says.
    const auto record =
        eBookWithBookId(book.bookID, book.bookID, book.bookName, book.bookAuthor, book.bookDescription,
                        ZQEBook::Bought, book.categoryName, book.bookCover);
    record->appStore = 1;
    // With no userId the record belongs to nobody, which lets reconcileShelf give it to an account
    // that owns the same book.
    record->user = record->userId = "";
    return record;
}

Ref<ZQEBook> ZQCloudShelfHelper::eBookWithMonthlyBook(const MonthlyPaymentMediaList& book) {
    const auto record = eBookWithBookId(book.mediaId, book.mediaId, book.title, book.authorPenname,
                                        book.descs, ZQEBook::Monthly, {}, book.coverPic);
    // Replaces the category that the shared call derived from an empty name. Only the first id
    // counts: "12,34" gives 12, and an empty list gives 0.
    record->categoryId = book.categoryIds.section(',', 0, 0).toLongLong();
    record->monthlyPaymentType = 1;
    record->monthlyPaymentEndTime = double(book.monthlyEndTime);
    return record;
}
