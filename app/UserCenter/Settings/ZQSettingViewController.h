/*
 * Declares the settings page, whose switches, version label and sign-out button are filled by
 * showSettings() and buildUI().
 */
#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UISwitch.h"

// sb://UserCenter/ZQSettingViewController: the general settings, and signing out.
class ZQSettingViewController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<UISwitch>, autoBuySwitch)
    FIELD(Ref<UISwitch>, autoSyncSwitch)
    FIELD(Ref<UISwitch>, wifiOnlySwitch)
    FIELD(Ref<UISwitch>, videoSwitch)
    FIELD(Ref<UISwitch>, comicSwitch)
    FIELD(Ref<UILabel>, versionLabel)
    FIELD(Ref<UIButton>, signOutButton)
public:
    void buildUI() override;
    void viewWillAppear(bool animated) override;

    Q_SLOT void resetGuides();
    Q_SLOT void recommend();
    Q_SLOT void signOut();

private:
    void showSettings();
    // Ties a switch to a setter that receives its new state; the setter is a plain function
    // pointer, so a lambda with captures does not fit.
    void store(const Ref<UISwitch>& control, void (*set)(const bool&));
};
