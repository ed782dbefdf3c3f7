/*
 * Shows one of several pages above a tab bar. On loading, placeholders are exchanged for the pages
 * that their links name, and then `buildUI` embeds the current one. A tap goes through
 * `tabBarDidSelectItem` and `setCurrentIndex` to `updateUI`, which swaps the embedded page and
 * copies its title and buttons to the container. Changes that a page makes later arrive through
 * the connections from its `awakeFromNib`. `current` is the chosen position, while `shown` is the
 * page really embedded; the status bar and the orientation follow `shown`.
 */
#include "app/ZQFramework/Controller/ZQTabBarController.h"

#include "app/ZQFramework/Controller/ChildControllers.h"
#include "app/ZQFramework/Controller/ZQNavigationBarBackground.h"
#include "app/ZQFramework/Route/UILink.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/navigation/RoomForBars.h"

REGISTER_CLASS(ZQTabBarViewController)
REGISTER_CLASS(ZQTabBarController)

namespace {
// A page of another class counts as 0 and so sorts to the front; among equals the stable sort
// keeps the order of the layout file.
int tabIndexOf(const Ref<UIViewController>& page) {
    const auto* tab = qobject_cast<ZQTabBarViewController*>(page.get());
    return tab ? tab->tabIndex : 0;
}

// The page that takes a placeholder's place: itself when it has no link, null when its link names none.
Ref<UIViewController> pageFor(const Ref<UIViewController>& placeholder) {
    const QString link = UILink(*placeholder);
    if (link.isNull()) return placeholder;
    const Ref<UIViewController> page = instantiateController(link);
    if (!page) return nullptr;
    page->setTabBarItem(placeholder->tabBarItem());
    setUILink(*page, link);
    const auto* navigation = qobject_cast<UINavigationController*>(page.get());
    // The container has the navigation bar, so only the first page of a navigation controller is
    // taken. An empty stack gives null, and the tab is left out.
    return navigation ? navigation->viewControllers().value(0) : page;
}
}

void ZQTabBarViewController::awakeFromNib() {
    ZQViewController::awakeFromNib();
    // The parent is looked up at each change, not when connecting. Without a parent the change
    // goes nowhere, and `takeNavigationItem` fetches the current state when the page is shown.
    const auto forward = [this](auto* sender, auto change, auto handOn) {
        connect(sender, change, this, [this, handOn] {
            if (UIViewController* parent = parentViewController()) handOn(*parent);
        });
    };
    UINavigationItem* item = navigationItem();
    forward(this, &UIViewController::titleChanged, [this](auto& parent) { parent.setTitle(title()); });
    forward(item, &UINavigationItem::titleViewChanged,
            [item](auto& parent) { parent.navigationItem()->setTitleView(item->titleView()); });
    forward(item, &UINavigationItem::leftBarButtonItemsChanged, [item](auto& parent) {
        parent.navigationItem()->setLeftBarButtonItems(item->leftBarButtonItems());
    });
    forward(item, &UINavigationItem::rightBarButtonItemsChanged, [item](auto& parent) {
        parent.navigationItem()->setRightBarButtonItems(item->rightBarButtonItems());
    });
}

ZQTabBarController::ZQTabBarController() {
    // The view reaches up behind the navigation bar, so the room for the bars is made by
    // `adjustScrollViewContentInset` instead of automatically.
    extendedLayoutIncludesOpaqueBars = true;
    automaticallyAdjustsScrollViewInsets = false;
}

void ZQTabBarController::viewDidLoad() {
    // Has to come before the base's `viewDidLoad`, which calls `buildUI` and so embeds a page: a
    // placeholder would be shown otherwise.
    reloadControllers();
    ZQViewController::viewDidLoad();
}

void ZQTabBarController::reloadControllers() {
    const auto hasLink = [](const Ref<UIViewController>& page) { return !UILink(*page).isNull(); };
    // A list without links is left as it is, in its own order.
    if (std::none_of(viewControllers.begin(), viewControllers.end(), hasLink)) return;
    auto placeholders = std::exchange(viewControllers, {});
    // Afterwards the position in the list is what counts, not `tabIndex`: pages with 2, 0 and 5
    // end up at 1, 0 and 2.
    std::stable_sort(placeholders.begin(), placeholders.end(),
                     [](const auto& a, const auto& b) { return tabIndexOf(a) < tabIndexOf(b); });
    for (const auto& placeholder : placeholders) {
        if (const auto page = pageFor(placeholder)) viewControllers << page;
    }
}

void ZQTabBarController::buildUI() {
    if (tabBar) tabBar->setSelectedItem(tabBar->items().value(current).get());
    updateUI();
    // Set last, so that the tab bar can't call back into `setCurrentIndex` while the page is being
    // built.
    if (tabBar) tabBar->setDelegate(this);
}

void ZQTabBarController::setCurrentIndex(int index) {
    // Also catches an item that the bar doesn't know: `indexOf` gives -1, for which there is no
    // page.
    if (index == current || !controllerAtIndex(index)) return;
    oldIndex = std::exchange(current, index);
    // Before loading only the number is kept; `buildUI` shows that page later.
    if (!isViewLoaded()) return;
    if (tabBar) tabBar->setSelectedItem(tabBar->items().value(index).get());
    updateUI();
}

void ZQTabBarController::tabBarDidSelectItem(UITabBar* bar, UITabBarItem* item) {
    setCurrentIndex(bar->items().indexOf(item));
}

void ZQTabBarController::updateUI() {
    if (current == 0 && tabBar && !tabBar->items().isEmpty()) tabBar->items().first()->setBadgeValue({});
    UIViewController* page = controllerAtIndex(current);
    // Without a page or a place for it, the page shown before stays.
    if (!page || !contentView) return;
    if (shown) hideContentController(shown.data());
    shown = page;
    embedChild(*this, page, *contentView);
    takeNavigationItem(*page);
    // A page whose view is itself a scroll view gets the room even if it hasn't asked for
    // automatic insets. This comes after embedding.
    if (page->automaticallyAdjustsScrollViewInsets || qobject_cast<UIScrollView*>(page->view()))
        adjustScrollViewsIn(*page->view());
    setNeedsStatusBarAppearanceUpdate();
}

void ZQTabBarController::takeNavigationItem(UIViewController& page) {
    const UINavigationItem* item = page.navigationItem();
    // Title view and buttons are copied even when there are none, so that those of the previous
    // page go away.
    navigationItem()->setTitleView(item->titleView());
    if (!item->titleView())
        setTitle(page.title());
    else if (const UINavigationController* navigation = navigationController())
        item->titleView()->setTintColor(navigation->navigationBar()->tintColor());
    navigationItem()->setRightBarButtonItems(item->rightBarButtonItems());
    navigationItem()->setLeftBarButtonItems(item->leftBarButtonItems());
}

// What scrolls inside a scroll view, such as a row of covers in a list, does not touch the bars.
void ZQTabBarController::adjustScrollViewsIn(UIView& view) {
    if (auto* scrollView = qobject_cast<UIScrollView*>(&view))
        return adjustScrollViewContentInset(*scrollView);
    // The walk goes over a copy of the list, which a change of the subviews can't disturb.
    for (const auto& subview : QList(view.subviews()))
        adjustScrollViewsIn(*subview);
}

void ZQTabBarController::adjustScrollViewContentInset(UIScrollView& scrollView) {
    // Before the first layout the tab bar's height is 0; the standard height stands in for it.
    const bool isLaidOut = tabBar && tabBar->height() > 0;
    makeRoomForBars(scrollView, ZQNavigationBarBackground::barAreaHeight,
                    isLaidOut ? tabBar->height() : UITabBar::barHeight);
}

void ZQTabBarController::displayContentController(const Ref<UIViewController>& page) {
    addChildViewController(page);
    page->didMoveToParentViewController(this);
}

void ZQTabBarController::hideContentController(const Ref<UIViewController>& page) { removeChild(page); }

bool ZQTabBarController::shouldAutorotate() { return !shown || shown->shouldAutorotate(); }

UIInterfaceOrientationMask ZQTabBarController::supportedInterfaceOrientations() {
    return shown ? shown->supportedInterfaceOrientations()
                 : ZQViewController::supportedInterfaceOrientations();
}

UITabBar* tabBar(UIViewController* page) {
    // The search ends at the nearest container even if that one has no tab bar, and then gives
    // null.
    for (; page; page = page->parentViewController()) {
        if (const auto* container = qobject_cast<ZQTabBarController*>(page)) return container->tabBar.get();
    }
    return nullptr;
}

#include "moc_ZQTabBarController.cpp"
