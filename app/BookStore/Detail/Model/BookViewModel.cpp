/*
 * Derives the texts and the cover address that a book's views show from its record.
 */
#include "app/BookStore/Detail/Model/BookViewModel.h"

#include "app/ZQFramework/Category/ImageURLFormatter.h"

QString BookViewModel::imageURL() const {
    return ImageURLFormatter::normalizeCoverURL(book().coverPic, mediaType() == BookBaseModel::Paper);
}

QString BookViewModel::brief() const {
    return book().descs.isEmpty() ? "此书还没有简介，精彩内容尽在阅读中" : book().descs;
}

QString BookViewModel::discountText(double price, double reference) {
    if (reference == 0) return {};
    // A price of 30 against 40 gives 7.5折; 4 against 50 gives 0.8 and so the fixed text. A
    // reference of 0 was turned away above, before the division.
    const double tenths = price / reference * 10;
    return tenths < 1 ? "低于1折" : QString::number(tenths, 'f', 1) + "折";
}

#include "moc_BookViewModel.cpp"
