#pragma once

#include "platform/ui/UIButton.h"

class BookViewModel;

// At the foot of a book's page: collects, shares, adds to the cart, and buys a paper book at once.
class BookDetailToolbar : public UIView {
    Q_OBJECT
    FIELD(Ref<UIButton>, collectButton)
    FIELD(Ref<UIButton>, cartButton)
    FIELD(Ref<UIButton>, buyButton)
    FIELD(Ref<NSLayoutConstraint>, buyingWidth) // of the room for the last two
public:
    using UIView::UIView;
    void show(const BookViewModel& book, bool isInCart);
};
