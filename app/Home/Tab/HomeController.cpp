/*
 * Runs the home tab: it puts the recent books above the feed, loads the feed for the current user
 * and reacts to sign-ins, scrolling and taps on rows. Nothing is loaded until start() has run, one
 * turn of the main queue after awakeFromNib; appearing earlier has no effect beyond the base class
 * and the navigation bar. From then on feedsUser decides whether a load is due: userChanged
 * compares it with the current token, and viewWillAppear loads when it is empty. Work that needs a
 * visible list is kept in flags until the view appears.
 */
#include "app/Home/Tab/HomeController.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/TabBadgeBusiness.h"
#include "app/Common/UserInfo.h"
#include "app/Common/Welcome.h"
#include "app/Home/Advert/LaunchInfoBusiness.h"
#include "app/Home/Entries/HomeNotificationCell.h"
#include "app/Home/Feed/SearchEntry.h"
#include "app/Home/HomeBusiness.h"
#include "app/Home/ZQActivityInfoBusiness.h"
#include "app/Links/ChannelPages.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Messages/UnreadCounts.h"
#include "app/Services/Messages/ZQAPNSBusiness.h"
#include "app/Services/Messages/ZQIMMsgManager.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/Shared/Widgets/MessageEntryButton.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIWindow.h"

REGISTER_CLASS(HomeController)

namespace {
const QString failure = "网络有问题，稍后再试试";

// The two entries are 22 wide at 0 and 32, which fills the width of 54; a top of 11 centres them
// in the height of 44.
Ref<UIBarButtonItem> messageEntriesItem() {
    const auto entries = make<UIView>(QRectF(5, 0, 54, 44));
    for (const auto& [kind, left] :
         {std::pair{MessageEntryButton::Notifications, 0.}, {MessageEntryButton::BarUpdates, 32.}}) {
        const auto entry = make<MessageEntryButton>(kind);
        entry->setFrame({left, 11, 22, 22});
        entries->addSubview(entry);
    }
    return itemWithView(entries);
}
}

// Building

// The tabs are made before the user is restored and the router is set.
void HomeController::awakeFromNib() {
    FeedController::awakeFromNib();
    mainQueue(this, [this] { start(); });
}

// The list business gets its page size and its marking of followed channels before the base class
// builds its data, and so before a load can start.
void HomeController::buildData() {
    business = homeListBusiness;
    homeListBusiness->leastRowsForMore = ZQHomeListBusiness::pageSize;
    homeListBusiness->marksFollowedChannels = true;
    FeedController::buildData();
    connect(&HomeBusiness::shareInstance(), &HomeBusiness::headerModelChanged, this,
            &HomeController::showRecentBooks);
    observeNotifications();
}

void HomeController::buildUI() {
    FeedController::buildUI();
    navigationItem()->setLeftBarButtonItems({spacer(), messageEntriesItem()});
    navigationItem()->setRightBarButtonItems(searchEntryItems(this));
    // The button is only ever revealed here: once there has been more to load, it stays.
    connect(this, &HomeController::hasMoreDataChanged, this, [this] {
        if (hasMoreData()) strategyBtn->setHidden(false);
    });
    connect(headerView.get(), &RecentBooksView::bookChosen, this,
            [this](const Ref<ZQEBook>& book) { openBook(book, this); });
}

// The reactions take no notice of what a notification carries; they read the present state from
// the shared objects instead.
void HomeController::observeNotifications() {
    const auto on = [this](const QString& name, const std::function<void()>& react) {
        // react is copied into the observer, because the reference ends with this call while the
        // observer lives on.
        NotificationCenter::shared().addObserver(this, name, [react](const Notification&) { react(); });
    };
    for (const QString& name : {UserDidLoginNotification, UserDidLogoutNotification, TouristLoginFinish})
        on(name, [this] { userChanged(); });
    on(UIApplicationWillEnterForegroundNotification, [this] { countNewArticles(); });
    // Out of sight this can be skipped, since viewWillAppear asks for the header again.
    on(BookShelfRefresh, [this] {
        if (isInSight()) HomeBusiness::shareInstance().loadHomeHeaderInfo();
    });
    // The wish is noted first, so that a guide asked for out of sight is shown by viewDidAppear.
    on(HomeShowGuideNotification, [this] {
        wantsGuide = true;
        showGuideIfWanted();
    });
}

// The order matters. hasStarted must be set before userChanged, which returns at once without it.
// countNewArticles must come before userChanged too: it notes whether a feed has been asked for,
// and at this point none has, so the bar stays hidden.
void HomeController::start() {
    loadViewIfNeeded();
    hasStarted = true;
    if (Welcome::isWanted) LaunchInfoBusiness::loadLaunchView();
    countNewArticles();
    UnreadCounts::shared().countAnew();
    userChanged();
    ZQAPNSBusiness::fetchAPNSMsgs();
    askForActivity();
    reopenLastBook();
}

void HomeController::askForActivity() {
    constexpr int onHomeTab = 2;
    // The asking can outlive the page, hence the guarded pointer. Once the page is gone, a
    // finished task is returned in place of another request.
    askUntilItWorks([page = QPointer(this)] {
        if (!page) return AsyncTask<>::withValue({});
        const auto activities = make<ZQActivityInfoBusiness>();
        // The continuation holds its own reference to activities, which keeps the request and its
        // answer alive until they are read.
        return activities->loadGetActivityListWithConfigType(onHomeTab).then(page, [=](Nothing) {
            // value(0) gives null for an empty list, and the banner then stays hidden.
            if (const auto first = activities->activityListRequest()->activity.value(0))
                page->authorsVoteImageView->showActivity(*first);
        });
    });
}

// Appearing

void HomeController::viewWillAppear(bool animated) {
    FeedController::viewWillAppear(animated);
    if (UINavigationController* navigation = navigationController())
        navigation->setNavigationBarHidden(false, animated);
    if (!hasStarted) return;
    showUserName();
    TabBadgeBusiness::hideTabbarBadgeAtIndex(ZQRoute::Home);
    HomeBusiness::shareInstance().loadHomeHeaderInfo();
    // feedsUser is empty after a failed first page, or after a change of user for which no load
    // was begun. Coming back to the tab is thus what tries again.
    if (!feedsUser) loadData({});
}

void HomeController::viewDidAppear(bool animated) {
    FeedController::viewDidAppear(animated);
    if (!hasStarted) return;
    // userChanged sets the flag; the exchange clears it, so the list jumps to the top once per
    // change and not at each appearance.
    if (std::exchange(needsGoTop, false)) scrollToTop();
    BuryPoint::modelWrap().setWay(BuryPoint::Way::HomePage);
    showGuideIfWanted();
}

// The top of the list lies at minus the inset: with an inset of 64 the offset is -64, and 0 would
// leave the first 64 points covered.
void HomeController::scrollToTop() {
    tableView->setContentOffset({0, -tableView->contentInset().top()}, true);
}

// The name in personalInfo goes before the plain nickname, and without either the tab's own title
// stands. The container gets the same title.
void HomeController::showUserName() {
    const UserInfo& user = UserInfo::sharedInstance();
    const QString name = user.personalInfo ? user.personalInfo->nickNameAll : user.nickName;
    setTitle(name.isEmpty() ? "首页" : name);
    if (UIViewController* container = parentViewController()) container->setTitle(title());
}

// The books go in first, because wantedHeight depends on whether there are any. The frame is then
// set before the table receives the view as its header.
void HomeController::showRecentBooks() {
    headerView->configureHeaderWithInfo(
        HomeBusiness::shareInstance().headerModel().value<HomeHeaderView::Books>());
    headerView->setFrame({0, 0, tableView->width(), headerView->wantedHeight()});
    tableView->setTableHeaderView(headerView);
}

void HomeController::showGuideIfWanted() {
    // The test for sight comes first, so a wish made out of sight is not used up. It also ensures
    // that there is a window to pass on.
    if (isInSight() && std::exchange(wantsGuide, false)) showHomeGuide(*tableView->window());
}

// The feed

void HomeController::userChanged() {
    if (!hasStarted) return;
    showUserName();
    if (isInSight()) HomeBusiness::shareInstance().loadHomeHeaderInfo();
    const UserInfo& user = UserInfo::sharedInstance();
    // An empty feedsUser equals no token, not even an empty one, so after a failure the same user
    // is loaded anew.
    if (feedsUser == user.token) return;
    // Cleared before the decision below: if no load follows now, viewWillAppear finds it empty and
    // loads.
    feedsUser.reset();
    needsGoTop = true;
    // Without a token a guest is being signed in, which is announced.
    if (!user.token.isEmpty() || isInSight()) loadFeed({});
}

// A null cursor asks for the first page, another one for the rows that follow it. userChanged goes
// straight to loadFeed and so leaves out the renewal.
void HomeController::loadData(const QVariant& cursor) {
    if (cursor.isNull()) ZQIMMsgManager::baseConfiguration(); // renews a sign-in that has failed
    loadFeed(cursor);
}

void HomeController::loadFeed(const QVariant& cursor) {
    msgNotifView->setHidden(true);
    removeDeleteButton();
    if (cursor.isNull()) {
        // Noted when asking, not when answered, so a second announcement of the same user during
        // the load does not start another.
        feedsUser = UserInfo::sharedInstance().token;
        // The exchange yields the user before this one. On the first load that is nobody, so the
        // stored page is shown; a refresh for the same token finds it equal and leaves the rows
        // alone.
        if (std::exchange(storedUser, feedsUser) != feedsUser) homeListBusiness->loadCacheFirstPageDetail();
    }
    const AsyncTask<> load = homeListBusiness->loadFirstPageDetailWithTime(cursor);
    // Asked after the stored page has been read, so the sign turns only if that brought no rows.
    waitingSign->setAnimating(proxy->cellViewModels.isEmpty());
    load.continueWith(this, [this, cursor](const AsyncTask<>& ended) {
        waitingSign->stopAnimating();
        // A failure while loading further rows changes nothing here; only a failed first page
        // counts as not loaded.
        if (!ended.error() || !cursor.isNull()) return;
        feedsUser.reset();
        // Stored or older rows stay in view after a failure; the empty row is just for a list that
        // has none.
        if (!proxy->cellViewModels.isEmpty()) return;
        storedUser.reset(); // the next load begins without this row
        homeListBusiness->showEmptyRow();
    });
}

void HomeController::showPromptViewForPromptType(int) {
    // Out of sight a failure passes silently, as the first load often runs before the tab is
    // shown.
    if (isInSight()) ZQHUD::alertWithMessage(failure);
}

ZQPromptMetadata HomeController::promptMetadataForError(int) { return {{}, failure, refreshAnswer()}; }

// At the start the first page brings them anyway; later a bar offers them.
void HomeController::countNewArticles() {
    homeListBusiness->getFirstPageRemindCountWithTime().then(
        this, [this, isLater = feedsUser.has_value()](Nothing) {
            if (homeListBusiness->articleCount() <= 0) return;
            TabBadgeBusiness::showTabbarBadgeAtIndex(ZQRoute::Home);
            msgNotifView->setMsgNumber(homeListBusiness->articleCount());
            msgNotifView->setHidden(!isLater);
        });
}

// Loading also hides the bar that was tapped, since loadFeed does so first.
void HomeController::showNewArticles() {
    loadData({});
    scrollToTop();
}

void HomeController::scrollViewDidScroll(UIScrollView* list) {
    FeedController::scrollViewDidScroll(list);
    removeDeleteButton(); // its cell may come back with another row
    authorsVoteImageView->followList(*list);
}

// Taps

void HomeController::handleTableCellEvent(const CellEvent& event) {
    // While the delete button is out, the next event from a cell only puts it away and is not
    // acted on. showDeleteButton therefore never meets an older button.
    if (deleteView) return removeDeleteButton();
    if (const auto* cell = qobject_cast<HomeNotificationCell*>(event.cell.get()))
        return handleNotificationCellEvent(event, *refIn<ZQFirstPageDigestList>(cell->model()));
    FeedController::handleTableCellEvent(event);
}

void HomeController::handleNotificationCellEvent(const CellEvent& event, const ZQFirstPageDigestList& item) {
    if (event.number == HomeNotificationCell::More) return showDeleteButton(event, item.digest->id);
    if (event.number == HomeNotificationCell::Top)
        return openArticlePage({.source = TargetSource::ChannelArticle,
                                .id = item.digest->id,
                                .channelId = item.channel->channelId});
    if (event.number == CellEvent::Selected) openChannelPage(item.channel->channelId);
}

// The button is a subview of the cell and is placed from its right and lower edges: in a view 375
// wide it begins at 231. The article's id is kept by value, so it does not depend on what the cell
// shows later.
void HomeController::showDeleteButton(const CellEvent& event, const QString& articleId) {
    deleteView = make<HomeDeleteMsgView>();
    deleteView->indexPath = event.indexPath;
    deleteView->setFrame({QPointF(view()->width() - 144, event.cell->height() - 80), deleteView->size()});
    event.cell->addSubview(deleteView);
    tapGestureSignal(deleteView.get()).subscribe(this, [this, articleId](auto) {
        // The row is copied first, because removeDeleteButton clears deleteView.
        const NSIndexPath row = deleteView->indexPath;
        removeDeleteButton();
        // The row goes at once, without waiting for the answer to the deletion. If it was the last
        // one, the first page is loaded again.
        homeListBusiness->deleteArticleWithArticleID(articleId);
        proxy->deleteViewModelAtIndexPath(row);
        if (proxy->cellViewModels.isEmpty()) loadData({});
    });
}

void HomeController::removeDeleteButton() {
    // The member is emptied before the view is taken out; with no button shown this does nothing.
    if (const auto button = std::exchange(deleteView, nullptr)) button->removeFromSuperview();
}

#include "moc_HomeController.cpp"
