/*
 * Gives the checkout pages their common table settings, first load and handling of taps. An event
 * goes either to the option cell it came from or, by way of its index path, to handleRowEvent of
 * the subclass.
 */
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
        // A tap on the row of a switch changes nothing; the switch itself has to be used.
        if (!qobject_cast<ZQ50CheckedSwitchTableViewCell*>(option)) option->check();
        return;
    }
    if (const auto row = proxy->viewModelAtIndexPath(event.indexPath)) handleRowEvent(*row, event);
}

// The cart below has given its books to the order, so nobody goes back to it either.
void CheckoutController::giveWayTo(const Ref<UIViewController>& next) {
    QList<ZQRoute::Page> stack = ZQRoute::route().controllerAfterFold();
    // This page goes first, so that a cart right below it becomes the last: home, cart and this
    // page turn into home and the next page.
    stack.removeIf([this](const ZQRoute::Page& page) { return page == this; });
    if (!stack.isEmpty() && stack.last()->inherits("CartController")) stack.removeLast();
    ZQRoute::route().navigationController()->setViewControllers(stack << next, true);
}

#include "moc_CheckoutController.cpp"
