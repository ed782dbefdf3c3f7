/*
 * Sets the toolbar's titles, visibility and width from the book and its cart state.
 */
#include "app/BookStore/Detail/Page/BookDetailToolbar.h"

#include "app/Services/StoreBooks/BookViewModel.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(BookDetailToolbar)

void BookDetailToolbar::show(const BookViewModel& book, bool isInCart) {
    setHidden(false);
    collectButton->setSelected(book.isCollect());
    cartButton->setHidden(book.isEbook && !book.canAddToCart() && !isInCart);
    cartButton->setTitle(isInCart ? "已在购物车" : "加入购物车");
    buyButton->setHidden(book.isEbook);
    buyButton->setTitle(book.isPreSale() ? "立即预订" : "立即购买");
    for (UIButton* button : {cartButton.get(), buyButton.get()})
        button->setEnabled(book.canAddToCart());
    // An e-book that can't be added and isn't in the cart gets 0, one with a visible cart button
    // 150, and a paper book, with both buttons, 204.
    buyingWidth->setConstant(cartButton->isHidden() ? 0 : buyButton->isHidden() ? 150 : 204);
    cartButton->superview()->setNeedsLayout();
}

#include "moc_BookDetailToolbar.cpp"
