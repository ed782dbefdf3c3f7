/*
 * Fills a table row with a book's title, kind, description, publisher and cover. Whether the book
 * is paper or electronic is decided once and steers the label, its colour, the flag on the cover
 * and the form of the cover's address.
 */
#include "app/BookBar/Books/BarBookCell.h"

#include "app/ZQFramework/Category/ImageURLFormatter.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(BarBookCell)

void BarBookCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto book = refIn<BarBookModel>(model);
    // With another kind of model the labels and the cover stay as they were.
    if (!book) return;
    const bool isPaper = isPaperBook(*book);
    bookName->setText(book->title);
    bookType->setText(isPaper ? "纸质书" : "电子书");
    bookType->setBackgroundColor(isPaper ? QColor(69, 193, 121) : QColor(255, 107, 101));
    introductionLabel->setText(book->descs);
    publisherLabel->setText(book->publisher);

    const QSizeF size(168, 240);
    coverView->setFlagHidden(!isPaper);
    coverView->setImageWithURL(isPaper ? ImageURLFormatter::formatPBookCoverURL(book->coverPic, size)
                                       : ImageURLFormatter::formatEBookCoverURL(book->coverPic, size),
                               UIImage::imageNamed("bookcover-168x240"));
}

#include "moc_BarBookCell.cpp"
