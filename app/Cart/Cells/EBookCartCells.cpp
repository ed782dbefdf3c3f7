/*
 * Fills the rows of the e-book cart: a book, the heading of a promotion and the line that closes
 * it. Each setModel calls the base first, which ends what the cell followed before, and then
 * follows the texts that can change while the row shows.
 */
#include "app/Cart/Cells/EBookCartCells.h"

#include "app/Cart/Carts/CartViewModels.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(BookCartCell)
REGISTER_CLASS(EbookCartSectionCell)
REGISTER_CLASS(EbookCartPromotionEndCell)

void BookCartCell::setModel(const QVariant& model) {
    CheckedCartCell::setModel(model);
    // Both colours are set, since a reused cell may still have the other.
    if (const auto book = refIn<Products>(model))
        setBackgroundColor(book->isPromotion ? QColor(254, 247, 234) : Look::surface());
}

void EbookCartSectionCell::setModel(const QVariant& model) {
    CheckedCartCell::setModel(model);
    const auto section = refIn<EBookCartSection>(model);
    if (!section) return;
    lblTitle->setText(section->promotionInfo->shortName);
    follow(section->promotionInfo.get(), "headPromotionDesc",
           [this](const QVariant& text) { lblContent->setText(text.toString()); });
}

void EbookCartPromotionEndCell::setModel(const QVariant& model) {
    CheckedCartCell::setModel(model);
    if (const auto promotion = refIn<PromotionModel>(model))
        follow(promotion.get(), "footPromotionDesc",
               [this](const QVariant& text) { lblContent->setText(text.toString()); });
}

#include "moc_EBookCartCells.cpp"
