/*
 * Fills one reusable table cell from three kinds of record. Binding first puts the cell back to a
 * neutral state, with no prices, promotion or download button, then hands the record to the part
 * for a shelf, store or cloud book. These share the same small setters for cover, texts, prices
 * and promotion, and what a kind of book doesn't set stays as the reset left it.
 */
#include "app/Search/Cells/SearchBookCell.h"

#include "app/Search/Cells/SearchBookPrices.h"
#include "app/ZQ50API/Shelf/CloudBooks.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIScreen.h"

REGISTER_CLASS(SearchBookCell)

namespace {
// From the currency's sign on.
NSAttributedString struckPrice(const QString& text) {
    // The struck part starts at the sign: "原价：￥30" gets the line through "￥30" and its caption
    // stays clear. Without the sign indexOf gives -1, and mid(-1) is the whole text.
    return ZQAttributedStringWithAttributes(
        text, text.mid(text.indexOf("￥")),
        {{NSStrikethroughStyleAttributeName, 1}, {NSStrikethroughColorAttributeName, QColor(153, 153, 153)}});
}

bool isElectronic(qint64 mediaType) {
    return mediaType == MediaType::EBook || MediaType::isReadByChapter(mediaType);
}
}

void SearchBookCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    // A null model leaves the views as they are, once the base class has taken it.
    if (model.isNull()) return;
    setCoverSize(84, 120);
    // A reused cell still shows its last book, so these calls hide what the new one may not set.
    showDownloadState({});
    showPrices({});
    handlePromotionList({});

    const auto shelfBook = refIn<ZQEBook>(model);
    // One of the two cover views is visible at a time: the shelf's for a ZQEBook, the plain one
    // for anything else.
    shelfCoverView->setHidden(!shelfBook);
    coverView->setHidden(bool(shelfBook));
    if (shelfBook) showShelfBook(*shelfBook);
    if (const auto book = refIn<SearchMediaPaperList>(model)) showStoreBook(*book);
    if (const auto book = refIn<ZQCloudBook>(model)) showCloudBook(*book);
}

void SearchBookCell::showStoreBook(const SearchMediaPaperList& book) {
    const int type = book.medType.toInt();
    const bool isPaper = type == MediaType::Paper;
    // Printed books get a square cover instead of 84 x 120: 84 a side on screens up to 320 wide,
    // 110 on wider ones.
    const double side = UIScreen::mainScreen().bounds().width() <= 320 ? 84 : 110;
    if (isPaper) setCoverSize(side, side);
    showCover(book.mediaPic.toString(), isPaper);
    showTexts(book.title, book.author, book.publisher.trimmed(), isElectronic(type) ? "电子书" : "纸书");
    showPrices(SearchBookPrices(book));
    handlePromotionList(book.promotionList);
}

void SearchBookCell::showShelfBook(const ZQEBook& book) {
    shelfCoverView->showBook(book);
    // An imported book shows no download picture, whatever its state.
    if (!book.imported && book.downloadState < ZQEBook::Downloaded) showDownloading();
    showTexts(book.name, book.author, book.press, "电子书");
    handlePromotionList(book.promotionList);
}

void SearchBookCell::showCloudBook(const ZQCloudBook& book) {
    const bool isPaper = book.mediaType == MediaType::Paper;
    showCover(book.coverPic, isPaper);
    showDownloadState("xiazaiyun");
    showTexts(book.title, book.authorPenname, book.descs,
              isElectronic(book.mediaType) ? "电子书"
              : isPaper                    ? "纸书"
                                           : "");
}

// Printed books lie on a white square, whose edge carries the flag.
void SearchBookCell::showCover(const QString& address, bool isPaper) {
    coverView->setBorderWidth(isPaper ? Look::hairline : 0);
    coverView->setFlagHidden(!isPaper);
    coverView->setImageWithURL(address, UIImage::imageNamed("bookcover-168x240"));
}

void SearchBookCell::setCoverSize(double width, double height) {
    bookCoverWidth->setConstant(width);
    bookCoverHeight->setConstant(height);
}

void SearchBookCell::showTexts(const QString& name, const QString& author, const QString& description,
                               const QString& type) {
    bookNameLabel->setText(name);
    authorLabel->setText(author);
    descriptionLabel->setText(description);
    bookTypeLabel->setText(type);
    bookTypeLabel->setHidden(type.isEmpty());
}

void SearchBookCell::showDownloadState(const QString& image) {
    downLoadButton->setHidden(image.isEmpty());
    downLoadButton->setBackgroundImage(image.isEmpty() ? UIImage() : UIImage::imageNamed(image));
}

void SearchBookCell::showPrices(const SearchBookPrices& prices) {
    // Each view hides on its own empty value, so a default SearchBookPrices clears them all.
    // price_paperBook gets no text here and just follows the printed price.
    price_currentPrice->setHidden(prices.current.isEmpty());
    price_currentPrice->setAttributedText(
        ZQAttributedStringWithColor(prices.current, SearchBookPrices::eBookCaption, QColor(102, 102, 102)));
    price_paperBook->setHidden(prices.printed.isEmpty());
    price_originalPrice->setHidden(prices.printed.isEmpty());
    price_originalPrice->setAttributedText(struckPrice(prices.printed));
    mobileOnlyImageView->setHidden(!prices.isMobileOnly);
}

void SearchBookCell::handlePromotionList(const QVariantList& promotions) {
    const QString before = SearchBookPrices::beforePromotion(promotions);
    originPriceLabel->setHidden(before.isEmpty());
    originPriceLabel->setAttributedText(struckPrice(before));
    // The offset is 71 while the mobile-only picture is visible and 0 while it is hidden.
    originPriceConstraint->setConstant(mobileOnlyImageView->isHidden() ? 0 : 71);

    // The corner picture comes from the first promotion, whatever its type, while the struck price
    // comes from the first one for a limited time. An empty list gives an empty map and so no
    // picture.
    const QString picture = promotions.value(0).toMap()["promotionPic"].toString();
    rightConnerImageView->setHidden(picture.isEmpty());
    if (!picture.isEmpty()) rightConnerImageView->setImageWithURL(picture);
}

#include "moc_SearchBookCell.cpp"
