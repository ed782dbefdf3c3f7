/*
 * Runs the bookshelf page: its bar buttons, the menu of ways to add books, the plans header above
 * the grid and the one-time cloud shelf guide. Imported files reach it through the import
 * manager's delegate call, which it passes on as a shelf refresh; new chapters of serials end in
 * the same notification. On return to the foreground it scans for files and fetches messages
 * again. Menu and guide exclude each other, as opening the menu closes the guide.
 */
#include "app/UserCenter/Shelf/Page/BookShelfNewViewController.h"

#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"
#include "app/Common/ZQ50AppSettings.h"
#include "app/Common/ZQGlobal.h"
#include "app/Home/Entries/MessageEntryButton.h"
#include "app/Home/Push/ZQAPNSBusiness.h"
#include "app/UserCenter/Shelf/Notifications.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Controller/ZQNavigationBarBackground.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(BookShelfNewViewController)

namespace {
constexpr double guideTime = 4;

// One entry of the menu: what it shows, the page it opens and whether an account is needed first.
struct ShelfWay {
    ZQBookShelfMenuController::Item item;
    QString link;
    QVariantMap parameters = {};
    bool needsAccount = false;
};

// An entry's position here is the index that didSelectMenuIndex() receives. The optional gift
// entry stands last, so 0 to 2 mean the same with or without it; put new optional entries behind
// the fixed ones.
QList<ShelfWay> shelfWays() {
    QList<ShelfWay> ways{{{"云书架", "bookshelf_cloud"}, "sb://CloudShelf/ZQCloudShelfViewController"},
                         {{"Wi-Fi传书", "bookshelf_wifi"}, "sb://BookShelf/WiFiImportViewController"},
                         {{"追更列表", "bookshelf_follow"}, "xib://ZQFollowBooksViewController", {}, true}};
    if (ZQ50AppSettings::settings().giveBookEnabled)
        ways << ShelfWay{{"赠送图书", "bookshelf_gift"},
                         "sb://SendBook/ZQSendBookViewController",
                         {{"fromIM", false}},
                         true};
    return ways;
}
}

void BookShelfNewViewController::buildData() {
    ZQBookShelfViewController::buildData();
    // The manager is shared and has one delegate, so this page replaces whichever was set before.
    ZQImportBookManager::defaultManager().delegate = this;
    messagesButton = itemWithView(make<MessageEntryButton>(HomeBusiness::Notifications));
    ZQAPNSBusiness::fetchAPNSMsgs();
    const auto cameBack = [](const Notification&) {
        // Files may have been put into the documents folder while the application was in the
        // background.
        ZQImportBookManager::defaultManager().startMonitoring();
        ZQAPNSBusiness::fetchAPNSMsgs();
    };
    NotificationCenter::shared().addObserver(this, UIApplicationWillEnterForegroundNotification, cameBack);
}

void BookShelfNewViewController::buildUI() {
    ZQBookShelfViewController::buildUI();
    editButton->setTarget(this, [this](UIBarButtonItem*) { setIsEditing(!isEditing); });
    const auto menuButton = itemWithImageName("bookshelf_add", this, [this] { showMenu(); });
    menuButton->customView()->accessibilityLabel = "添加图书";
    const auto searchButton = itemWithImageName("bookshelf_search", this, [] {
        ZQRoute::route().pushViewWithURL("sb://Home/SearchController", {{"enterFrom", 0}});
    });
    searchButton->customView()->accessibilityLabel = "搜索";
    navigationItem()->setLeftBarButtonItems({menuButton, searchButton});
    // Leaves room for the bar and the plans header, so that the empty view starts below both.
    emptyViewTop->setConstant(ZQNavigationBarBackground::barAreaHeight + ShelfPlans::height);
    plans->load();
    // Called by hand to set the bar's colour and the header's offset before the first scroll.
    scrollViewDidScroll(collectionView.get());
}

QSizeF BookShelfNewViewController::referenceSizeForHeader(UICollectionView* grid, UICollectionViewFlowLayout*,
                                                          int) {
    return {grid->width(), ShelfPlans::height};
}

Ref<UICollectionReusableView> BookShelfNewViewController::viewForSupplementaryElement(UICollectionView*,
                                                                                      UICollectionElementKind,
                                                                                      const NSIndexPath&) {
    return plans->header();
}

// The cards' pictures lie behind the bar, which gets its own colour as they leave.
void BookShelfNewViewController::scrollViewDidScroll(UIScrollView* grid) {
    // Adding the inset makes y zero at rest: with a top inset of 100 the resting offset is -100.
    const double y = grid->contentOffset().y() + grid->contentInset().top();
    plans->setContentOffSet({0, y});
    QColor color = ZQNavigationBarBackground::color;
    // At y 0 the bar is transparent, at half the header's height its alpha is 0.5, beyond the full
    // height 1. The clamp also keeps a pull below the top, where y is negative, at 0.
    color.setAlphaF(float(std::clamp(y / ShelfPlans::height, 0.0, 1.0)));
    if (UIView* background = navigationBarBackground()) background->setBackgroundColor(color);
}

void BookShelfNewViewController::viewDidAppear(bool animated) {
    ZQBookShelfViewController::viewDidAppear(animated);
    NotificationCenter::shared().post(BookShelfDidAppearNotification, this);
    lookForNewChapters();
}

void BookShelfNewViewController::lookForNewChapters() {
    const auto isSerial = [](const Ref<ZQEBook>& book) {
        return book->type == ZQEBook::WholeSerial || book->type == ZQEBook::SerialByChapter;
    };
    // Guests and shelves without a serial cause no request; none_of is true for an empty shelf as
    // well.
    if (!UserInfo::isUserLogin() || std::ranges::none_of(books, isSerial)) return;
    followedSerials->noteUpdatesOnShelf().then(
        this, [](Nothing) { NotificationCenter::shared().post(BookShelfRefresh); });
}

void BookShelfNewViewController::viewWillDisappear(bool animated) {
    ZQBookShelfViewController::viewWillDisappear(animated);
    // Closing also runs the guide's pending callback, so whoever waits for it goes on although the
    // page is left early.
    closeGuide();
}

void BookShelfNewViewController::importBookManagerDidHandleNewImportedFile(const QString&) {
    NotificationCenter::shared().post(BookShelfRefresh);
}

void BookShelfNewViewController::showState() {
    ZQBookShelfViewController::showState();
    editButton->setTitle(isEditing ? "完成" : "编辑");
    // The list is rebuilt at each call, so the edit button comes and goes with the books while the
    // messages button stays.
    QList<Ref<UIBarButtonItem>> items{messagesButton};
    if (!books.isEmpty()) items << editButton;
    navigationItem()->setRightBarButtonItems(items);
}

void BookShelfNewViewController::showMenu() {
    // The guide goes first, so that it does not lie over the menu.
    closeGuide();
    QList<ZQBookShelfMenuController::Item> items;
    for (const ShelfWay& way : shelfWays())
        items << way.item;
    // The menu hangs below the first of the left buttons, so buildUI() must keep the menu button
    // in front of the search button.
    menu = ZQBookShelfMenuController::showBelow(navigationItem()->leftBarButtonItem()->customView().get(),
                                                items, this);
}

void BookShelfNewViewController::didSelectMenuIndex(int index) {
    menu->dismissPopover(true);
    const ShelfWay way = shelfWays().at(index);
    // Without an account the choice ends here and this call opens no page.
    if (way.needsAccount && !isSignedInOrLogIn()) return;
    ZQRoute::route().pushViewWithURL(way.link, way.parameters);
}

void BookShelfNewViewController::showCloudShelfGuide(const std::function<void()>& done) {
    // In these cases done runs at once. The flag is set further down, so a guest or a page off
    // screen does not use up the single showing.
    if (ZQGlobal::hasShowCloudShelfGuideView() || !UserInfo::isUserLogin() || !isOnScreen()) return done();
    ZQGlobal::setHasShowCloudShelfGuideView(true);
    // Must be stored before the guide can close, as closeGuide() takes the callback from here.
    guideIsDone = done;
    guide = UINib::view<UIView>("CloudShelfGuide", this);
    view()->addSubview(guide);
    // The guide may be closed before the 4 seconds are over; the late call then finds no guide and
    // returns.
    mainQueueAfter(guideTime, this, [this] { closeGuide(); });
}

void BookShelfNewViewController::closeGuide() {
    if (!guide) return;
    // The member is emptied before the view is removed, so a repeated call returns above and the
    // callback is handed on once.
    std::exchange(guide, nullptr)->removeFromSuperview();
    mainQueue(this, std::exchange(guideIsDone, {})); // what comes next may show a page
}

#include "moc_BookShelfNewViewController.cpp"
