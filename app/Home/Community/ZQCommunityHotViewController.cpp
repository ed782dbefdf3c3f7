/*
 * Shows the recommended feed as a page. It hands its business to the base class, asks how many
 * articles are new, then loads the first page. New articles put a badge on the home tab, and the
 * page takes it off whenever it is about to appear.
 */
#include "app/Home/Community/ZQCommunityHotViewController.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/TabBadgeBusiness.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQCommunityHotViewController)

void ZQCommunityHotViewController::buildData() {
    business = homeListBusiness;
    FeedController::buildData();
}

void ZQCommunityHotViewController::buildUI() {
    FeedController::buildUI();
    noCareAD = true;
    // Asked before loadData, because the question reads the stored time of the last first page,
    // which the coming first page overwrites.
    homeListBusiness->getFirstPageRemindCountWithTime().then(this, [this](Nothing) {
        if (homeListBusiness->articleCount() > 0) TabBadgeBusiness::showTabbarBadgeAtIndex(ZQRoute::Home);
    });
    loadData({});
}

void ZQCommunityHotViewController::loadData(const QVariant& cursor) {
    showLoading(tellServersWords(homeListBusiness->loadFirstPageDetailWithTime(cursor)));
}

void ZQCommunityHotViewController::viewWillAppear(bool animated) {
    FeedController::viewWillAppear(animated);
    TabBadgeBusiness::hideTabbarBadgeAtIndex(ZQRoute::Home);
}

void ZQCommunityHotViewController::viewDidAppear(bool animated) {
    FeedController::viewDidAppear(animated);
    BuryPoint::modelWrap().setWay(BuryPoint::Way::HomePage);
}

#include "moc_ZQCommunityHotViewController.cpp"
