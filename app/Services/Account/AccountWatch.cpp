#include "app/Services/Account/AccountWatch.h"

#include "app/Common/Notifications.h"
#include "app/Common/ReadingStates.h"
#include "app/Common/SignInToBuy.h"
#include "app/Common/UserInfo.h"
#include "app/Services/Account/ZQLoginBusiness.h"
#include "app/Services/Following/ZQFollowBooksBusiness.h"
#include "app/Services/Library/ReadDurationUpload.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "app/Services/Posting/Draft.h"
#include "app/Services/Purchases/Receipts/Receipts.h"
#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Popup/AskingInTurn.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/core/UserDefaults.h"

namespace {
constexpr double pauseBetweenRenewals = 60; // a server that refuses every guest is not asked without end

void takeOverWhatIsHere(const ZQMergeAuthorityRequest& answer) {
    const QString guest = UserInfo::getTouristPubId();
    ZQShelfInterface::takeOverBooksOf(guest);
    ZQBookMarkDatabaseManager::takeOverMarksOf(guest);
    ReadingStates::takeOverGuests();
    Receipts::takeOverReceiptsOf(guest);
    for (const auto& loan : answer.continuousLendUserEbookList)
        ZQShelfInterface::updateBorrowBook(loan->productId, loan->created.toLongLong(),
                                           loan->duration.toLongLong());
}

// Who puts it off after a failure is asked again at the next start.
void merge(const QString& oldToken, const QString& newToken) {
    const auto business = make<ZQLoginBusiness>();
    const auto merging = business->mergeAuthority(oldToken, newToken);
    merging.then(nullptr, [business, newToken](Nothing) {
        if (UserInfo::sharedInstance().token != newToken) return;
        takeOverWhatIsHere(*business->mergeRequest());
        ZQLoginBusiness::settleMerge();
        NotificationCenter::shared().post(MergeAuthorityComplete);
    });
    merging.continueWithError(nullptr, [=](const AsyncTask<>& failed) {
        if (failed.takeError() && UserInfo::sharedInstance().token == newToken)
            askOnSheet(nullptr, "账号合并失败，是否重试？",
                       {{"重试", [=] { merge(oldToken, newToken); }}, {"以后再说"}});
    });
}

// The launch may have found no network.
void makeUpForLaunch() {
    const UserInfo& user = UserInfo::sharedInstance();
    if (user.token.isEmpty())
        UserInfo::touristsLogin();
    else if (user.isGotFromLocal)
        UserInfo::getPersonalInfoWithPubId(user.userPubId);
}

void offerMerge(const Notification& need) {
    const QString oldToken = need.userInfo["oldToken"].toString(),
                  newToken = need.userInfo["newToken"].toString();
    if (oldToken.isEmpty()) return;
    const auto ask = [=]() -> Ref<Object> {
        if (UserInfo::sharedInstance().token != newToken) return nullptr; // it had to wait too long
        return askOnSheet(
            nullptr, "是否需要进行账号合并？",
            {{"立刻合并", [=] { merge(oldToken, newToken); }}, {"暂时不用", ZQLoginBusiness::settleMerge}});
    };
    // Whoever signs in on the way to buy finds his cart empty until he has answered.
    need.userInfo["hasJustSignedIn"].toBool() ? askAtOnce(ask) : askInTurn(ask);
}
}

void AccountWatch::start() { static const auto watch = make<AccountWatch>(); }

AccountWatch::AccountWatch() {
    NotificationCenter& center = NotificationCenter::shared();
    center.addObserver(this, NeedMergeAuthority, offerMerge);
    center.addObserver(this, UserNeedLogoutNotification, [this](const Notification&) { checkSession(); });
    center.addObserver(this, UserWillLogoutNotification, [this](const Notification&) {
        sendBuyersToLogin(false);
        settleReadDuration();
        ZQFollowBooksBusiness::forgetLocalPursueBooks();
        noteFormerUser();
    });
    center.addObserver(this, UserDidLoginNotification, [this](const Notification&) {
        if (!UserInfo::isMe(formerUser)) closePagesOfFormerUser();
    });
    center.addObserver(this, NetworkDidReturnNotification, [](const Notification&) { makeUpForLaunch(); });
}

// The refused request may have been an earlier user's: the server is asked about the present one.
void AccountWatch::checkSession() {
    const QString token = UserInfo::sharedInstance().token;
    if (isChecking) return;
    if (token.isEmpty()) return endSession(); // a guest whom the launch got no account
    isChecking = true;
    ZQ50API::fetchPersonalInfo().continueWith(
        this, [this, token](const AsyncTask<Ref<ZQPersonalInfoRequest>>& task) {
            isChecking = false;
            if (task.takeError().code == Refusal::LoginExpired && UserInfo::sharedInstance().token == token)
                endSession();
        });
}

void AccountWatch::endSession() {
    if (openLogin) return;
    if (UserInfo::isUserLogin()) {
        Draft::isOneBeingWritten() ? letWriterSignInAgain() : UserInfo::userLogout();
        sendBuyersToLogin(!UserInfo::isUserLogin());
        ZQHUD::alertWithMessage("登录已失效，请重新登录");
    } else if (secondsSince1970() - lastRenewal > pauseBetweenRenewals) {
        lastRenewal = secondsSince1970();
        UserInfo::touristsLogin();
    }
}

// Meanwhile the text is hers: she is signed out only if she leaves the login page.
void AccountWatch::letWriterSignInAgain() {
    UserDefaults::standard().set("userTokenInvalid", true);
    const auto page = make<ZQ50NavigationController>(loginPage());
    openLogin = page.get();
    topView()->controller()->presentViewController(page, true);
}

// When a login runs out, its pages stay open for whoever signs in next: mostly she herself.
void AccountWatch::noteFormerUser() {
    formerUser = UserInfo::sharedInstance().userPubId;
    herPages.clear();
    const UINavigationController* stack = ZQRoute::route().navigationController();
    if (!stack) return;
    for (const auto& page : stack->viewControllers().mid(1)) // the tabs are everybody's
        herPages << page.get();
    if (UIViewController* above = stack->presentedViewController(); above != openLogin) herPages << above;
}

// They may hold more than another user may see, such as orders, addresses and what she was writing.
void AccountWatch::closePagesOfFormerUser() {
    UINavigationController* stack = ZQRoute::route().navigationController();
    if (!stack) return;
    Draft::rememberAll();
    UIViewController* above = stack->presentedViewController();
    if (above && herPages.contains(above)) stack->dismissViewController(false);
    auto pages = stack->viewControllers();
    if (pages.removeIf([this](const auto& page) { return herPages.contains(page.get()); }) > 0)
        stack->setViewControllers(pages, false);
    herPages.clear();
}

#include "moc_AccountWatch.cpp"
