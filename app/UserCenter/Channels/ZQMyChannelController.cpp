/*
 * Fetches the channels of the user page by page and keeps their total. The total in an answer
 * decides whether another page follows, and its change signal updates the count that the page
 * displays. The page starts over from the first row when a channel is followed or unfollowed.
 * buildData connects these signals before buildUI starts the first load, so that the first
 * answer's total is not missed.
 */
#include "app/UserCenter/Channels/ZQMyChannelController.h"

#include "app/Links/ChannelPages.h"
#include "app/Services/Following/Notifications.h"
#include "app/ZQ50API/Channel/MyChannels.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQMyChannelCell)
REGISTER_CLASS(ZQMyChannelController)

AsyncTask<> ZQMyChannelBusiness::loadMyChannel(const QVariant& lastSubId) {
    // Whether this is the first page is noted when the request is made, as the answer does not
    // tell it.
    const auto read = [this, isFirst = lastSubId.isNull()](const Ref<MyChannelInfoRequest>& answer) {
        CellViewModels rows;
        QVariant last;
        for (const auto& channel : answer->channelList) {
            rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier(
                channel->isMine ? "MyOwnChannelCell" : "ZQMyChannelCell", channel);
            last = channel->subId;
        }
        // Counts the rows across pages, and a first page starts the count over. With a total of 45
        // and pages of 20, it goes 20, 40, 45, and the third page ends the list.
        rowCount = (isFirst ? 0 : rowCount) + rows.size();
        // Must precede the comparison below, which would otherwise use the total of an earlier
        // answer. A total that is not a number reads as 0 and so ends the list.
        setTotal(answer->total.toLongLong());
        return ListPart::byCursor(rows, rowCount < total(), last);
    };
    return loadPage(lastSubId, ZQ50API::loadMyChannelWithSubId(lastSubId.toString()), read);
}

void ZQMyChannelCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto channel = refIn<MyChannelModel>(model);
    // Another type of model leaves the icon and the texts unchanged.
    if (!channel) return;
    imgChannelIcon->setImageWithURL(channel->icon, UIImage::imageNamed("logo-pd-150x150"));
    lblChannelName->setText(channel->title);
    lblChannelDescription->setText(channel->brief);
}

void ZQMyChannelController::buildData() {
    business = channelBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 95;
    connect(channelBusiness.get(), &ZQMyChannelBusiness::totalChanged, this, [this] { totalCountChanged(); });
    // Either change can add or remove a row and alter the total, so the list is loaded anew
    // instead of being patched.
    for (const QString& change : {FollowChannelNotification, UnfollowChannelNotification})
        NotificationCenter::shared().addObserver(this, change, [this](const Notification&) { loadData({}); });
}

void ZQMyChannelController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
    loadData({});
}

ZQPromptMetadata ZQMyChannelController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    // Besides the picture and the text, an empty list offers a button that leads to the book
    // store.
    return {"blank_wodedushu_shuba_pindao",
            "世界那么大，不想来看看？",
            {"翻翻有趣频道", [] { ZQRoute::route().popToBookStore(); }}};
}

void ZQMyChannelController::handleTableCellEvent(const CellEvent& event) {
    const auto channel = refIn<MyChannelModel>(proxy->viewModelAtIndexPath(event.indexPath)->model);
    // The id is a number in this model, while openChannelPage takes a text.
    openChannelPage(QString::number(channel->channelId));
}

#include "moc_ZQMyChannelController.cpp"
