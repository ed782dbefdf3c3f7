/*
 * Connects the switches of the settings page to the stored settings and offers the guide reset,
 * the recommendation page and signing out. buildUI() wires a switch to its setter once, while the
 * stored values are read back whenever the page is about to appear. The Wi-Fi switch depends on
 * automatic syncing and is disabled while that is off.
 */
#include "app/UserCenter/Settings/ZQSettingViewController.h"

#include "app/Common/UserInfo.h"
#include "app/Common/ZQGlobal.h"
#include "app/UserCenter/Settings/ZQShareToFriendViewController.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Bundle.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"

REGISTER_CLASS(ZQSettingViewController)

namespace {
// Switched off, these two ask again each time.
void permitVideos(const bool& isOn) {
    // Both functions take const bool& because store() accepts a plain pointer to a function of
    // exactly that signature, like the ZQGlobal setters passed beside them.
    ZQGlobal::setPermitUseMobileData(isOn);
    ZQGlobal::setNoWarningForPermitUseMobileData(false);
}

void permitComics(const bool& isOn) {
    ZQGlobal::setPermitDownloadCartoonInMobile(isOn);
    ZQGlobal::setNoWarningForDownloadCartoonInMobile(false);
}
}

void ZQSettingViewController::buildUI() {
    ZQViewController::buildUI();
    versionLabel->setText(Bundle::version());
    store(autoBuySwitch, ZQGlobal::setIsAutoBuyEnabled);
    store(autoSyncSwitch, ZQGlobal::setIsAutoSyncOn);
    store(wifiOnlySwitch, ZQGlobal::setIsOnlySyncInWifi);
    store(videoSwitch, permitVideos);
    store(comicSwitch, permitComics);
}

void ZQSettingViewController::store(const Ref<UISwitch>& control, void (*set)(const bool&)) {
    // The setter is captured by value, as the handler runs long after store() has returned.
    const auto changed = [this, set](UISwitch* sender) {
        set(sender->isOn());
        // Must follow the setter, because it reads the stored value back. It runs for the other
        // switches too, where it changes nothing.
        wifiOnlySwitch->setEnabled(ZQGlobal::isAutoSyncOn());
    };
    control->addTarget(this, changed, UIControl::ValueChanged);
}

void ZQSettingViewController::viewWillAppear(bool animated) {
    ZQViewController::viewWillAppear(animated);
    // Read anew at each appearance, so a setting changed or an account signed out elsewhere shows
    // on return.
    showSettings();
}

void ZQSettingViewController::showSettings() {
    autoBuySwitch->setOn(ZQGlobal::isAutoBuyEnabled());
    autoSyncSwitch->setOn(ZQGlobal::isAutoSyncOn());
    wifiOnlySwitch->setOn(ZQGlobal::isOnlySyncInWifi());
    wifiOnlySwitch->setEnabled(ZQGlobal::isAutoSyncOn());
    videoSwitch->setOn(ZQGlobal::isPermitUseMobileData());
    comicSwitch->setOn(ZQGlobal::isPermitDownloadCartoonInMobile());
    signOutButton->setHidden(!UserInfo::isUserLogin());
}

void ZQSettingViewController::resetGuides() {
    ZQGlobal::resetAllGuide();
    ZQHUD::alertWithMessage("新手引导已重置");
}

void ZQSettingViewController::recommend() {
    ZQRoute::route().pushView(make<ZQShareToFriendViewController>());
}

void ZQSettingViewController::signOut() {
    // The sheet is answered later, when the navigation controller may be gone; the QPointer is
    // null by then and the pop is skipped, but the user is still signed out.
    const auto leave = [stack = QPointer(navigationController())] {
        UserInfo::userLogout();
        if (stack) stack->popToRootViewController(true);
    };
    // The cancel entry has no handler, so choosing it leaves the account signed in.
    askOnSheet(this, "确定要退出当前账号吗？", {{"退出", leave}, {"取消"}});
}

#include "moc_ZQSettingViewController.cpp"
