/*
 * Applies gift-card money and coupons to an order through the order page's business. Row events
 * become requests, which all pass through change: a flow in the answer rebuilds the order's rows,
 * and an answer without one emits edited instead. Using something closes the page, while
 * cancelling leaves it open.
 */
#include "app/Cart/OrderOptions/DiscountMethodController.h"

#include "app/Cart/OrderOptions/DiscountMethodCodeCell.h"
#include "app/Links/UserPages.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(DiscountMethodController)

Signal<CellViewModels> DiscountMethodController::tableViewDataSourceSignal() {
    // The business outlives this page, so rows from an earlier visit are cleared before the table
    // is bound to them.
    orderBusiness().setDiscountMethodsViewModels({});
    return cellViewModelsOf(business.get(), "discountMethodsViewModels");
}

void DiscountMethodController::handleRowEvent(const ZQ50TableViewCellViewModel& row, const CellEvent& event) {
    if (event.number == CellEvent::Selected) return;
    if (const auto kind = refIn<PayPatten>(row.model)) return activate(*kind);
    if (const auto coupon = refIn<Coupon>(row.model)) {
        // The mark is read as it stands after the tap: checked means use this coupon, unchecked
        // means cancel it.
        if (coupon->checked()) return applyAndClose(orderBusiness().useCouponWithCode(coupon->couponCode));
        return void(change(orderBusiness().cancelUseCoupon()));
    }
    if (event.number == DiscountMethodCodeCell::Withdraw)
        return withdrawGiftCard(refIn<GetZqMoneyListRequest>(row.model));
    // The typed amount is read from the cell, as the model holds only what is already used.
    if (const auto* cell = qobject_cast<DiscountMethodCodeCell*>(event.cell.get()))
        applyAndClose(orderBusiness().useGiftCardWithAmount(cell->amount()));
}

void DiscountMethodController::activate(const PayPatten& kind) {
    activateCard(kind.key == PayPatten::Coupons ? CardKind::Ticket : CardKind::GiftCard)
        .then(this, [this](Nothing) { loadData({}); });
}

AsyncTask<> DiscountMethodController::change(const OrderBusiness::NewFlow& request) {
    return keepWhile(this, coverScreenWhile(this, request))
        .then(this,
              [this](const auto& flow) {
                  if (!flow) return void(emit orderBusiness().edited());
                  orderBusiness().genaratorViewModels(flow);
              })
        .continueWithError(this, [this](const AsyncTask<>&) { orderBusiness().checkCouponInUse(); });
}

void DiscountMethodController::applyAndClose(const OrderBusiness::NewFlow& request) {
    change(request).then(this, [this](Nothing) { ZQRoute::route().popView(this); });
}

void DiscountMethodController::withdrawGiftCard(const Ref<GetZqMoneyListRequest>& money) {
    change(orderBusiness().cancelUseGiftCard()).then(this, [this, money](Nothing) {
        // The row shares this model, so a reload is enough to show the field open again, without
        // another request.
        money->used = 0;
        tableView->reloadData();
    });
}

#include "moc_DiscountMethodController.cpp"
