/*
 * Lists the gifts of a promotion with a last row for choosing none, and hands the choice to
 * whoever opened the page. pickGift fills the gifts before it pushes the page and returns its
 * picked task, which a tap completes. Leaving without a choice cancels that task when the page is
 * destroyed.
 */
#include "app/Cart/Carts/ExchangeController.h"

#include "app/Cart/Carts/CartViewModels.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ExchangeController)

Schemes ExchangeController::schemes() const { return {{"gifts", {Scheme::Required, "NSArray"}}}; }

Signal<CellViewModels> ExchangeController::tableViewDataSourceSignal() {
    CellViewModels rows;
    for (const Ref<Gift>& gift : gifts)
        rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier(
            gift->stock > 0 ? "PaperBookCartCell" : "PaperBookCartCell_Stockout", gift);
    const auto none = make<NoExchangeViewModel>();
    none->setIs_checked(std::ranges::none_of(gifts, [](const Ref<Gift>& gift) { return gift->selected(); }));
    rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier("PaperBookCartCell-Empty", none);
    rows.last()->sep_visible = false;
    return Signal<CellViewModels>::just(rows);
}

void ExchangeController::handleTableCellEvent(const CellEvent& event) {
    if (!event.indexPath) return;
    // The row after the last gift lies outside the list, so value() gives null: with two gifts,
    // row 2 means none.
    const Ref<Gift> gift = gifts.value(event.indexPath.row);
    if (gift && gift->stock <= 0) return void(ZQHUD::alertWithMessage("这本换购书已经售完"));
    // The task is completed before the page goes, since the destructor cancels it.
    picked.complete(gift);
    ZQRoute::route().popView(this);
}

AsyncTask<Ref<Gift>> pickGift(const QList<Ref<Gift>>& gifts) {
    const auto page = make<ExchangeController>();
    page->gifts = gifts;
    ZQRoute::route().pushView(page);
    return page->picked;
}

#include "moc_ExchangeController.cpp"
