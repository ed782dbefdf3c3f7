#include "app/ZQ50API/Order/Discounts.h"

#include "app/ZQ50API/CacheKeys.h"

namespace {
double roundedToFen(double yuan) { return qRound64(yuan * 100) / 100.0; }

template <typename Answer = DiscountChangeRequest>
auto changeDiscount(const QString& action, const QString& cartId, QVariantMap parameters = {}) {
    parameters.insert({{"cartId", cartId}, {"version", "2"}});
    return ZQ50API::getKeyed<Answer>(action, parameters);
}
}

AsyncTask<Ref<GetDiscountPatternRequest>> ZQ50API::getDiscountMethods() {
    return getKeyed<GetDiscountPatternRequest>("getDiscountPattern", {});
}

AsyncTask<Ref<GetZqMoneyListRequest>> ZQ50API::getGiftCardList() {
    return getKeyed<GetZqMoneyListRequest>("getZqMoneyList", {});
}

ZQ50API::DiscountChange ZQ50API::useGiftCardWithCartId(const QString& cartId, double amount,
                                                       const QString& orderSequenceId) {
    return changeDiscount("useZqMoney", cartId,
                          {{"amount", roundedToFen(amount)}, {"order_sequence_id", orderSequenceId}});
}

ZQ50API::DiscountChange ZQ50API::cancelGiftCardWithCartId(const QString& cartId,
                                                          const QString& orderSequenceId) {
    return changeDiscount("cancelZqMoney", cartId, {{"order_sequence_id", orderSequenceId}});
}

AsyncTask<Ref<GetCouponsRequest>> ZQ50API::getCouponListWithCartId(const QString& cartId, bool isPaperBook) {
    return getKeyed<GetCouponsRequest>("getValidCoupon",
                                       {{"cartId", cartId}, {"isPaperBook", isPaperBook ? "true" : "false"}});
}

ZQ50API::DiscountChange ZQ50API::useCouponWith(const QString& code, const QString& cartId,
                                               const QString& orderSequenceId) {
    return changeDiscount("useCoupon", cartId,
                          {{"couponCode", code}, {"order_sequence_id", orderSequenceId}});
}

ZQ50API::DiscountChange ZQ50API::cancelCouponWithCartId(const QString& cartId) {
    return changeDiscount("cancelCoupon", cartId);
}

AsyncTask<Ref<GetReturnCouponRequest>> ZQ50API::getReturnCouponWithOrderID(const QString& orderId,
                                                                           const QString& orderType) {
    return getKeyed<GetReturnCouponRequest>("getReturnCoupon",
                                            {{"orderId", orderId}, {"orderType", orderType}});
}

AsyncTask<> ZQ50API::useCreditWithCartId(const QString& cartId, double amount) {
    return changeDiscount<ZQ50Request>("usePointMoney", cartId, {{"amount", roundedToFen(amount)}})
        .withoutValue();
}

AsyncTask<> ZQ50API::cancelCreditWithCartId(const QString& cartId) {
    return changeDiscount<ZQ50Request>("cancelPointMoney", cartId).withoutValue();
}

#include "moc_Discounts.cpp"
