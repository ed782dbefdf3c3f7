#pragma once

#include "app/ZQ50API/Order/OrderFlow.h"
#include "app/ZQ50UI/Options/OptionGroup.h"

// Coupons, gift-card money and points, as an order uses them. Amounts are yuan.

// A kind of discount.
class PayPatten : public ZQModel {
    Q_OBJECT
    FIELD(qint64, key)
    FIELD(QString, value)
    Q_PROPERTY(QString discountName READ discountName)
    Q_PROPERTY(QString prompt READ prompt)
public:
    enum Key { Coupons = 1001, GiftCards = 1002 };

    QString discountName() const {
        return key == Coupons ? "礼券" : key == GiftCards ? "礼品卡" : "暂时不支持";
    }
    QString prompt() const {
        return key == Coupons ? "添加新的礼券" : key == GiftCards ? "添加新的礼品卡" : "";
    }
};

class GetDiscountPatternRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<PayPatten>>, payPatten, "data.payPatten")
    JSON_FIELD(QString, tips, "data.tips")
};

class Coupon : public ZQModel, public ZQCheckableTableViewCellViewModel {
    Q_OBJECT
    OPTION_ITEM
    FIELD(QString, applyId)
    FIELD(QString, couponCode)
    FIELD(QString, couponMoney)
    FIELD(QString, endDate)
    FIELD(QString, isCurrentValid)
    FIELD(QString, mediumScopeId)
    FIELD(QString, memo)
    FIELD(QString, minprice)
    FIELD(QString, type)
    FIELD(qint64, usePlatform)
    Q_PROPERTY(QString couponPirce READ couponPirce)
    Q_PROPERTY(QString couponEndDate READ couponEndDate)
public:
    QString couponPirce() const { return QString::number(couponMoney.toDouble(), 'f', 2); }
    QString couponEndDate() const { return endDate.section(' ', 0, 0); }
};

class GetCouponsRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<Coupon>>, coupons, "data.result?")
};

// Coupons that an order brings.
class ReturnCouponInfo : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, name, "coupon_name")
    JSON_FIELD(double, worth, "face_value")
};

class ReturnCouponData : public ZQModel {
    Q_OBJECT
    FIELD(QList<Ref<ReturnCouponInfo>>, coupons)
    FIELD(double, worth)
    JSON_FIELD(qint64, numberOfCoupons, "coupon_count")
    JSON_FIELD(bool, firstOrder, "is_first_order")
};

class GetReturnCouponRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<ReturnCouponData>, couponData, "data.result?")
};

class GiftCard : public ZQModel {
    Q_OBJECT
};

class GetZqMoneyListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<GiftCard>>, giftCards, "data.moneyList")
    JSON_FIELD(double, remainingSumRMB, "data.remainingSumRMB")
    JSON_FIELD(double, used, "-")        // for this order
    JSON_FIELD(double, orderAmount, "-") // the most that can be
};

// The answer to using a coupon or gift-card money, and to taking either back.
class DiscountChangeRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<GetOrderFlowResult>, result, "data.result?")
};

namespace ZQ50API {
using DiscountChange = AsyncTask<Ref<DiscountChangeRequest>>;

AsyncTask<Ref<GetDiscountPatternRequest>> getDiscountMethods();

AsyncTask<Ref<GetZqMoneyListRequest>> getGiftCardList();
DiscountChange useGiftCardWithCartId(const QString& cartId, double amount, const QString& orderSequenceId);
DiscountChange cancelGiftCardWithCartId(const QString& cartId, const QString& orderSequenceId);

AsyncTask<Ref<GetCouponsRequest>> getCouponListWithCartId(const QString& cartId, bool isPaperBook);
DiscountChange useCouponWith(const QString& code, const QString& cartId, const QString& orderSequenceId);
DiscountChange cancelCouponWithCartId(const QString& cartId);
AsyncTask<Ref<GetReturnCouponRequest>> getReturnCouponWithOrderID(const QString& orderId,
                                                                  const QString& orderType);

AsyncTask<> useCreditWithCartId(const QString& cartId, double amount);
AsyncTask<> cancelCreditWithCartId(const QString& cartId);
}
