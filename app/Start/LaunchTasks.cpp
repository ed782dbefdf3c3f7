/*
 * Holds the separate jobs of a start: clearing leftovers, starting services, loading the user,
 * asking the server for switches and sending what is still unsent. Many don't end with the call
 * but leave observers or answers behind, which work later through shared objects such as UserInfo,
 * ZQ50AppSettings and ZQSyncManager. Marks in UserDefaults keep the one-time jobs from running
 * again.
 */
#include "app/Start/LaunchTasks.h"

#include "app/Common/GuestMerge.h"
#include "app/Common/Notifications.h"
#include "app/Common/UserInfo.h"
#include "app/Common/ZQ50AppSettings.h"
#include "app/Discover/DiscoverBusiness.h"
#include "app/Discover/Notifications.h"
#include "app/Services/Account/AccountWatch.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Messages/ZQIMMsgManager.h"
#include "app/Services/OpenBooks/Marks/ZQSyncManager.h"
#include "app/Shelf/WiFi/ZQHTTPConnection.h"
#include "app/UserCenter/Sign/SignNotification.h"
#include "app/ZQ50API/Block.h"
#include "app/ZQ50API/Start/Activation.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Share/ZQShareConfigure.h"
#include "app/ZQFramework/Store/YCFileManager.h"
#include "platform/core/Bundle.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Sandbox.h"
#include "platform/core/StorageTroubles.h"
#include "platform/core/UserDefaults.h"
#include "platform/core/network/Reachability.h"
#include "platform/services/Analytics.h"
#include "platform/services/LocalNotifications.h"
#include "platform/services/Messaging.h"
#include "platform/services/Sharing.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"

#include <QGuiApplication>
#include <QWindow>

#include <map>

namespace {
void takeSwitches(const ZQ50API::FeatureSwitches& switches) {
    ZQ50AppSettings& settings = ZQ50AppSettings::settings();
    settings.giveBookEnabled = switches.giveBookEnabled;
    settings.ipadListeningBook = switches.ipadListeningBook;
    settings.iphoneListeningBook = switches.iphoneListeningBook;
    settings.loginVerify = switches.loginVerify;
    settings.adSwitch = switches.adSwitch;
    // Of the five switches only this one is also written to UserDefaults here.
    UserDefaults::standard().set("ZQ50AppSettingsadSwitch", settings.adSwitch);
}

// Not every desktop tells when it has minimized the window.
bool hasDesktopsAttention() {
    // Without a focused window the answer is still yes if no window is visible, which includes
    // having no windows.
    return QGuiApplication::focusWindow() ||
           std::ranges::none_of(QGuiApplication::topLevelWindows(), &QWindow::isVisible);
}

void tellDelegateOf(const LocalNotification& due) {
    if (const auto delegate = UIApplication::sharedApplication().delegate())
        delegate->didReceiveLocalNotification(due.userInfo);
}

// The user has tapped it on the desktop.
void comeBackFor(const LocalNotification& due) {
    // The delegate shows a reminder in place while the application is active and goes to its page
    // otherwise. A tap asks for the page, so an active application is made inactive for the length
    // of the call; one in another state is left as it is.
    UIApplication& application = UIApplication::sharedApplication();
    const bool wasBeside = application.applicationState() == UIApplication::Active;
    if (wasBeside) application.setApplicationState(UIApplication::Inactive); // it is on its way to the front
    tellDelegateOf(due);
    if (wasBeside) application.setApplicationState(UIApplication::Active);
    UIScreen::mainScreen().openDesktopWindow(QCoreApplication::applicationName());
}
}

void LaunchTasks::removeRemains() {
    for (const QString& folder : {Sandbox::temporary(), ZQHTTPConnection::uploadFolder()}) {
        // Hidden and System bring in dot files and broken links, which a plain listing leaves out.
        // NoDotAndDotDot is vital: with ".." in the list, the parent folder would be handed to
        // remove(). The two folders themselves stay.
        const auto everything = QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot;
        for (const QFileInfo& remains : QDir(folder).entryInfoList(everything))
            YCFileManager::remove(remains.filePath());
    }
}

void LaunchTasks::startOutsideServices() {
    const ZQShareConfigure& shared = ZQShareConfigure::sharedConfigure();
    const QVariantMap keys = Bundle::propertyList("service-keys").toMap();
    // A name that the property list lacks gives an empty text, not an error.
    const auto key = [&](const char* name) { return keys.value(name).toString(); };

    Analytics::start(shared.umAppKey(), "10020");
    Sharing::start(shared.umAppKey());
    Sharing::registerPlatform("WeChat", shared.weixinAppID(), shared.weixinAppSecret(), key("WebSite"));
    Sharing::registerPlatform("Weibo", key("WeiboAppKey"), key("WeiboAppSecret"), key("WebSite"));
    Sharing::registerPlatform("QQ", shared.qqAppID(), shared.qqAppKey(), key("WebSite"));
    const ZQNetworkConfigure& hosts = ZQNetworkConfigure::sharedConfigure();
    // Host and key come from the same configuration, so that the test key isn't used when it is
    // online.
    Messaging::shared().start(hosts.messagingHost(),
                              key(hosts.online() ? "MessagingAppKey" : "MessagingTestAppKey"),
                              key("MessagingPushCertificate"));
    ZQIMMsgManager::baseConfiguration();
}

void LaunchTasks::warnOfStorageTroubles() {
    // Static, because the subscriptions must outlast this call. Each kind of trouble has its own
    // entry, and its warning cancels that entry, so a disk that stays full is reported once in a
    // run while damaged data can still be reported.
    static std::map<QString, Subscription> troubles;
    const auto warnOnceOf = [](const QString& trouble, const QString& title, const QString& text) {
        const auto warn = [=](const Notification&) {
            askInAlert(nullptr, title, text, {{"知道了"}});
            troubles[trouble].cancel();
        };
        troubles[trouble] = NotificationCenter::shared().addObserver(nullptr, trouble, warn);
    };
    warnOnceOf(DiskIsFullNotification, "存储空间不足", "阅读进度和笔记可能无法保存，\n请先清理一些空间。");
    warnOnceOf(DataIsDamagedNotification, "部分数据已损坏",
               "能读出的内容已经恢复，\n请检查书架、笔记和设置是否完整。");
    warnOnceOf(DataIsOutOfReachNotification, "无法读写数据",
               "书架和笔记暂时无法显示或保存，\n请检查存放数据的文件夹的权限。");
}

void LaunchTasks::fetchWhatWasLost() {
    // Unlike the warning for the same notification, this observer isn't cancelled and answers each
    // report.
    NotificationCenter::shared().addObserver(nullptr, DataIsDamagedNotification, [](const Notification&) {
        ZQSyncManager::sharedManager().resetSyncVersionTimes();
        ZQCloudBooksManager::sharedManager().fetchAllBooks();
    });
}

void LaunchTasks::deliverLocalNotifications() {
    LocalNotifications::startDelivering([](const LocalNotification& due) {
        UIApplication& application = UIApplication::sharedApplication();
        // A count of 0 leaves the badge as it is instead of clearing it.
        if (due.applicationIconBadgeNumber)
            application.setApplicationIconBadgeNumber(due.applicationIconBadgeNumber);
        // Both are needed: the application may count as active while its window lies behind
        // others. Then the desktop shows the reminder, and a tap goes through comeBackFor(), while
        // the other callback only tells the delegate.
        if (application.applicationState() == UIApplication::Active && hasDesktopsAttention())
            return tellDelegateOf(due);
        LocalNotifications::presentNow(
            due.alertBody, due.alertAction, [due] { comeBackFor(due); }, [due] { tellDelegateOf(due); });
    });
}

void LaunchTasks::loadUser() {
    AccountWatch::start();
    UserInfo::updateUserData();
    UserInfo::userLogin();
    // The avatar is read inside the continuation, because only then has the personal information
    // arrived. A failed request leaves the picture alone.
    UserInfo::getPersonalInfoWithPubId(UserInfo::sharedInstance().userPubId).then(nullptr, [](Nothing) {
        const QString avatar = UserInfo::sharedInstance().headportrait;
        if (!avatar.isEmpty()) UserInfo::updateUserHeadImageWithImageUrl(avatar);
    });
}

void LaunchTasks::sendWhatWasRead() {
    // Captures nothing, so the observers below can keep copies of it for as long as they live. It
    // runs on a change of network, when the network returns, after the account's books are known,
    // and once at the end of this method.
    const auto send = [] {
        ZQShelfInterface::uploadReadDuration();
        ZQSyncManager::sharedManager().sendWhatIsUnsent(ZQBookFileManager::filePathOfEBook);
    };
    Reachability& network = Reachability::shared();
    QObject::connect(&network, &Reachability::changed, &network, send); // Wi-Fi may be what they wait for
    NotificationCenter::shared().addObserver(nullptr, NetworkDidReturnNotification,
                                             [=](const Notification&) { send(); });
    // Which books are the account's, its cloud shelf says.
    const auto booksAreKnown = [=](const AsyncTask<>& update) {
        // A failed update still sends, with the books known so far; only a cancelled one is passed
        // over.
        if (!update.isCancelled()) send();
    };
    const auto accountHasChanged = [=](const Notification&) {
        // Waits for the shelf update instead of sending at once, as the books on hand may still be
        // those of the earlier account.
        ZQCloudBooksManager::sharedManager().latestUpdate().continueWith(nullptr, booksAreKnown);
    };
    for (const QString& change : {UserDidLoginNotification, MergeAuthorityComplete})
        NotificationCenter::shared().addObserver(nullptr, change, accountHasChanged);
    send();
}

void LaunchTasks::firstStartup() {
    UserDefaults& defaults = UserDefaults::standard();
    if (defaults.contains("AppFirstStartupKey")) return;
    defaults.set("AppFirstStartupKey", true);
    // The mark is saved before the work begins, so a start that breaks off further down doesn't
    // count as the first one again.
    defaults.synchronize();

    ZQ50AppSettings& settings = ZQ50AppSettings::settings();
    settings.fpTime = "0"; // everything in the discover tab is new
    settings.qxdTime = "0";
    settings.save();
    // Failures are only logged. With the mark already set, later starts don't repeat these
    // requests from here.
    for (const auto& activation : {ZQ50API::gdtActive(), ZQ50API::shikeeActive()})
        activation.continueWithError(nullptr,
                                     [](const auto& task) { LogInfo("Activation: %1", task.takeError()); });
    SignNotification::registerLocalNotification(false);
}

void LaunchTasks::fixVirtualAccountError() {
    if (UserDefaults::standard().contains("VertualAccountErrorFix")) return;
    // With a token there is an account to merge into, and no waiting is needed.
    if (!UserInfo::sharedInstance().token.isEmpty()) return GuestMerge::mergeOldGuest();
    // There is nobody yet to whom the old guest's things could go.
    static Subscription login;
    // A second call replaces the observer of the first, so that one login doesn't start the merge
    // twice.
    login.cancel();
    login = NotificationCenter::shared().addObserver(nullptr, TouristLoginFinish, [](const Notification&) {
        // A login that ended without a token leaves the observer in place for the next one.
        if (UserInfo::sharedInstance().token.isEmpty()) return;
        // Cancelled before the repeated call, which now finds the token and goes straight to the
        // merge.
        login.cancel();
        fixVirtualAccountError();
    });
}

void LaunchTasks::fetchBlock() {
    ZQ50AppSettings& settings = ZQ50AppSettings::settings();
    // These values hold until the server answers, and takeSwitches() then replaces all five. The
    // advert switch in UserDefaults isn't written here.
    settings.giveBookEnabled = false;
    settings.ipadListeningBook = true;
    settings.iphoneListeningBook = true;
    settings.loginVerify = false;
    settings.adSwitch = false;
    askUntilItWorks([] { return ZQ50API::fetchBlock().then(nullptr, takeSwitches); });
}

void LaunchTasks::getBadgeInfo() {
    const auto business = make<DiscoverBusiness>();
    // The continuation holds the business object, which would otherwise be released when this
    // method returns, before the answer.
    business->getNoReadCount().then(nullptr, [business](const Ref<DiscoverListRequest>& answer) {
        // One new entry in either of the two counts is enough, and an empty answer posts nothing.
        if (answer && (answer->fpHasNew >= 1 || answer->qxdHasNew >= 1))
            NotificationCenter::shared().post(DiscoverAddTagOnHomePageNotification);
    });
}
