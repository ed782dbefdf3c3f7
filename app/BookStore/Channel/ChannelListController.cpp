/*
 * Lists the channels of one column, twenty at a time, and opens the page of the one tapped. The
 * business turns each answer into rows and publishes the column's name, which the controller takes
 * as its title. Follow and unfollow notifications change the counts in the rows already loaded,
 * without another request. Each row holds a ChannelList, and both the tap and the counting rely on
 * that.
 */
#include "app/BookStore/Channel/ChannelListController.h"

#include "app/Links/ChannelPages.h"
#include "app/Links/Columns.h"
#include "app/Services/Following/Notifications.h"
#include "app/ZQ50API/Channel/ChannelActions.h"
#include "app/ZQFramework/Controller/SMPXViewController.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ChannelListController)

AsyncTask<> ChannelListBusiness::loadColumnWithCode(const QString& code, const QVariant& cursor) {
    constexpr int pageSize = 20;
    // A null cursor gives 0, the start of the column.
    const int start = cursor.toInt();
    // Both ends are included: start 20 asks for 20 to 39.
    const auto request = ZQ50API::fetchChannelColumn(code, start, start + pageSize - 1);
    return loadPage(cursor, request, [=, this](const Ref<ChannelColumnRequest>& answer) {
        setColumnName(answer->name);
        CellViewModels rows;
        for (const Ref<ChannelList>& channel : answer->channelList)
            rows << ZQ50TableViewCellViewModel::modelWithNib("ChannelListCell", channel);
        // With a total of 45, the page from 20 ends at 40 and more follows; the one from 40 brings
        // 5 rows, reaches 45 and is the last.
        return ListPart::byOffset(rows, start + rows.size() < answer->total);
    });
}

void ChannelListController::buildData() {
    business = column;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 104;
    // Connected before buildUI loads, so the name in the first answer reaches the title.
    connect(column.get(), &ChannelListBusiness::columnNameChanged, this,
            [this] { setTitle(column->columnName()); });
    for (const QString& name : {FollowChannelNotification, UnfollowChannelNotification})
        NotificationCenter::shared().addObserver(this, name, [this](const Notification& news) {
            countFollower(news.userInfo["channelID"].toString(),
                          news.name == FollowChannelNotification ? 1 : -1);
        });
}

void ChannelListController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
    loadData({});
}

// In a pager the bar is its parent's.
UIView* ChannelListController::navigationBarBackground() {
    // The cast also gives null when there is no parent, and a page that stands alone then keeps
    // its own bar.
    if (qobject_cast<SMPXViewController*>(parentViewController())) return nullptr;
    return ZQTableContentWithProxyViewController::navigationBarBackground();
}

void ChannelListController::loadData(const QVariant& cursor) {
    showLoading(column->loadColumnWithCode(channelCode, cursor));
}

ZQPromptMetadata ChannelListController::promptMetadataForError(int code) {
    // Only an empty column gets its own words; other codes return an empty prompt.
    if (code != emptyResult) return {};
    return {"blank_shuba", "这里还没有频道", refreshAnswer()};
}

void ChannelListController::handleTableCellEvent(const CellEvent& event) {
    if (const auto row = proxy->viewModelAtIndexPath(event.indexPath))
        openChannelPage(QString::number(refIn<ChannelList>(row->model)->channelId));
}

void ChannelListController::countFollower(const QString& channelId, int change) {
    // Goes through all loaded rows without stopping at a match, so a channel listed twice is
    // counted in both places.
    for (int row = 0; row < proxy->cellViewModels.size(); ++row) {
        const auto channel = refIn<ChannelList>(proxy->cellViewModels[row]->model);
        if (channel->channelId != channelId.toLongLong()) continue;
        // A count of 0 stays 0 after an unfollow, rather than turning into -1.
        channel->subNumber = std::max<qint64>(0, channel->subNumber + change);
        proxy->updateCellAtIndexPath({0, row});
    }
}

#include "moc_ChannelListController.cpp"
