#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UITabBar.h"

// A page that a tab shows.
class ZQTabBarViewController : public ZQViewController {
    Q_OBJECT
    FIELD(int, tabIndex)
};

// Shows one page at a time above its own tab bar. The navigation bar belongs to the container, which takes
// the title and the buttons of the page that it shows.
class ZQTabBarController : public ZQViewController, public UITabBarDelegate {
    Q_OBJECT
    Q_CLASSINFO("children", "viewControllers")
    FIELD(Ref<UITabBar>, tabBar)
    FIELD(Ref<UIView>, contentView)
    // From the layout file come placeholders with a tabIndex and a link; the pages take their places when the
    // container is loaded.
    FIELD(QList<Ref<UIViewController>>, viewControllers)
public:
    int currentIndex() const { return current; }
    void setCurrentIndex(int index);
    UIViewController* controllerAtIndex(int index) const { return viewControllers.value(index).get(); }

    void viewDidLoad() override;
    void buildUI() override;
    void tabBarDidSelectItem(UITabBar* tabBar, UITabBarItem* item) override;
    UIViewController* childViewControllerForStatusBar() override { return controllerAtIndex(current); }

    void reloadControllers();
    void updateUI();
    void adjustScrollViewContentInset(UIView& view); // of the scroll views in it

private:
    void takeNavigationItem();

    int current = 0;
    QPointer<UIViewController> shown;
};
