/*
 * Declares the rows for bought e-books, for paper book orders and for the purchases of one e-book.
 * The last two fill their labels in setModel(). The e-book row reports which of its two parts was
 * tapped, and ZQMyBoughtEBookController opens the matching page.
 */
#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Widgets/ZQ50CoverView.h"
#include "platform/ui/UILabel.h"

// A BoughtEBookModel.
class ZQBoughtEBookCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
public:
    enum Event { PurchasesTapped, BookTapped };

private:
    Q_SLOT void openPurchases() { notifyEvent(PurchasesTapped); }
    Q_SLOT void openBook() { notifyEvent(BookTapped); }
};

// A BoughtPaperBookModel. Its first book stands for it.
class ZQBoughtPaperBookCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblBookTitle)
    FIELD(Ref<ZQ50CoverView>, imgBookCover)
    FIELD(Ref<UILabel>, lblStatus)
    FIELD(Ref<UILabel>, lblBoughtDate)
    FIELD(Ref<UILabel>, lblBookAmount)
    FIELD(Ref<UILabel>, lblTotalPrice)
public:
    // An order without items still shows its status, date and price.
    void setModel(const QVariant& model) override;
};

// An EBookDetailOrderModel.
class ZQMyEBookOrderDetailCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblTitle)
    FIELD(Ref<UILabel>, lblFirstPrice)
    FIELD(Ref<UILabel>, lblSecondPrice)
    FIELD(Ref<UIView>, seperateView)
    FIELD(Ref<UILabel>, lblOrderTime)
public:
    // Shows two prices at most, and a text for free when there is none.
    void setModel(const QVariant& model) override;
};
