/*
 * Fills the user's own tab from the shared UserInfo record and pushes the login, wallet and
 * settings pages by their routes. Both viewWillAppear and the account notifications lead to
 * refreshPersonalInfo, which reads the record anew and sets each view from it.
 */
#include "app/UserCenter/UserCenterController_New.h"

#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(UserCenterController_New)

void UserCenterController_New::buildData() {
    ZQTabBarViewController::buildData();
    // The account can change while this page is already on screen, when viewWillAppear doesn't
    // run; without these observers the old name and state would stay.
    for (const QString& change : {TouristLoginFinish, UserDidLoginNotification, UserDidLogoutNotification})
        NotificationCenter::shared().addObserver(this, change,
                                                 [this](const Notification&) { refreshPersonalInfo(); });
}

void UserCenterController_New::viewWillAppear(bool animated) {
    ZQTabBarViewController::viewWillAppear(animated);
    refreshPersonalInfo();
}

void UserCenterController_New::refreshPersonalInfo() {
    const UserInfo& user = UserInfo::sharedInstance();
    nameLabel->setText(user.nickName.isEmpty() ? "游客" : user.nickName);
    avatarView->setImageWithURL(user.headportrait, UIImage::imageNamed("first_avatar"));
    loginButton->setHidden(UserInfo::isUserLogin());
    // The token is asked first, since its absence means offline whatever the login says. With a
    // token, isUserLogin tells a signed-in user from a guest.
    if (user.token.isEmpty())
        stateLabel->setText("离线中，书架上的书照常可读");
    else
        stateLabel->setText(UserInfo::isUserLogin() ? "已登录" : "游客身份，随时可以开始阅读");
}

void UserCenterController_New::openLogin() {
    ZQRoute::route().pushViewWithURL("sb://UserCenter/ZQLoginController");
}

void UserCenterController_New::openWallet() {
    ZQRoute::route().pushViewWithURL("sb://UserCenter_Manage/ZQMyWalletViewController");
}

void UserCenterController_New::openSettings() {
    ZQRoute::route().pushViewWithURL("sb://UserCenter/ZQSettingViewController");
}

#include "moc_UserCenterController_New.cpp"
