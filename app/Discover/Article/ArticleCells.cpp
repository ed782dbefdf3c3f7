/*
 * Fills the table cells for related articles and for books from the record in their model. Each
 * setModel hands the model to its base class first, then takes the record out with refIn. A model
 * without the expected record leaves the labels as they are. showCoverOf also serves the header
 * above the rows.
 */
#include "app/Discover/Article/ArticleCells.h"

#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQFramework/Category/ImageURLFormatter.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(ReferenceReadItemNoImageCell)
REGISTER_CLASS(ReferenceReadItemImageCell)
REGISTER_CLASS(BookInfoItemCell)

void showCoverOf(const EbookInfo& book, ZQ50CoverView& cover) {
    cover.setImageWithURL(ImageURLFormatter::formatBookCoverURL(book.bookImgUrl, {168, 240}));
    cover.setFlagHidden(!book.isPaperBook);
}

void ReferenceReadItemNoImageCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto article = refIn<Articles>(model);
    if (!article) return;
    title->setText(article->digestTitle);
    summary->setText(article->digestDescription);
    source->setText(article->sourceName);
}

void ReferenceReadItemImageCell::setModel(const QVariant& model) {
    ReferenceReadItemNoImageCell::setModel(model);
    // The base class has filled the labels already but doesn't pass the record on, so it is taken
    // out again for the picture.
    if (const auto article = refIn<Articles>(model)) image->setImageWithURL(article->digestPic, {});
}

void BookInfoItemCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto book = refIn<EbookInfo>(model);
    if (!book) return;
    showCoverOf(*book, *bookCover);
    bookTitle->setText(book->bookName);
    bookAuthor->setText(book->bookAuthor);
    bookSummary->setText(book->editorRecommend);
}

#include "moc_ArticleCells.cpp"
