/*
 * Covers the screen with the stored advert and opens its target on a tap. The pointer
 * advertInSight tells the static functions whether one is showing: afterwards() leaves its steps
 * with that view, and giveWay() dismisses it. The timer, the way out and the tap all end in
 * dismissSelf(), which takes the view away and then runs the waiting steps.
 */
#include "app/Home/Advert/LaunchView.h"

#include "app/Home/Advert/LaunchInfoBusiness.h"
#include "app/Home/Notifications.h"
#include "app/Links/WebPage.h"
#include "app/ZQ50UI/Popup/AskingInTurn.h"
#include "app/ZQ50UI/Popup/UncoverPages.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Route/ZQRouteInfo.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/input/DeskKeys.h"

namespace {
constexpr double advertTime = 5;
QPointer<LaunchView> advertInSight;
bool hasGivenWay = false; // maybe before the home page has asked for the advert

void openTargetOf(const QVariantMap& advert) {
    const auto text = [&](const char* key) { return advert.value(key).toString(); };
    ZQRoute& route = ZQRoute::route();
    // A column code goes before all other targets, and gotoImg then serves as the address of the
    // page.
    if (!text("gotoColumnCode").isEmpty())
        return openWebPage({.title = text("gotoTitle"), .address = text("gotoImg")});

    // Up to three parts, parted by commas: "12,a,b" gives the number 12 and the texts "a" and "b".
    // With "12" alone, value() yields empty texts for the other two.
    const QStringList book = text("gotoProductId").split(',');
    const auto info = ZQRouteInfo::routeWithChannelID(
        text("gotoChannelCode"), {}, {}, {}, book.value(1), book.value(2), book.value(0).toLongLong(),
        text("gotoTitle"), text("gotoImg"), text("gotoBarCode"));
    if (!info->barID.isEmpty()) return route.pushToView(ContentKind::Bar, *info);
    if (!text("gotoProductId").isEmpty()) return route.pushToView(ContentKind::Book, *info);
    // An activity without a page address opens nothing, even if there is a channel code, since the
    // channel is tried only without an activity.
    if (!text("gotoActivityColumnCode").isEmpty()) {
        if (!info->pageURL.isEmpty()) route.pushToView(ContentKind::WebPage, *info);
    } else if (!info->channelID.isEmpty())
        route.pushToView(ContentKind::Channel, *info);
}
}

void LaunchView::showCustomLaunchImage() {
    // The flag is never set back, so once the advert has given way none appears for the rest of
    // the run.
    if (hasGivenWay) return;
    const auto advert = make<LaunchView>();
    advertInSight = advert.get();
    coverScreen(advert);
}

void LaunchView::afterwards(const std::function<void()>& step) {
    if (advertInSight)
        advertInSight->stepsAfterwards << step;
    else
        step();
}

void LaunchView::giveWay() {
    hasGivenWay = true;
    if (advertInSight) advertInSight->dismissSelf();
}

LaunchView::LaunchView() : advert(LaunchInfoBusiness::storedInfo()) {
    setImage(UIImage::imageWithContentsOfFile(LaunchInfoBusiness::imageFile()));
    setContentMode(ScaleAspectFill);
    setClipsToBounds(true);
    setBackgroundColor(Qt::black);
    setUserInteractionEnabled(true);
    addGestureRecognizer(make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer&) { goToModule(); }));
    setWayOut(*this, this, [this] { dismissSelf(); });
    mainQueueAfter(advertTime, this, [this] { dismissSelf(); });

    // It may come over a book that lies across.
    if (auto* pages = qobject_cast<ZQNavigationController*>(ZQRoute::route().navigationController()))
        pages->upright = this;
    // Left to the main queue because the constructor runs before coverScreen() gets the view.
    mainQueue(this, UIViewController::attemptRotationToDeviceOrientation);
}

void LaunchView::dismissSelf() {
    // Taking the steps out first means that a second call finds none to repeat. The pointer is
    // cleared before they run, so a step that calls afterwards() itself has its own step run at
    // once.
    const auto steps = std::exchange(stepsAfterwards, {});
    advertInSight = nullptr;
    removeFromSuperview();
    UIViewController::attemptRotationToDeviceOrientation();
    NotificationCenter::shared().post(NavigationHiddenChanged);
    for (const auto& step : steps)
        step();
}

void LaunchView::goToModule() {
    putQuestionsOff(); // they wait until the page has been left
    dismissSelf();
    openTargetOf(advert);
}

#include "moc_LaunchView.cpp"
