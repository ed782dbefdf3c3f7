/*
 * Shows the recommendation page in a web view and answers the calls that its scripts make: signing
 * in, sharing the application and showing a short message. Delegate and handlers are in place
 * before the first load, so the page finds them when it starts. Signing in loads the page again
 * with a freshly built address.
 */
#include "app/UserCenter/Settings/ZQShareToFriendViewController.h"

#include "app/Common/UserInfo.h"
#include "app/Services/WebPages/WebAddress.h"
#include "app/Shared/Sharing/ShareLink.h"
#include "app/Shared/Web/WebShare.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/DeviceInfo.h"
#include "app/ZQFramework/Category/NSString/URLEncode.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQShareToFriendViewController)

ZQShareToFriendViewController::~ZQShareToFriendViewController() {
    // The web view may outlive this controller and would otherwise call a destroyed delegate.
    if (webView) webView->setDelegate(nullptr);
}

void ZQShareToFriendViewController::buildData() {
    ZQViewController::buildData();
    webView->setDelegate(this);
    registJavascriptHandler();
    loadData({});
    // The token in the address depends on who is signed in, so the page loaded before is out of
    // date after a login.
    NotificationCenter::shared().addObserver(this, UserDidLoginNotification,
                                             [this](const Notification&) { loadData({}); });
}

void ZQShareToFriendViewController::registJavascriptHandler() {
    using Data = const QVariantMap&;
    javascriptBridge = make<JavaScriptBridge>(webView.get(), WebAddress::mayCall);
    javascriptBridge->registerHandler("loginApp", this, [](Data) { openLoginPage(); });
    javascriptBridge->registerHandler("recommendation", this,
                                      [this](Data data) { recommendToFriends(data); });
    javascriptBridge->registerHandler(
        "toastTip", this, [this](Data data) { ZQHUD::alertWithMessage(data["title"].toString(), view()); });
}

void ZQShareToFriendViewController::loadData(const QVariant&) {
    const UserInfo& user = UserInfo::sharedInstance();
    // Just a guest's token is sent; for an account the query begins \"?token=&devId=\". Both
    // values are encoded so that a character such as & cannot split the query.
    const QString query = "?token=" + CFURLEncodeString(user.isTourist ? user.token : QString()) +
                          "&devId=" + CFURLEncodeString(UIDevice::safe_identifier());
    webView->loadRequest(HTTPRequest::get(WebAddress::recommendPage() + query));
}

void ZQShareToFriendViewController::webViewDidFailLoad(UIWebView*, const Error& failure) {
    // A new load cancels the one still running, which is no failure to show to the user.
    if (failure.code != URLError::Cancelled) setError(failure);
}

void ZQShareToFriendViewController::recommendToFriends(const QVariantMap& data) {
    // The page supplies the words to share; without a title they are empty, since a missing key
    // yields an invalid QVariant.
    const QString words = data["title"].toString();
    WebShare{ContentKind::Application, "Velmora读书", words, {}, ShareLink::applicationPage()}.showOver(
        *this);
}

#include "moc_ZQShareToFriendViewController.cpp"
