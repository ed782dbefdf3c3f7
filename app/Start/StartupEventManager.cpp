/*
 * Runs a list of start-up events in order on top of BaseEventManager. start stores the list and
 * begins it, handleTheEvent carries out one event, and finishCurrentEvent has to follow, at once
 * or from a callback, for the next to get its turn. The shelf's guide also depends on the shelf
 * appearing, which supplies its block and calls startTheEvent.
 */
#include "app/Start/StartupEventManager.h"

#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"
#include "app/Common/Welcome.h"
#include "app/Links/UserPages.h"
#include "app/Services/Library/Notifications.h"
#include "app/Shelf/Page/BookShelfNewViewController.h"
#include "app/Start/FirstRun/AppGuideView.h"
#include "app/Start/FirstRun/ColdStartTagSelectionView.h"
#include "app/Start/VipValidationObserver.h"
#include "app/UserCenter/Wallet/ZQPullNewActivityObserver.h"
#include "platform/core/NotificationCenter.h"

namespace {
void showSignIn() {
    if (isSignedInOrLogIn()) openDailySignIn();
}
}

StartupEventManager& StartupEventManager::sharedInstance() {
    static auto* manager = ::new StartupEventManager; // outlives the program
    return *manager;
}

StartupEventManager::StartupEventManager() {
    const auto shelfDidAppear = [this](const Notification& appearance) {
        const QPointer shelf = qobject_cast<BookShelfNewViewController*>(appearance.object);
        const auto finish = [this] { finishCurrentEvent(); };
        // The block may run much later, so the shelf is held by a QPointer: if it is gone by then,
        // the event just finishes and doesn't hold up the rest. A block that is already set is
        // kept.
        if (shelf && !showShelfGuide)
            showShelfGuide = [=] { shelf ? shelf->showCloudShelfGuide(finish) : finish(); };
        startTheEvent(ShelfGuide);
    };
    NotificationCenter::shared().addObserver(this, BookShelfDidAppearNotification, shelfDidAppear);
}

StartupEventManager::~StartupEventManager() = default;

void StartupEventManager::startEventForLaunch() {
    start({{FirstRunGuide}, {ShelfGuide}, {SignIn, true}, {FriendsPrize}, {VipReminder}});
}

void StartupEventManager::startEventForAppActive() { start({{FriendsPrize}}); }

// Only the shelf's guide is waited for. The others may wait for a server, and what they ask waits for this
// page.
void StartupEventManager::openSignIn() {
    const bool isGuidingOnShelf =
        isHandlingTheEvent() &&
        (justHandleOneEvent() || events.value(currentEventIndex()).eventIndex == ShelfGuide);
    // During the guide the sign-in is left to the list, whose SignIn case calls the same
    // showSignIn.
    isGuidingOnShelf ? activeTheEvent(SignIn) : showSignIn();
}

void StartupEventManager::start(const QList<BaseEventManager::Event>& list) {
    // A list under way is kept and the new one dropped, so coming back during the launch doesn't
    // replace the launch's events.
    if (isHandlingEventList()) return;
    events = list;
    startFirstEvent();
}

void StartupEventManager::handleTheEvent(int event) {
    switch (event) {
    case FirstRunGuide:
        if (!Welcome::isWanted) return finishCurrentEvent();
        // The event ends with the tag selection, not when the guide above it closes.
        ColdStartTagSelectionView::showColdStartView().then(this, [this](Nothing) { finishCurrentEvent(); });
        return AppGuideView::showGuideView(); // on top of it
    case ShelfGuide:
        // Without a block there is no guide to show, and the event is passed over.
        return showShelfGuide ? showShelfGuide() : finishCurrentEvent();
    case SignIn:
        showSignIn();
        return finishCurrentEvent();
    case FriendsPrize:
        return ZQPullNewActivityObserver::checkPullNewActivity([this] { finishCurrentEvent(); });
    case VipReminder:
        // Held in a member because its check answers later, with the observer as the context of
        // the callback.
        if (!vipObserver) vipObserver = make<VipValidationObserver>();
        return vipObserver->showVipRemindDialogIfNeeded();
    }
}

#include "moc_StartupEventManager.cpp"
