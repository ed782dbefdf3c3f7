#include "app/UserCenter/UserCenterController_New.h"

#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Bundle.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(UserCenterController_New)

void UserCenterController_New::buildData() {
    ZQTabBarViewController::buildData();
    for (const QString& change : {TouristLoginFinish, UserDidLoginNotification, UserDidLogoutNotification})
        NotificationCenter::shared().addObserver(this, change,
                                                 [this](const Notification&) { refreshPersonalInfo(); });
}

void UserCenterController_New::viewWillAppear(bool animated) {
    ZQTabBarViewController::viewWillAppear(animated);
    versionLabel->setText(Bundle::version());
    refreshPersonalInfo();
}

void UserCenterController_New::refreshPersonalInfo() {
    const UserInfo& user = UserInfo::sharedInstance();
    nameLabel->setText(user.nickName.isEmpty() ? "游客" : user.nickName);
    if (user.token.isEmpty())
        stateLabel->setText("离线中，书架上的书照常可读");
    else
        stateLabel->setText(UserInfo::isUserLogin() ? "已登录" : "游客身份，随时可以开始阅读");
}

#include "moc_UserCenterController_New.cpp"
