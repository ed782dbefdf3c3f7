#include "app/Cart/Order/CheckoutController.h"

#include "app/ZQ50UI/Options/ZQ50CheckedTableViewCell.h"
#include "app/ZQFramework/Route/ZQRoute.h"

void CheckoutController::buildData() {
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 50;
    proxy->showsWholeLists = true;
}

void CheckoutController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    loadData({});
}

void CheckoutController::handleTableCellEvent(const CellEvent& event) {
    auto* option = qobject_cast<ZQ50CheckedTableViewCell*>(event.cell.get());
    if (option && event.number == CellEvent::Selected) {
        if (!qobject_cast<ZQ50CheckedSwitchTableViewCell*>(option)) option->check();
        return;
    }
    if (const auto row = proxy->viewModelAtIndexPath(event.indexPath)) handleRowEvent(*row, event);
}

void CheckoutController::giveWayTo(const QString& link, const Params& parameters) {
    const ZQRoute::Page self(this);
    ZQRoute::route().presentViewWithURL(link, parameters, [&](ZQRoute& route, UIViewController& next) {
        QList<ZQRoute::Page> stack = route.controllerAfterFold();
        stack.removeAll(self);
        route.navigationController()->setViewControllers(stack << ZQRoute::Page(&next), true);
    });
}

#include "moc_CheckoutController.cpp"
