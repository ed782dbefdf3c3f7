#include "app/Home/Community/ZQCommunityFocusViewController.h"

#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQCommunityFocusViewController)

namespace {
const QString logInTitle = "登录";
const QString toDiscoverTitle = "去发现关注一下大家都在干什么吧";
}

void ZQCommunityFocusViewController::buildData() {
    business = focusBusiness;
    FeedController::buildData();
    NotificationCenter& center = NotificationCenter::shared();
    center.addObserver(this, UserDidLoginNotification, [this](const Notification&) {
        focusBusiness->setError({});
        loadData({});
    });
    center.addObserver(this, UserDidLogoutNotification,
                       [this](const Notification&) { focusBusiness->showSignedOut(); });
}

void ZQCommunityFocusViewController::buildUI() {
    FeedController::buildUI();
    noCareAD = true;
    loadData({});
}

void ZQCommunityFocusViewController::loadData(const QVariant& cursor) {
    if (!UserInfo::isUserLogin()) return focusBusiness->showSignedOut();
    showLoading(alertOnFailure(focusBusiness->getBookFriendMoments(cursor)));
}

QString ZQCommunityFocusViewController::promptValueOnPromptType(int code, PromptPart part) {
    if (code == ZQCommunityFocusBusiness::signedOut)
        return QStringList{"blank_zhikantiezi", "登录以后就可以看到你关注的内容啦", logInTitle}.value(part);
    if (code == emptyResult)
        return QStringList{"blank_zhikantiezi", "空空如也怎么能忍", toDiscoverTitle}.value(part);
    return {};
}

void ZQCommunityFocusViewController::startPromptEvent(UIButton* button) {
    if (button->title() == logInTitle) return openLoginPage();
    if (button->title() == toDiscoverTitle) return ZQRoute::route().popToDiscover();
    FeedController::startPromptEvent(button);
}

#include "moc_ZQCommunityFocusViewController.cpp"
