#pragma once

#include "app/ZQ50API/Cart/EBookCart.h"
#include "app/ZQ50API/Cart/PaperCart.h"

// The paper cart's footer.
class PapertCartViewModel : public Object {
    Q_OBJECT
    FIELD(Ref<Global>, model) // null until the server has answered
    FIELD(bool, allItemSelected)
    Q_PROPERTY(QString amountText READ amountText)
    Q_PROPERTY(QString discount READ discount)
    Q_PROPERTY(QString selectedCount READ selectedCount)
public:
    qint64 selectItemsCount() const { return model ? model->product_count : 0; }
    QString amountText() const { return QString::number(model ? model->pay_amount : 0, 'f', 2); }
    QString discount() const { return QString::number(model ? model->total_money : 0, 'f', 2); }
    QString selectedCount() const {
        return selectItemsCount() ? QString("(%1)").arg(selectItemsCount()) : "";
    }
};

// The same in edit mode.
struct PapertCartEditViewModel {
    bool allItemsSelected = false;
    qint64 selectItemsCount = 0;
};

// The row above a product that comes with a choice of gifts.
class ExchangeGiftHeaderCellViewModel : public Object {
    Q_OBJECT
    FIELD(Ref<Promotion>, promotion)
    FIELD(Ref<Product>, product)
    Q_PROPERTY(QString exchange_price READ exchange_price)
public:
    QString exchange_price() const; // the lowest
};

// The last choice among the gifts: none.
class NoExchangeViewModel : public PaperBookCartCellViewModel {
    Q_OBJECT
};

// The row above the e-books that count towards the spend threshold.
class EBookCartSection : public Object {
    Q_OBJECT
    OBSERVED(bool, is_checked, setIs_checked) // all of them are
    FIELD(Ref<PromotionModel>, promotionInfo)
};

// The e-book cart's footer, about the checked books.
class CartTotal : public Object {
    Q_OBJECT
    FIELD(qint64, totalPrice) // in bells
    FIELD(qint64, totalProduct)
    FIELD(double, reducePrice) // in yuan
    FIELD(bool, allSelected)
    Q_PROPERTY(qint64 selectedCount READ selectedCount)
    Q_PROPERTY(QString total READ total)
    Q_PROPERTY(QString subTitle READ subTitle)
    Q_PROPERTY(QString thirdTitle READ thirdTitle)
public:
    qint64 selectedCount() const { return totalProduct; }
    qint64 payableBellAmount() const { return totalPrice - qRound64(reducePrice * 100); }
    QString total() const { return QString::number(payableBellAmount()); }
    QString totalRMB() const { return QString::number(payableBellAmount() / 100.0, 'f', 2); }
    QString subTitle() const;
    QString thirdTitle() const;

private:
    bool isReduced() const { return payableBellAmount() != totalPrice; }
};
