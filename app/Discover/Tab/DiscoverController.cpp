/*
 * Runs a tab with a fixed list of entries, whose rows are the enum values of DiscoverBusiness. The
 * entries are loaded with the view, while news about unread content is requested at each
 * appearance and written into the existing cell models when it arrives. Notifications switch the
 * dot on the tab, and a tapped cell is led to its page by row.
 */
#include "app/Discover/Tab/DiscoverController.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/SignInFirst.h"
#include "app/Common/TabBadgeBusiness.h"
#include "app/Common/UserInfo.h"
#include "app/Common/ZQ50AppSettings.h"
#include "app/Discover/Moments/DiscoverBookFriendMomentsController.h"
#include "app/Discover/Notifications.h"
#include "app/Discover/Tab/DiscoverListItemCell.h"
#include "app/Links/BarPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/UserPages.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(DiscoverController)

// The view is loaded only when the tab is chosen, which would be too late for the dot.
void DiscoverController::awakeFromNib() {
    ZQTableContentWithProxyViewController::awakeFromNib();
    auto& center = NotificationCenter::shared();
    center.addObserver(this, DiscoverAddTagOnHomePageNotification, [](const Notification&) {
        TabBadgeBusiness::showTabbarBadgeAtIndex(ZQRoute::Discover);
    });
    center.addObserver(this, DiscoverClearTagOnHomePageNotification, [](const Notification&) {
        TabBadgeBusiness::hideTabbarBadgeAtIndex(ZQRoute::Discover);
    });
}

void DiscoverController::buildData() {
    business = entries;
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 195;
    proxy->showsWholeLists = true;
    connect(entries.get(), &DiscoverBusiness::requestModelChanged, this, &DiscoverController::showCounts);
}

void DiscoverController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    loadData({});
}

// Loads only the fixed entries, so the cursor is ignored; the unread counts have their own request
// in viewWillAppear.
void DiscoverController::loadData(const QVariant&) { entries->loadDefaultData(); }

void DiscoverController::viewWillAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewWillAppear(animated);
    entries->getNoReadCount();
    // The user is now looking at the tab, so its dot goes at once, without waiting for the counts.
    // The observer from awakeFromNib hides it.
    NotificationCenter::shared().post(DiscoverClearTagOnHomePageNotification);
}

void DiscoverController::viewDidAppear(bool animated) {
    ZQTableContentWithProxyViewController::viewDidAppear(animated);
    BuryPoint::modelWrap().setWay(BuryPoint::Way::Discover);
}

void DiscoverController::showCounts() {
    const auto entry = [this](int row) {
        // The row is used directly as an index, so the entries must be loaded already and stand in
        // the order of the enum.
        return refIn<DiscoverListItemModel>(proxy->cellViewModels[row]->model);
    };
    entry(DiscoverBusiness::DailyArticles)->noReadCount = entries->requestModel()->fpHasNew;
    entry(DiscoverBusiness::EarlyChapters)->noReadCount = entries->requestModel()->qxdHasNew;
    // This entry depends on the user's state and not on the answer: it needs both a login and a
    // known location, and is worked out anew whenever counts arrive.
    entry(DiscoverBusiness::Nearby)->bHasPeople =
        UserInfo::isUserLogin() && ZQ50AppSettings::settings().bHasLocation;
    // Only the rows whose models were changed above are refreshed.
    for (const int row :
         {DiscoverBusiness::DailyArticles, DiscoverBusiness::EarlyChapters, DiscoverBusiness::Nearby})
        proxy->updateCellAtIndexPath({0, row});
}

void DiscoverController::handleTableCellEvent(const CellEvent& event) {
    // Events from cells of another class are ignored.
    if (auto* cell = qobject_cast<DiscoverListItemCell*>(event.cell.get()))
        navigatTo(event.indexPath.row, *cell);
}

void DiscoverController::navigatTo(int row, DiscoverListItemCell& cell) {
    // Both column entries carry an unread mark, which is cleared on the tapped cell before its
    // page opens.
    const auto openColumn = [&](TargetSource::Kind source) {
        cell.resetNoReadcount();
        openColumnPage(source);
    };
    switch (row) {
    case DiscoverBusiness::Channels:
        return openChannelsPage();
    case DiscoverBusiness::Bars:
        return openBarSquare();
    case DiscoverBusiness::Moments:
        // If the check fails, the tap ends here and the page is not opened afterwards by this
        // method.
        if (isSignedInOrLogIn()) ZQRoute::route().pushView(make<DiscoverBookFriendMomentsController>());
        return;
    case DiscoverBusiness::DailyArticles:
        return openColumn(TargetSource::DailyArticle);
    case DiscoverBusiness::EarlyChapters:
        return openColumn(TargetSource::EarlyChapters);
    case DiscoverBusiness::Nearby:
        return openNearbyPage();
    case DiscoverBusiness::Shake:
        return openShakePage();
    }
}

#include "moc_DiscoverController.cpp"
