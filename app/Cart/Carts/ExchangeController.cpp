#include "app/Cart/Carts/ExchangeController.h"

#include "app/Cart/Carts/CartViewModels.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ExchangeController)

Schemes ExchangeController::schemes() const {
    return {{"gifts", {Scheme::Required, "NSArray"}}, {"command", {Scheme::Optional, "id"}}};
}

qint64 ExchangeController::checkedIndex() const {
    const auto chosen = std::ranges::find_if(gifts, [](const Ref<Gift>& gift) { return gift->selected(); });
    return chosen == gifts.end() ? std::numeric_limits<qint64>::max() : chosen - gifts.begin();
}

Signal<CellViewModels> ExchangeController::tableViewDataSourceSignal() {
    CellViewModels rows;
    for (const Ref<Gift>& gift : gifts)
        rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier("PaperBookCartCell", gift);
    const auto none = make<NoExchangeViewModel>();
    none->setIs_checked(checkedIndex() >= gifts.size());
    rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier("PaperBookCartCell-Empty", none);
    rows.last()->sep_visible = false;
    return Signal<CellViewModels>::just(rows);
}

void ExchangeController::handleTableCellEvent(const CellEvent& event) {
    if (!event.indexPath) return;
    const qint64 chosen = event.indexPath.row < gifts.size() ? event.indexPath.row : -1;
    if (command) command->execute(QVariant::fromValue(Tuple::of(chosen, checkedIndex())));
    ZQRoute::route().popView(this);
}

#include "moc_ExchangeController.cpp"
