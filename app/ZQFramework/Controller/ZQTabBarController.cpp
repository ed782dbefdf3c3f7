#include "app/ZQFramework/Controller/ZQTabBarController.h"

#include "app/ZQFramework/Route/UILink.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIScrollView.h"

REGISTER_CLASS(ZQTabBarViewController)
REGISTER_CLASS(ZQTabBarController)

namespace {
constexpr double topBarsHeight = 64;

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
    return navigation ? navigation->viewControllers().value(0) : page;
}
}

void ZQTabBarController::viewDidLoad() {
    reloadControllers();
    ZQViewController::viewDidLoad();
}

void ZQTabBarController::reloadControllers() {
    const auto hasLink = [](const Ref<UIViewController>& page) { return !UILink(*page).isNull(); };
    if (std::none_of(viewControllers.begin(), viewControllers.end(), hasLink)) return;
    auto placeholders = std::exchange(viewControllers, {});
    std::stable_sort(placeholders.begin(), placeholders.end(),
                     [](const auto& a, const auto& b) { return tabIndexOf(a) < tabIndexOf(b); });
    for (const auto& placeholder : placeholders) {
        if (const auto page = pageFor(placeholder)) viewControllers << page;
    }
}

void ZQTabBarController::buildUI() {
    if (tabBar) tabBar->setSelectedItem(tabBar->items().value(current).get());
    updateUI();
    if (tabBar) tabBar->setDelegate(this);
}

void ZQTabBarController::setCurrentIndex(int index) {
    if (index == current || !controllerAtIndex(index)) return;
    current = index;
    if (!isViewLoaded()) return;
    if (tabBar) tabBar->setSelectedItem(tabBar->items().value(index).get());
    updateUI();
}

void ZQTabBarController::tabBarDidSelectItem(UITabBar* bar, UITabBarItem* item) {
    setCurrentIndex(bar->items().indexOf(item));
}

void ZQTabBarController::updateUI() {
    UIViewController* page = controllerAtIndex(current);
    if (!page || !contentView) return;
    if (current == 0 && tabBar && !tabBar->items().isEmpty()) tabBar->items().first()->setBadgeValue({});
    if (shown) {
        shown->disconnect(this);
        shown->navigationItem()->disconnect(this);
        shown->willMoveToParentViewController(nullptr);
        shown->view()->removeFromSuperview();
        shown->removeFromParentViewController();
    }
    shown = page;
    addChildViewController(page);
    page->view()->setFrame(contentView->bounds());
    page->view()->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    contentView->addSubview(page->view());
    page->didMoveToParentViewController(this);
    if (page->automaticallyAdjustsScrollViewInsets) adjustScrollViewContentInset(*page->view());

    const UINavigationItem* item = page->navigationItem();
    const auto take = [this] { takeNavigationItem(); };
    connect(page, &UIViewController::titleChanged, this, take);
    connect(item, &UINavigationItem::titleViewChanged, this, take);
    connect(item, &UINavigationItem::leftBarButtonItemsChanged, this, take);
    connect(item, &UINavigationItem::rightBarButtonItemsChanged, this, take);
    takeNavigationItem();
    setNeedsStatusBarAppearanceUpdate();
}

void ZQTabBarController::takeNavigationItem() {
    const UINavigationItem* item = shown->navigationItem();
    navigationItem()->setTitleView(item->titleView());
    navigationItem()->setTitle(shown->title());
    navigationItem()->setRightBarButtonItems(item->rightBarButtonItems());
    navigationItem()->setLeftBarButtonItems(item->leftBarButtonItems());
}

void ZQTabBarController::adjustScrollViewContentInset(UIView& view) {
    if (auto* scrollView = qobject_cast<UIScrollView*>(&view)) {
        UIEdgeInsets insets = scrollView->contentInset();
        insets.setTop(topBarsHeight);
        insets.setBottom(tabBar ? tabBar->bounds().height() : 0);
        scrollView->setContentInset(insets);
        scrollView->setScrollIndicatorInsets(insets);
        return;
    }
    for (const auto& subview : view.subviews())
        adjustScrollViewContentInset(*subview);
}

#include "moc_ZQTabBarController.cpp"
