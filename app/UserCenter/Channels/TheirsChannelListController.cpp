/*
 * Fetches another user's channels page by page and shows them in a table. The business turns an
 * answer into cell view models and a cursor, the base class's proxy feeds these to the table, and
 * a tap leads from the row's model to the channel's page. buildData has to hand over the business
 * before buildUI runs, since buildUI ends by starting the first load. That load, with an empty
 * cursor, is also what a refresh repeats.
 */
#include "app/UserCenter/Channels/TheirsChannelListController.h"

#include "app/Links/ChannelPages.h"
#include "app/ZQ50API/Channel/MyChannels.h"
#include "app/ZQ50UI/Motion/InvisibleRefresh.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQPersonalChannelListCell)
REGISTER_CLASS(TheirsChannelListController)

AsyncTask<> ZQTheirsGetChannelListBusiness::getPersonalChannelListWithCreateDate(const QVariant& createDate,
                                                                                 const QString& userPubId) {
    // The row's layout depends on whether the channel is marked isMine. The creation date of the
    // last row becomes the cursor for the next page.
    const auto read = [](const Ref<PersonalChannelListRequest>& answer) {
        CellViewModels rows;
        QVariant last;
        for (const auto& channel : answer->channelList) {
            rows << ZQ50TableViewCellViewModel::modelWithNib(
                channel->isMine ? "OwnPersonalChannelListCell" : "ZQPersonalChannelListCell", channel);
            last = channel->createDate;
        }
        // A full page counts as a sign that more may follow: were channelsPerPage 20, then 20 rows
        // would leave the list open and 19 would end it.
        return ListPart::byCursor(rows, rows.size() >= ZQ50API::channelsPerPage, last);
    };
    // An empty createDate turns into an empty text, which asks for the first page.
    return loadPage(createDate, ZQ50API::fetchChannelListWithCreateDate(createDate.toString(), userPubId),
                    read);
}

void ZQPersonalChannelListCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto channel = refIn<PersonalChannelListModel>(model);
    // A model of another type has reached the base class by now, but the picture and the texts
    // stay as they were.
    if (!channel) return;
    photoView->setImageWithURL(channel->imageURL, UIImage());
    titleLabel->setText(channel->title);
    briefLabel->setText(channel->brief);
}

UIScrollView* TheirsChannelListController::scrollView() {
    // The table comes with the view, so the view is loaded first for a caller who asks before the
    // page has been shown.
    loadViewIfNeeded();
    return tableView.get();
}

void TheirsChannelListController::buildData() {
    // Set ahead of the base class's buildData, so that the base can already rely on it; the proxy
    // is touched after that call.
    business = channelListBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 95;
}

void TheirsChannelListController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    // The empty header keeps room free above the first row. The prompt is moved with the same
    // headerRoomOf, so the two have to change together.
    tableView->setTableHeaderView(make<UIView>(QRectF(0, 0, view()->width(), headerRoomOf(*this))));
    setEnableRefreshAccessory(true);
    loadData({});
}

void TheirsChannelListController::buildUI_AddRefreshAccessory() {
    // The callback may outlive the page. The QPointer is then null and a late refresh does
    // nothing.
    addInvisibleRefreshWithCallback(tableView.get(), [page = QPointer(this)] {
        if (page) page->loadData({});
    });
}

void TheirsChannelListController::loadData(const QVariant& cursor) {
    const AsyncTask<> load = channelListBusiness->getPersonalChannelListWithCreateDate(cursor, userPubId);
    // A running refresh is the sign of loading already, so showLoading is left out then. The
    // continuation below ends the refresh without looking at the result, and also after loads that
    // no refresh began.
    if (!isInvisibleRefreshing(tableView.get())) showLoading(load);
    load.continueWith(
        this, [this](const AsyncTask<>&) { invisibleRefreshComponent(tableView.get())->endRefreshing(); });
}

void TheirsChannelListController::showPromptViewForPromptType(int code) {
    // The base class has to put up the prompt first, as the next line moves it.
    ZQTableContentWithProxyViewController::showPromptViewForPromptType(code);
    movePromptIntoScrollView(*this, headerRoomOf(*this));
}

ZQPromptMetadata TheirsChannelListController::promptMetadataForError(int code) {
    // Codes other than emptyResult get empty metadata, so this page words just the empty list.
    if (code != emptyResult) return {};
    return {"blank_wodedushu_shuba_pindao", "Ta暂时没有订阅过频道哦~"};
}

void TheirsChannelListController::handleTableCellEvent(const CellEvent& event) {
    const auto channel = refIn<PersonalChannelListModel>(proxy->viewModelAtIndexPath(event.indexPath)->model);
    openChannelPage(channel->channelId);
}

#include "moc_TheirsChannelListController.cpp"
