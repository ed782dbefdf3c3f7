/*
 * Sets up what feed pages share, after the base class has built its part. Taps go to the push
 * handler first, and what it leaves may be the empty row's wish to load again. Scrolling is passed
 * on to the floating button, where there is one.
 */
#include "app/Home/Feed/FeedController.h"

#include "app/Home/Entries/HomeNotificationEmptyCell.h"
#include "app/Services/Posting/Deletions.h"

void FeedController::buildData() {
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 260;
    proxy->delegate = this;
    dropDeleted(*this);
}

void FeedController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
}

void FeedController::handleTableCellEvent(const CellEvent& event) {
    if (pushHandler->handleFeedCellEvent(event)) return;
    // The cast gives null for other cells, so an event of theirs with the same number does not
    // reload the page.
    if (qobject_cast<HomeNotificationEmptyCell*>(event.cell.get()) &&
        event.number == HomeNotificationEmptyCell::Refresh)
        loadData({});
}

void FeedController::showPromptViewForPromptType(int code) {
    if (proxy->cellViewModels.isEmpty())
        ZQTableContentWithProxyViewController::showPromptViewForPromptType(code);
}

void FeedController::scrollViewDidScroll(UIScrollView*) {
    if (strategyBtn) strategyBtn->followList(*tableView);
}

#include "moc_FeedController.cpp"
