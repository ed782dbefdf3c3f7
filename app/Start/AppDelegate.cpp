/*
 * Brings the app up and reacts as it comes and goes. willFinishLaunching prepares the stored data,
 * the hooks into the interface and the user; didFinishLaunching then starts services, asks the
 * servers and deals with what the app was opened by. Work that must wait for the first screen is
 * put on the main queue or behind LaunchView::afterwards. The later methods refresh the badge,
 * count openings and clear what shouldn't outlast an active app.
 */
#include "app/Start/AppDelegate.h"

#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"
#include "app/Common/Welcome.h"
#include "app/Discover/Shake/UnclaimedPrize.h"
#include "app/Home/Advert/LaunchInfoBusiness.h"
#include "app/Home/Advert/LaunchView.h"
#include "app/Links/UserPages.h"
#include "app/Reader/Fonts/ZQReaderFontManager.h"
#include "app/Reader/Notifications.h"
#include "app/ReadingPlan/Celebrate/PlanFinishReleaseFeelingViewController.h"
#include "app/Services/Account/ZQLoginBusiness.h"
#include "app/Services/Following/ZQFollowBooksBusiness.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Library/Files/ZQPresetBookManager.h"
#include "app/Services/Library/Import/ZQImportBookManager.h"
#include "app/Services/Library/Monthly/MonthlyChannelRecord.h"
#include "app/Services/OpenBooks/Kernel/ZQKernelResourcesHandler.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Posting/PictureStore.h"
#include "app/Services/Purchases/Cart/CartObserverBusiness.h"
#include "app/Services/Purchases/GoldPromotionBusiness.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/Start/LaunchTasks.h"
#include "app/Start/Shortcuts.h"
#include "app/Start/StartupEventManager.h"
#include "app/Start/ZQDatabaseUpgrade.h"
#include "app/Start/ZQRate.h"
#include "app/ZQ50API/ZQ50API.h"
#include "app/ZQ50UI/Layout/LayoutParams.h"
#include "app/ZQFramework/Category/FontHacker.h"
#include "app/ZQFramework/Category/ZQUtilities.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Network/ZQAppMode.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "app/ZQFramework/NewDay.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Share/ZQShareConfigure.h"
#include "app/ZQFramework/Store/BookShelf.h"
#include "platform/core/Bundle.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Sandbox.h"
#include "platform/core/UserDefaults.h"
#include "platform/core/network/MissedPictures.h"
#include "platform/services/Analytics.h"
#include "platform/services/Messaging.h"
#include "platform/services/Push.h"
#include "platform/services/Speech.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/components/KeyboardManager.h"

namespace {
constexpr double shortcutDelay = 0.25; // the first screen has come up by then

void logWhereWeAre() {
    const ZQNetworkConfigure& hosts = ZQNetworkConfigure::sharedConfigure();
    const QSizeF screen = UIScreen::mainScreen().bounds().size();
    LogInfo("%1", ZQJSONStringFromObject(
                      QVariantMap{{"bundle", Bundle::path()},
                                  {"document", Sandbox::documents()},
                                  {"cache", Sandbox::caches()},
                                  {"api-server", hosts.apiHost()},
                                  {"log-server", hosts.logHost()},
                                  {"screen", QString("%1x%2").arg(screen.width()).arg(screen.height())},
                                  {"scale", UIImage::screenScale}})
                      .trimmed());
}

// Called at launch and at each return to the foreground, so both count as an opening. While
// Welcome::isWanted is false, neither the count nor the question about rating takes place.
void countOpening() {
    if (!Welcome::isWanted) return;
    // Recorded before the decision is queued, so that this opening is already included when it is
    // made.
    ZQRate::addOpenTimeToCacheArray();
    // The home page, which is yet to come, may show an advert.
    mainQueue(nullptr,
              [] { LaunchView::afterwards(ZQRate::decideWhetherShowRateViewOrSendFreeBookPackage); });
}

// Gives an empty string if the list or the name is missing, without a warning.
QString serviceKey(const QString& name) {
    return Bundle::propertyList("service-keys").toMap().value(name).toString();
}
}

// Everything here runs before didFinishLaunching, in an order to be kept: the database is upgraded
// before anything reads it, and stored books and fonts are dealt with before a screen could show
// them.
bool AppDelegate::willFinishLaunching(const QVariantMap&) {
    // Has to stay first. The steps that follow work with stored records and expect them in their
    // present form.
    ZQDatabaseUpgrade::upgradeDatabase();
    ZQDatabaseManager::endUsesToCome();
    ZQReaderFontManager::prepareAtLaunch();
    ZQPresetBookManager::handlePresetBooks();
    // Takes up imports that an earlier run of the app left unfinished, before the user can begin
    // new ones.
    ZQImportBookManager::finishInterruptedImports();
    ZQKernelResourcesHandler::handleKernelResources();
    ZQAppMode::setMode(0);
    ZQ50API::initializeCommonParams();
    FontHacker::install();
    UIViewHacker::install();
    // The results of this call and the next are dropped; they are made for what the first access
    // sets up.
    KeyboardManager::shared();
    ZQCloudBooksManager::sharedManager();
    LaunchTasks::removeRemains();
    LaunchTasks::loadUser(); // the first screen asks the servers in his name
    return true;
}

// Runs once the data and the user are ready. Steps needed at each launch belong above the handling
// of the shortcut, which returns early.
bool AppDelegate::didFinishLaunching(const QVariantMap& options) {
    logWhereWeAre();
    // From here on "lastVersion" is the running version. Code that wants to compare it with the
    // one before has to read it earlier.
    UserDefaults::standard().set("lastVersion", Bundle::version());
    countOpening();
    // Routes open their pages on this controller, so it is set before the shortcut or the sign-in
    // notification below can lead anywhere. The cast gives null if the root is of another kind.
    ZQRoute::route().setNavigationController(
        qobject_cast<UINavigationController*>(window_->rootViewController()));
    LaunchTasks::startOutsideServices();
    CartObserverBusiness::observer().getCartBaseInfo();
    IapManager::defaultIapManager();
    StartupEventManager::sharedInstance().startEventForLaunch();
    Speech::start("appid=" + ZQShareConfigure::sharedConfigure().iFlyAppKey());
    // The notification is merely logged here; nothing is opened for it.
    if (options.contains("remoteNotification"))
        LogInfo("Launched from push notification: %1", options["remoteNotification"]);
    registerForPush();

    LaunchTasks::firstStartup();
    LaunchTasks::warnOfStorageTroubles();
    LaunchTasks::fetchWhatWasLost();
    LaunchTasks::deliverLocalNotifications();
    LaunchTasks::fixVirtualAccountError();
    LaunchTasks::fetchBlock();
    // Stays registered as long as this object lives, so pictures and badge are fetched anew each
    // time the network returns, not just at launch.
    NotificationCenter::shared().addObserver(this, NetworkDidReturnNotification, [](const Notification&) {
        MissedPictures::networkDidReturn();
        LaunchTasks::getBadgeInfo();
    });
    announceNewDays();
    // Repeating depends on success alone, so the fetched value is stripped to give the same kind
    // of result as the next call.
    askUntilItWorks([] { return GoldPromotionBusiness::fetchPromotionSwitchValue().withoutValue(); });
    askUntilItWorks(GoldPromotionBusiness::fetchGoldPromotionDesc);
    MonthlyChannelRecord::shareInstance().searchChannelId();
    // These lists belong to an account, so nothing is asked for a user who isn't signed in.
    if (UserInfo::isUserLogin()) {
        MonthlyChannelRecord::shareInstance().loadGetUserChannelBookListJSON();
        ZQCloudBooksManager::sharedManager().updateCloudBooks();
    }
    LaunchTasks::sendWhatWasRead();
    PictureStore::removeForgotten();

    Shortcuts::configShortCutItems();
    // An absent key reads as an empty string, which means an ordinary launch.
    if (const QString shortcut = options["shortcutItem"].toString(); !shortcut.isEmpty()) {
        // The text is copied into the closure because the options don't last until it runs, a
        // quarter of a second later.
        mainQueueAfter(shortcutDelay, this, [shortcut] { Shortcuts::handleShortcutItem(shortcut); });
        // By the platform's convention, false says that the shortcut has been dealt with, so it
        // isn't delivered a second time. The sign-in, merge, plan and analytics steps below don't
        // run on such a launch.
        return false;
    }
    if (options["localNotification"].toMap().value("SignInNotification") == "SignInNotification") {
        // The page is opened now only if the user is signed in already.
        if (isSignedInOrLogIn()) openDailySignIn();
    }
    if (UserInfo::isUserLogin()) ZQFollowBooksBusiness::uploadLocalPursueBooksToService();
    ZQLoginBusiness::offerMerge();
    // Queued as in countOpening, so that the advert, if there is one, is up before anything waits
    // for its end. The prize is registered ahead of the unfinished writing.
    mainQueue(nullptr, [] {
        LaunchView::afterwards(UnclaimedPrize::offer);
        LaunchView::afterwards(PlanFinishReleaseFeelingViewController::goOnWriting);
    });
    ZQReaderPlanManager::sharedReaderPlanManager().syncReaderPlan();
    Analytics::start(serviceKey("SecondAnalyticsAppID"), "AppStore");
    return true;
}

// Takes the number off the app's icon and starts the push service. The token is passed on by
// calling the delegate's own method, in a later turn of the main queue.
void AppDelegate::registerForPush() {
    UIApplication::sharedApplication().setApplicationIconBadgeNumber(0);
    Push::start(serviceKey("PushAPIKey"));
    mainQueue(nullptr,
              [this] { didRegisterForRemoteNotifications(Push::deviceToken()); }); // once the user is known
}

// Also runs after a short interruption, such as a system dialog, when willEnterForeground isn't
// called. What is needed at each activation belongs here.
void AppDelegate::didBecomeActive() {
    LaunchTasks::getBadgeInfo();
    if (Welcome::isWanted) LaunchInfoBusiness::fetchAndSaveLaunchInfo();
    StartupEventManager::sharedInstance().startEventForAppActive();
}

// Sent on any loss of focus, even if the app doesn't go on to the background.
void AppDelegate::willResignActive() { NotificationCenter::shared().post(ZQNotificationClearSelection); }

void AppDelegate::didEnterBackground() {
    UIApplication::sharedApplication().setApplicationIconBadgeNumber(0);
}

// Comes before didBecomeActive on the way back from the background. The opening is counted here
// and not there, or each short interruption would count as one.
void AppDelegate::willEnterForeground() {
    Messaging::shared().applicationWillEnterForeground();
    LaunchTasks::getBadgeInfo();
    countOpening();
}

#include "moc_AppDelegate.cpp"
