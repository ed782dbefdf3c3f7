/*
 * Holds the wording and the shelf record that kinds of books share, drawing on book() and the
 * virtual methods of the derived classes.
 */
#include "app/Services/StoreBooks/BookViewModel.h"

#include "app/Services/Library/ZQShelfInterface.h"
#include "app/ZQFramework/Category/ImageURLFormatter.h"

QString BookViewModel::imageURL() const {
    return ImageURLFormatter::normalizeCoverURL(book().coverPic, mediaType() == MediaType::Paper);
}

QString BookViewModel::brief() const {
    return book().descs.isEmpty() ? "此书还没有简介，精彩内容尽在阅读中" : book().descs;
}

// A price of 30 against 40 gives "7.5折", 3 gives "低于1折", and 39.9 gives nothing. Without a
// reference price there is nothing to divide by.
QString BookViewModel::discountText(double price, double reference) {
    if (reference == 0) return {};
    const double tenths = price / reference * 10;
    if (tenths >= 9.95) return {}; // it would read "10.0折"
    return tenths < 1 ? "低于1折" : QString::number(tenths, 'f', 1) + "折";
}

// A trial wins over a loan if both are asked for. Unless isEbook is set, the media type is written
// as that of an e-book, because the record describes the file to be read.
Ref<ZQEBook> BookViewModel::ebookForDownload(bool trial, bool borrow) const {
    const auto record = ZQEBook::buildEbook();
    record->bookId = bookId();
    record->saleId = saleIdOfEbook();
    record->name = title();
    record->author = author();
    record->cover = book().coverPic;
    record->desc = book().descs;
    record->press = publisher();
    record->categoryId = ZQShelfInterface::categoryIdForCategory(book().categorys);
    record->mediaType = QString::number(isEbook ? mediaType() : MediaType::EBook);
    record->type = trial ? ZQEBook::Trial : borrow ? ZQEBook::Borrowed : ZQEBook::Bought;
    return record;
}

#include "moc_BookViewModel.cpp"
