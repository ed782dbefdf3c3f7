/*
 * Prepares a wallet tab, follows its business's total and starts the first load as soon as the
 * views are built.
 */
#include "app/UserCenter/Wallet/Pages/WalletListController.h"

void WalletListController::buildData() {
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 110;
    // Needs the business to be there already: list() is null without one, and the total would go
    // unnoticed.
    connect(list(), &WalletListBusiness::totalChanged, this, [this] { totalCountChanged(); });
}

void WalletListController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    tableView->allowsSelection = false; // the rows only tell
    setEnableRefreshAccessory(true);
    loadData({});
}

QString WalletListController::totalCountNumber() { return list() ? list()->total() : QString(); }

#include "moc_WalletListController.cpp"
