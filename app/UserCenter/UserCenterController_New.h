#pragma once

#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "platform/ui/UILabel.h"

// The user's own tab: who is signed in.
class UserCenterController_New : public ZQTabBarViewController {
    Q_OBJECT
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UILabel>, stateLabel)
    FIELD(Ref<UILabel>, versionLabel)
public:
    void buildData() override;
    void viewWillAppear(bool animated) override;

private:
    void refreshPersonalInfo();
};
