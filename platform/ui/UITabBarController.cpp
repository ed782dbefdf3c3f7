#include "platform/ui/UITabBarController.h"

#include "platform/core/Classes.h"
#include "platform/ui/UIScreen.h"

REGISTER_CLASS(UITabBarController)

UITabBarController::UITabBarController() : bar(make<UITabBar>()), container(make<UIView>()) {
    bar->setDelegate(this);
}

void UITabBarController::loadView() {
    auto view = make<UIView>(UIScreen::mainScreen().bounds());
    view->addSubview(container);
    view->addSubview(bar);
    setView(view);
    showSelected();
}

void UITabBarController::viewDidLayoutSubviews() {
    const QRectF all = view()->bounds();
    container->setFrame(all);
    bar->setFrame({0, all.height() - UITabBar::barHeight, all.width(), UITabBar::barHeight});
    if (shown) shown->view()->setFrame(container->bounds());
}

void UITabBarController::setViewControllers(const QList<Ref<UIViewController>>& controllers) {
    for (const auto& page : std::as_const(pages)) {
        if (!controllers.contains(page)) page->removeFromParentViewController();
    }
    pages = controllers;
    QList<Ref<UITabBarItem>> items;
    for (const auto& page : controllers) {
        if (page->parentViewController() != this) {
            addChildViewController(page);
            page->didMoveToParentViewController(this);
        }
        items << page->tabBarItem();
    }
    bar->setItems(items);
    selected = qBound(0, selected, qMax(0, int(pages.size()) - 1));
    showSelected();
}

void UITabBarController::setSelectedIndex(int index) {
    if (index < 0 || index >= pages.size()) return;
    selected = index;
    showSelected();
}

void UITabBarController::setSelectedViewController(UIViewController* controller) {
    setSelectedIndex(pages.indexOf(Ref<UIViewController>(controller)));
}

void UITabBarController::showSelected() {
    const Ref<UIViewController> page = pages.value(selected);
    bar->setSelectedItem(page ? page->tabBarItem() : nullptr);
    if (!isViewLoaded() || page == shown) return;
    if (shown) shown->view()->removeFromSuperview();
    shown = page;
    if (!page) return;
    page->view()->setFrame(container->bounds());
    container->addSubview(page->view());
    setNeedsStatusBarAppearanceUpdate();
}

void UITabBarController::tabBarDidSelectItem(UITabBar*, UITabBarItem* item) {
    const int index = bar->items().indexOf(Ref<UITabBarItem>(item));
    UIViewController* page = pages.value(index).get();
    if (!page) return;
    if (delegate && !delegate->tabBarControllerShouldSelect(this, page)) return showSelected();
    setSelectedIndex(index);
    if (delegate) delegate->tabBarControllerDidSelect(this, page);
}

#include "moc_UITabBarController.cpp"
