/*
 * Shows the readers nearby and lets a user withdraw the own location. Every load goes through
 * follow, whether it comes from loadData or from a position found after a failure, and follow sets
 * the error, the button and the paging. The withdrawal button is taken from the navigation item
 * once, then hidden by most prompts and put back by the next successful load.
 */
#include "app/Discover/Nearby/DiscoverNearbyController.h"

#include "app/Common/UserInfo.h"
#include "app/Links/UserPages.h"
#include "app/ZQ50API/Discover/DiscoverActions.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Category/ShownName.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(DiscoverNearbyListItemCell)
REGISTER_CLASS(DiscoverNearbyController)

void DiscoverNearbyListItemCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto reader = refIn<DiscoverNearbyListItemModel>(model);
    if (!reader) return;
    headView->setImageWithURL(reader->thumb, UIImage::imageNamed("avatar_90x90"));
    name->setText(shownName(reader->nickname));
    // Without a gender the image is emptied, so that a reused cell doesn't keep the sign of
    // another reader.
    sex->setImage(reader->gender.isEmpty() ? UIImage() : UIImage::imageNamed(reader->gender));
    distance->setText(reader->distance);
    signBkView->setHidden(reader->introduct.isEmpty());
    // Line breaks and runs of spaces in the text become single spaces.
    signInfo->setText(reader->introduct.simplified());
}

void DiscoverNearbyController::buildData() {
    business = nearby;
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 100;
    // The business sends this before the rows of a first page, so the old rows go just before the
    // new ones come.
    connect(nearby.get(), &DiscoverNearbyBusiness::willStartOver, this, [this] { proxy->reset(); });
    connect(nearby.get(), &DiscoverNearbyBusiness::foundAfterFailure, this,
            [this] { follow(nearby->getNearbyPeople(0)); });
}

void DiscoverNearbyController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    setEnableRefreshAccessory(true);
    // For a guest withdrawal stays null, and the next line then removes the button from the bar.
    if (UserInfo::isUserLogin()) withdrawal = navigationItem()->rightBarButtonItem();
    navigationItem()->setRightBarButtonItem(withdrawal);
    loadData({});
}

void DiscoverNearbyController::loadData(const QVariant& cursor) {
    // The cursor is the number of rows already shown; an empty one gives 0 and so the first page.
    follow(nearby->loadPepleInfo(cursor.toInt()));
}

void DiscoverNearbyController::follow(const AsyncTask<>& load) {
    showLoading(load);
    load.continueWith(this, [this](const AsyncTask<>& ended) {
        // A failure to find the position isn't set as the error by the business, so it is handed
        // over here for the prompt to appear.
        if (ended.error() == LocationFix::failure()) nearby->setError(ended.takeError());
        if (!ended.succeeded()) return;
        navigationItem()->setRightBarButtonItem(withdrawal);
        // The start of the next page is counted from the whole table, while the model holds only
        // the last page. With pages of twenty, a full first page gives 20 and more to load; seven
        // further rows give 27 and end the list.
        setBegin(proxy->cellViewModels.size());
        setHasMoreData(nearby->model().value<CellViewModels>().size() == DiscoverNearbyListRequest::fullPage);
    });
}

void DiscoverNearbyController::showPromptViewForPromptType(int code) {
    // Others may still see where the user was before.
    if (code != LocationFix::failure().code && code != DiscoverNearbyBusiness::nobodyIsNear)
        navigationItem()->setRightBarButtonItem(nullptr);
    ZQTableContentWithProxyViewController::showPromptViewForPromptType(code);
}

ZQPromptMetadata DiscoverNearbyController::promptMetadataForError(int code) {
    const Error noPlace = LocationFix::failure();
    if (code == noPlace.code) return {"network_server_error", noPlace.message, refreshAnswer()};
    if (code == DiscoverNearbyBusiness::nobodyIsNear)
        return {"blank_wodedushu_shuyou", "附近还没有书友", refreshAnswer()};
    if (code != DiscoverNearbyBusiness::locationIsOff) return {};
    // No refresh answer is offered here, only the way to the phone's settings.
    return {"network_server_error",
            "请在[设置]->[隐私]->[定位服务]中打开Velmora读书的定位服务来查找附近的人"};
}

void DiscoverNearbyController::handleTableCellEvent(const CellEvent& event) {
    const auto row = proxy->viewModelAtIndexPath(event.indexPath);
    // Any event of a cell opens the reader's page, provided the row is still in the table.
    if (row) openPersonalPage(refIn<DiscoverNearbyListItemModel>(row->model)->userId);
}

void DiscoverNearbyController::alertClearLocation() {
    askOnSheet(this, "清除位置并退出后，其他人就无法看到你了，确认清除吗？",
               {{"确定", [this] { withdraw(); }}, {"取消"}});
}

void DiscoverNearbyController::withdraw() {
    // The page closes only after the location was cleared. If that fails, the user stays here and
    // can try again.
    coverScreenWhile(this, nearby->nearbyClearLocation()).then(this, [this](Nothing) {
        ZQRoute::route().popView(this);
    });
}

#include "moc_DiscoverNearbyController.cpp"
