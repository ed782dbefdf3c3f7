/*
 * Gathers what can lower the order's price, turns it into the rows of the discount page, and sends
 * the user's changes to the server. Loading stores the coupons, marks the one in use, then builds
 * the rows, in that order, because each step reads what the one before has set. Changes to a gift
 * card or coupon answer with a new flow, which is handed to the caller and not stored here;
 * changes to credits answer without one. The page needs a loaded orderDetail, which is read
 * without a null check.
 */
#include "app/Cart/Order/CheckoutRows.h"
#include "app/Cart/Order/OrderBusiness.h"
#include "app/ZQ50API/Block.h"
#include "platform/core/Log.h"

AsyncTask<> OrderBusiness::loadDiscountMethods() {
    const auto kinds = ask(ZQ50API::getDiscountMethods(), "discount kinds");
    const auto money = ask(ZQ50API::getGiftCardList(), "gift cards");
    const auto valid = ask(ZQ50API::getCouponListWithCartId(cartID, true), "coupons");
    const auto tip = ask(ZQ50API::tipForPromotion(), "discount tip");
    // The tip is joined with continueWith, so the page still loads when the tip fails. The other
    // three are joined with then: if one fails, the last step is skipped and the old rows stay.
    return tip.continueWith(this, [kinds](const auto&) { return kinds; })
        .then(this, [money](const auto&) { return money; })
        .then(this, [valid](const auto&) { return valid; })
        .then(this, [=, this](const auto&) {
            coupons = valid.result()->coupons;
            checkCouponInUse();
            buildDiscountMethodsViewModels(*kinds.result(), money.result(),
                                           tip.succeeded() ? tip.result()->message() : QString());
        });
}

void OrderBusiness::checkCouponInUse() {
    const QString inUse = orderDetail()->couponInUse();
    // The group is made anew from the current coupons, so it has to be rebuilt whenever that list
    // is replaced.
    couponGroup = CheckoutRows::choiceAmong(
        coupons, [&](const Coupon& coupon) { return coupon.couponCode == inUse; }, OptionGroup::none);
}

void OrderBusiness::buildDiscountMethodsViewModels(const GetDiscountPatternRequest& kinds,
                                                   const Ref<GetZqMoneyListRequest>& money,
                                                   const QString& tips) {
    CellViewModels rows;
    // Gift cards go in front whatever order the server uses: coupons followed by gift cards still
    // gives gift card rows, coupon rows, tip. An unknown kind is logged and gets no row.
    for (const Ref<PayPatten>& kind : kinds.payPatten) {
        if (kind->key == PayPatten::Coupons)
            rows += couponRows(kind);
        else if (kind->key == PayPatten::GiftCards)
            rows = giftCardRows(kind, money) + rows;
        else
            LogWarning("不支持的优惠类型:%1", kind->key);
    }
    rows << CheckoutRows::row("DiscountMethodTipCell", QVariantMap{{"tips", tips}});
    setDiscountMethodsViewModels(rows);
}

CellViewModels OrderBusiness::giftCardRows(const Ref<PayPatten>& kind,
                                           const Ref<GetZqMoneyListRequest>& money) const {
    using namespace CheckoutRows;
    // couponAmount counts as gift card money only while a gift card is in use; otherwise 0 is
    // shown.
    money->used = orderDetail()->usesGiftCard() ? orderDetail()->couponAmount : 0;
    // No more than the order costs, and no more than is left: 50 left on an order of 80 gives 50,
    // on an order of 30 it gives 30.
    money->orderAmount = std::min(money->remainingSumRMB, orderDetail()->total);
    CellViewModels rows{row("DiscountMethodHeaderCell", kind), row("DiscountMethodCodeCell", money), gap()};
    for (const auto& each : rows)
        each->isStill = true; // only its field and buttons are tapped
    return rows;
}

CellViewModels OrderBusiness::couponRows(const Ref<PayPatten>& kind) const {
    using namespace CheckoutRows;
    CellViewModels rows{row("DiscountMethodHeaderCell", kind)};
    if (coupons.isEmpty()) return rows << row("DiscountMethodCouponCell-None");
    return block(rows << rowsFor("DiscountMethodCouponCell", coupons));
}

QString OrderBusiness::firstSequenceId() const {
    const Ref<OrderList> order = orderDetail()->firstOrder();
    return order ? order->orderSequenceId : QString();
}

OrderBusiness::NewFlow OrderBusiness::flowAfter(const ZQ50API::DiscountChange& change) {
    // The step touches no member, so it needs no owner.
    return ask(change).then(nullptr, [](const Ref<DiscountChangeRequest>& answer) { return answer->result; });
}

OrderBusiness::NewFlow OrderBusiness::useGiftCardWithAmount(double amount) {
    return flowAfter(ZQ50API::useGiftCardWithCartId(cartID, amount, firstSequenceId()));
}

OrderBusiness::NewFlow OrderBusiness::cancelUseGiftCard() {
    return flowAfter(ZQ50API::cancelGiftCardWithCartId(cartID, firstSequenceId()));
}

OrderBusiness::NewFlow OrderBusiness::useCouponWithCode(const QString& code) {
    return flowAfter(ZQ50API::useCouponWith(code, cartID, firstSequenceId()));
}

OrderBusiness::NewFlow OrderBusiness::cancelUseCoupon() {
    return flowAfter(ZQ50API::cancelCouponWithCartId(cartID));
}

AsyncTask<> OrderBusiness::useCredit() {
    // The answer carries no flow, so the caller must load the order again to see the new total.
    return ask(ZQ50API::useCreditWithCartId(cartID, orderDetail()->pointAmount));
}

AsyncTask<> OrderBusiness::cancelUseCredit() { return ask(ZQ50API::cancelCreditWithCartId(cartID)); }
