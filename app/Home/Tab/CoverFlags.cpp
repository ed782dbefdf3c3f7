/*
 * Picks the image names for the two flags on a book's cover, from the book's record alone. An
 * empty name means that no flag is drawn.
 */
#include "app/Home/Tab/CoverFlags.h"

QString imageNameOfStatus(const ZQEBook& book) {
    // The first match wins, so an imported book that is not Preset shows no status, even if it is
    // also a trial or a loan.
    if (book.imported == 1 && book.importType != ZQEBook::Preset) return {};
    if (book.isReceived) return "iphone_bookshelf_received";
    if (book.holding().needsMembership) return "monthly_payment";
    if (book.type == ZQEBook::Trial) return "iphone_bookshelf_preview";
    if (book.type == ZQEBook::OtherTrial) return "iphone_bookshelf_other";
    if (book.holding().right != Holding::Loan) return {};
    return book.isExpiredLoan() ? "iphone_bookshelf_renew" : "iphone_bookshelf_borrow";
}

QString imageNameOfStatusBottom(const ZQEBook& book) {
    if (!book.imported) return {};
    // importType is the index into this list; a value outside it yields an empty name and so no
    // flag.
    return QStringList{"iPhone_BS_EpubTag", "iphone_bookshelf_txt", "iphone_bookshelf_pdf"}.value(
        book.importType);
}
