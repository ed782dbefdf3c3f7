/*
 * Shows the user's name, picture and state, and has slots that push the pages for login, wallet
 * and settings.
 */
#pragma once

#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// The user's own tab: who is signed in.
class UserCenterController_New : public ZQTabBarViewController {
    Q_OBJECT
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UILabel>, stateLabel)
    FIELD(Ref<UIImageView>, avatarView)
    FIELD(Ref<UIButton>, loginButton)
public:
    void buildData() override;
    void viewWillAppear(bool animated) override;

    Q_SLOT void openLogin();
    Q_SLOT void openWallet();
    Q_SLOT void openSettings();

private:
    // Keeps no copy of the user, so a call after a change of account is enough.
    void refreshPersonalInfo();
};
