#include "app/Home/Feed/FeedController.h"

#include "app/Discover/Notifications.h"
#include "app/Home/Entries/HomeNotificationEmptyCell.h"
#include "app/Home/Feed/FeedTargets.h"
#include "platform/core/NotificationCenter.h"

void FeedController::buildData() {
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 260;
    proxy->delegate = this;
    NotificationCenter::shared().addObserver(
        this, QuitChapterDetailNotification,
        [this](const Notification& news) { showCountsOfArticle(news.userInfo); });
}

// What was done on its page.
void FeedController::showCountsOfArticle(const QVariantMap& left) {
    for (int row = 0; row < proxy->cellViewModels.size(); ++row) {
        const FeedTargets item = FeedTargets::of(proxy->cellViewModels[row]->model);
        if (!item.praised || item.page != FeedTargets::Article || item.id != left["digestID"].toString())
            continue;
        Object& record = *item.praised;
        record.setValueForKey(left["comment"], item.commentCountKey);
        if (left["praise"].toBool() && !record.valueForKey("isPraise").toBool()) {
            record.setValueForKey(record.valueForKey(item.praiseCountKey).toLongLong() + 1,
                                  item.praiseCountKey);
            record.setValueForKey(1, "isPraise");
        }
        proxy->updateCellAtIndexPath({0, row});
    }
}

void FeedController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
}

void FeedController::handleTableCellEvent(const CellEvent& event) {
    if (pushHandler->handleFeedCellEvent(event)) return;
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
