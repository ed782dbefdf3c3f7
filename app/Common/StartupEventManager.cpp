/*
 * Runs the events of a launch or of a return to the application one after another. The start
 * methods hand a list to the base class, which calls back handleTheEvent with each event's code.
 * The next event waits for finishCurrentEvent, so a branch that neither calls it nor passes the
 * duty on would hold up the rest.
 */
#include "app/Common/StartupEventManager.h"

#include "app/Common/ComesLater.h"
#include "app/Common/UserInfo.h"
#include "app/Common/VipValidationObserver.h"
#include "app/UserCenter/Wallet/ZQPullNewActivityObserver.h"
#include "app/ZQFramework/Route/ZQRoute.h"

StartupEventManager& StartupEventManager::sharedInstance() {
    static const Ref<StartupEventManager>& manager =
        *new Ref(new StartupEventManager); // outlives the program
    return *manager;
}

StartupEventManager::~StartupEventManager() = default;

void StartupEventManager::startEventForLaunch() {
    start({{FirstRunGuide}, {ShelfGuide}, {SignIn, true}, {FriendsPrize}, {VipReminder}});
}

void StartupEventManager::startEventForAppActive() { start({{FriendsPrize}}); }

void StartupEventManager::start(const QList<BaseEventManager::Event>& list) {
    // A list under way isn't replaced: coming to the front during the launch events starts
    // nothing.
    if (isHandlingEventList()) return;
    events = list;
    startFirstEvent();
}

void StartupEventManager::handleTheEvent(int event) {
    switch (event) {
    case FirstRunGuide:
        comesLater("The first-run guide");
        return finishCurrentEvent();
    case ShelfGuide:
        // Without a guide to show, the event ends at once.
        return showShelfGuide ? showShelfGuide() : finishCurrentEvent();
    case SignIn:
        if (UserInfo::isUserLogin())
            ZQRoute::route().pushViewWithURL("sb://SignEveryDay/SignEveryDayController", {});
        else
            ZQRoute::route().pushViewWithURL("sb://UserCenter/ZQLoginController");
        // The event ends as soon as the page is pushed, not when the user closes it.
        return finishCurrentEvent();
    case FriendsPrize:
        // Finishes through the callback, once the check is over.
        return ZQPullNewActivityObserver::checkPullNewActivity([this] { finishCurrentEvent(); });
    case VipReminder:
        // Made at the first reminder and kept as a member, so that it outlasts this call.
        if (!vipObserver) vipObserver = make<VipValidationObserver>();
        return vipObserver->showVipRemindDialogIfNeeded();
    }
}

#include "moc_StartupEventManager.cpp"
