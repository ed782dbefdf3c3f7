/*
 * Adds to the shelf page what its tab needs: cards above the books, two bar menus, a look for new
 * chapters, word of imported files and a guide that points once at the add button. The overrides
 * call the base class first and then add their part. showMenu() keeps the entries of the open
 * menu, so that didSelectMenuIndex() can run the chosen one by its index. The guide and the
 * callback that waits for it are set together and both end in closeGuide().
 */
#include "app/Shelf/Page/BookShelfNewViewController.h"

#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"
#include "app/Common/ZQ50AppSettings.h"
#include "app/Common/ZQBSUserDefaults.h"
#include "app/Common/ZQGlobal.h"
#include "app/Links/SearchPage.h"
#include "app/Links/ShelfPages.h"
#include "app/Services/Library/Import/BookImport.h"
#include "app/Services/Library/Notifications.h"
#include "app/Services/Messages/ZQAPNSBusiness.h"
#include "app/Shared/Widgets/MessageEntryButton.h"
#include "app/Shelf/WiFi/WiFiImportViewController.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Controller/ZQNavigationBarBackground.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Store/Records/ZQClick.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(BookShelfNewViewController)

namespace {
// Seconds until the guide closes by itself.
constexpr double guideTime = 4;
constexpr double roomAboveCards = 12; // below the bar, at rest
}

void BookShelfNewViewController::buildData() {
    ZQBookShelfViewController::buildData();
    // From here on, imported files are reported to importBookManagerDidHandleNewImportedFile().
    ZQImportBookManager::defaultManager().delegate = this;
    messagesButton = itemWithView(make<MessageEntryButton>(MessageEntryButton::Notifications));
    ZQAPNSBusiness::fetchAPNSMsgs();
    // A return from the background repeats the fetch of messages made above and also starts the
    // import manager's monitoring.
    const auto cameBack = [](const Notification&) {
        ZQImportBookManager::defaultManager().startMonitoring();
        ZQAPNSBusiness::fetchAPNSMsgs();
    };
    NotificationCenter::shared().addObserver(this, UIApplicationWillEnterForegroundNotification, cameBack);
}

void BookShelfNewViewController::buildUI() {
    ZQBookShelfViewController::buildUI();
    // leftButtons is read when the button is tapped, not now, so it may be filled further down.
    const auto addButton =
        itemWithImageName("bookshelf_add", this, [this] { showMenu(*leftButtons.first(), waysToBooks()); });
    addButton->customView()->accessibilityLabel = "添加图书";
    const auto searchButton = itemWithImageName("bookshelf_search", this, [] { openSearchPage(); });
    searchButton->customView()->accessibilityLabel = "搜索";
    leftButtons = {addButton, searchButton};
    // arrangements() runs at each tap, so its last entry fits the way in which the shelf is shown
    // at that moment.
    arrangeButton = itemWithImageName("iPhone_bookshelf_menu", this,
                                      [this] { showMenu(*arrangeButton, arrangements()); });
    arrangeButton->customView()->accessibilityLabel = "菜单";
    // Leaves room for the bar and for the cards, which stand there without books too.
    emptyViewTop->setConstant(ZQNavigationBarBackground::barAreaHeight + ShelfPlans::height);
    // No scroll has happened yet, so the bar gets its first colour here.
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

// The cards' pictures lie behind the bar, which has its own colour as soon as a card slides below it, and for
// its words while books are chosen.
void BookShelfNewViewController::scrollViewDidScroll(UIScrollView* grid) {
    // Measured from the position at rest: with a top inset of 88 the offset rests at -88, which
    // makes y 0. At y = 6 the bar is half opaque, and from 12 on it is fully so.
    const double y = grid->contentOffset().y() + grid->contentInset().top();
    plans->setContentOffSet({0, y});
    QColor color = ZQNavigationBarBackground::color;
    // Pulling the grid down makes y negative, and scrolling on takes it past the limit, hence the
    // clamp.
    color.setAlphaF(isEditing ? 1 : float(std::clamp(y / roomAboveCards, 0.0, 1.0)));
    if (UIView* background = navigationBarBackground()) background->setBackgroundColor(color);
}

void BookShelfNewViewController::viewWillAppear(bool animated) {
    ZQBookShelfViewController::viewWillAppear(animated);
    plans->load(); // another phone may have joined one
}

void BookShelfNewViewController::viewDidAppear(bool animated) {
    ZQBookShelfViewController::viewDidAppear(animated);
    NotificationCenter::shared().post(BookShelfDidAppearNotification, this);
    lookForNewChapters();
}

// Asks for updates only if a user is signed in and some book, also one inside a group, is a
// serial. The refresh posted afterwards goes through the base class's observer, which redraws only
// if something differs.
void BookShelfNewViewController::lookForNewChapters() {
    const auto hasSerial = [](const ShelfItem& item) {
        return std::ranges::any_of(item.books, [](const Ref<ZQEBook>& book) { return book->isSerial(); });
    };
    if (!UserInfo::isUserLogin() || std::ranges::none_of(items, hasSerial)) return;
    followedSerials->noteUpdatesOnShelf().then(
        this, [](Nothing) { NotificationCenter::shared().post(BookShelfRefresh); });
}

void BookShelfNewViewController::viewWillDisappear(bool animated) {
    ZQBookShelfViewController::viewWillDisappear(animated);
    // Also runs the callback given to showCloudShelfGuide(), so whoever waits for it goes on when
    // the page is left.
    closeGuide();
}

void BookShelfNewViewController::importBookManagerDidHandleNewImportedFile(const QString&) {
    ZQSandboxHelper::announceImport();
}

void BookShelfNewViewController::showState() {
    ZQBookShelfViewController::showState();
    // Editing starts and ends without a scroll, yet it changes the bar's opacity, so the colour is
    // worked out again.
    scrollViewDidScroll(collectionView.get());
}

void BookShelfNewViewController::showBarItems() {
    navigationItem()->setLeftBarButtonItems(leftButtons);
    QList<Ref<UIBarButtonItem>> right{messagesButton};
    // An empty shelf has nothing to arrange; the messages stay within reach.
    if (!items.isEmpty()) right.prepend(arrangeButton);
    navigationItem()->setRightBarButtonItems(right);
}

void BookShelfNewViewController::showMenu(const UIBarButtonItem& button, const QList<MenuEntry>& entries) {
    closeGuide();
    // Kept in the order of the rows, because the menu answers with an index alone.
    menuEntries = entries;
    QList<ZQBookShelfMenuController::Item> rows;
    for (const MenuEntry& entry : entries)
        rows << entry.item;
    menu = ZQBookShelfMenuController::showBelow(button.customView().get(), rows, this);
}

void BookShelfNewViewController::didSelectMenuIndex(int index) {
    // The menu is dismissed before the action runs, since the action may push a page or start
    // editing.
    menu->dismissPopover(true);
    menuEntries[index].choose();
}

QList<BookShelfNewViewController::MenuEntry> BookShelfNewViewController::waysToBooks() {
    // Wraps an action so that the login is checked when the entry is tapped, not when the menu is
    // made. If the check says no, the action doesn't run.
    const auto withAccount = [](const std::function<void()>& go) {
        return [go] {
            if (isSignedInOrLogIn()) go();
        };
    };
    QList<MenuEntry> ways{{{"云书架", "bookshelf_cloud"},
                           [] {
                               addTimedClick("addBuyBookInFloatPlus");
                               openCloudShelf();
                           }},
                          {{"Wi-Fi传书", "bookshelf_wifi"},
                           [] {
                               addTimedClick("transferBookInFloatPlus");
                               ZQRoute::route().pushView(make<WiFiImportViewController>());
                           }},
                          {{"去书城", "bookshelf_store"},
                           [this] {
                               addTimedClick("lookBookCityInFloatPlus");
                               gotoBookStore();
                           }},
                          {{"追更列表", "bookshelf_follow"}, withAccount(openFollowedBooks)}};
    // The menu's rows are made from this same list, so an optional entry can't put the indexes out
    // of step.
    if (ZQ50AppSettings::settings().giveBookEnabled)
        ways << MenuEntry{{"赠送图书", "bookshelf_gift"}, withAccount([] { openGiftChoice(); })};
    return ways;
}

QList<BookShelfNewViewController::MenuEntry> BookShelfNewViewController::arrangements() {
    // Read once, so that the label and the action of the last entry agree: while the list is
    // shown, it offers covers and stores false.
    const bool isList = ZQBSUserDefaults::showsShelfAsList();
    return {{{"时间排序", "bookshelf_shijianpx"},
             [this] {
                 addTimedClick("sortByTimeInFloat");
                 sortBy(ShelfArrangement::ByTime);
             }},
            {{"首字母排序", "bookshelf_zimupx"}, [this] { sortBy(ShelfArrangement::ByName); }},
            {{"快速分组", "bookshelf_zhuangtaifz"},
             [this] {
                 addTimedClick("quickGroupInFloat");
                 ShelfArrangement::groupByCategory();
                 // The items on the page were read before the grouping, so they have to be read
                 // again.
                 reloadBooks();
             }},
            {{"整理书架", "bookshelf_zhenglisj"},
             [this] {
                 addTimedClick("cleanBookInFloat");
                 setIsEditing(true);
             }},
            {isList ? ZQBookShelfMenuController::Item{"封面显示", "bookshelf_grid"}
                    : ZQBookShelfMenuController::Item{"列表显示", "bookshelf_list"},
             [this, isList] {
                 ZQBSUserDefaults::setShowsShelfAsList(!isList);
                 reloadBooks();
             }}};
}

void BookShelfNewViewController::sortBy(ShelfArrangement::Order order) {
    // Stored before the reload, so that the new order can take effect in it.
    ZQGlobal::setBookshelfSortedMode(order);
    reloadBooks();
}

// Runs done at once if the guide has been shown before, nobody is signed in or the page isn't on
// screen; otherwise when the guide closes.
void BookShelfNewViewController::showCloudShelfGuide(const std::function<void()>& done) {
    if (ZQGlobal::hasShowCloudShelfGuideView() || !UserInfo::isUserLogin() || !isOnScreen()) return done();
    // Set only when the guide is about to appear, so the early return above leaves it for another
    // time.
    ZQGlobal::setHasShowCloudShelfGuideView(true);
    guideIsDone = done;
    const auto page = make<UIViewController>();
    page->setView(UINib::view<UIView>("CloudShelfGuide", this));
    guide = make<PopoverController>(page);
    guide->theme = {.arrowHeight = 6, .arrowBase = 14, .fillColor = Look::accent()};
    guide->setPopoverContentSize(page->view()->size());
    guide->delegate = this;
    guide->passthroughViews = {navigationController()->view()}; // any touch does what it does, and closes it
    guide->dismissesOnPassthroughTap = true;
    UIView* addButton = leftButtons.first()->customView().get();
    guide->presentPopoverFromRect(addButton->bounds(), addButton, PopoverArrow::Up, true);
    // If the guide has been closed by then, closeGuide() finds nothing to do.
    mainQueueAfter(guideTime, this, [this] { closeGuide(); });
}

// Called by the timer, by a menu that opens, when the page disappears and when the popover reports
// its dismissal. Only the first of these has an effect.
void BookShelfNewViewController::closeGuide() {
    if (!guide) return;
    // guide is emptied before the dismissal starts, so a report of it that comes back here returns
    // at the test above and the callback runs just once.
    std::exchange(guide, nullptr)->dismissPopover(true);
    mainQueue(this, std::exchange(guideIsDone, {})); // what comes next may show a page
}

#include "moc_BookShelfNewViewController.cpp"
