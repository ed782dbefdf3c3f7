/*
 * Turns a found book's price fields and promotions into the words a cell shows. The kind of book
 * decides which apply: e-books may have a printed price and be free or on promotion, paper books
 * show both prices, and serials and comics are priced in bells.
 */
#include "app/Search/Cells/SearchBookPrices.h"

#include "app/ZQFramework/Category/ZQ50Formater.h"

namespace {
bool isSamePrice(double a, double b) { return std::abs(a - b) < 0.0000001; }

std::optional<QVariantMap> limitedPromotionIn(const QVariantList& promotions) {
    constexpr int forLimitedTime = 102;
    for (const QVariant& promotion : promotions)
        if (promotion.toMap()["promotionType"].toInt() == forLimitedTime) return promotion.toMap();
    return {};
}

QString inBells(const SearchMediaPaperList& book) {
    if (book.priceUnit == "0") return "免费";
    // A book sold whole is priced at 100 bells to one of salePrice, so 12.5 reads "1250铃铛/本".
    if (book.isSupportFullBuy.toInt() == 1) return QString::number(book.salePrice * 100, 'f', 0) + "铃铛/本";
    return book.priceUnit + (book.medType.toInt() == MediaType::Comic ? "铃铛/话" : "铃铛/千字");
}
}

SearchBookPrices::SearchBookPrices(const SearchMediaPaperList& book) {
    const bool isExclusive = isSamePrice(book.lowestPrice, book.exclusivePrice);
    switch (book.medType.toInt()) {
    case MediaType::EBook:
        if (!isSamePrice(book.originalPrice, 0)) printed = ZQ50Formater::yuanText(book.originalPrice);
        // A free e-book leaves the switch before isMobileOnly is set, so it doesn't carry that
        // mark even when lowest and exclusive price are both 0.
        if (isSamePrice(book.lowestPrice, 0) || truthOf(book.freeBook)) {
            current = "免费";
            break;
        }
        current = (limitedPromotionIn(book.promotionList) ? "促销价：" : eBookCaption) +
                  ZQ50Formater::yuanText(book.lowestPrice);
        isMobileOnly = isExclusive;
        break;
    case MediaType::Paper:
        printed = ZQ50Formater::yuanText(book.originalPrice);
        current = ZQ50Formater::yuanText(book.lowestPrice);
        isMobileOnly = isExclusive;
        break;
    case MediaType::Serial:
    case MediaType::Comic:
        current = inBells(book);
    }
}

QString SearchBookPrices::beforePromotion(const QVariantList& promotions) {
    // Without such a promotion the map is empty, and the missing salePrice leads to a null string,
    // which hides the label.
    const QVariant price = limitedPromotionIn(promotions).value_or(QVariantMap()).value("salePrice");
    return price.isNull() ? QString() : "原价：" + ZQ50Formater::yuanText(price.toFloat());
}
