/*
 * Derives the images on a book's cover and the state of its loan from the book's record. The image
 * and the status both rely on isBorrowExpired, so they agree on when a loan is over.
 */
#include "app/Services/Library/BookStatus.h"

#include "app/Services/Library/Cloud/ZQBSCloudBookHelper.h"

QString imageNameOfStatus(const ZQEBook& book) {
    if (book.imported == 1 && book.importType != ZQEBook::Preset) return {};
    // The first match wins from here on: a trial that was also received shows the received image.
    if (book.isReceived) return "iphone_bookshelf_received";
    if (book.monthlyPaymentType) return "monthly_payment";
    if (book.type == ZQEBook::Trial) return "iphone_bookshelf_preview";
    if (book.type == ZQEBook::OtherTrial) return "iphone_bookshelf_other";
    if (book.type != ZQEBook::Borrowed) return {};
    return isBorrowExpired(book) ? "iphone_bookshelf_renew" : "iphone_bookshelf_borrow";
}

QString imageNameOfStatusBottom(const ZQEBook& book) {
    if (!book.imported) return {};
    // importType is the index, so 1 gives the txt image; a value outside 0 to 2 gives an empty
    // name.
    return QStringList{"iPhone_BS_EpubTag", "iphone_bookshelf_txt", "iphone_bookshelf_pdf"}.value(
        book.importType);
}

bool isBorrowExpired(const ZQEBook& book) {
    return book.type == ZQEBook::Borrowed &&
           (book.borrowExpired ||
            ZQBSCloudBookHelper::isBorrowExpiredWithCreateDate(book.borrowCreateTime, book.borrowDuration));
}

BookStatus bookStatus(const ZQEBook& book) {
    return isBorrowExpired(book) ? BookStatus::LoanExpired : BookStatus::Readable;
}
