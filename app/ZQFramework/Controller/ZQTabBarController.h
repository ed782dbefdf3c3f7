#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UITabBar.h"

class UIScrollView;

// A page that a tab shows. Made from a layout file, it hands every change of its title and its buttons on to
// its container.
class ZQTabBarViewController : public ZQViewController {
    Q_OBJECT
    FIELD(int, tabIndex)
public:
    void awakeFromNib() override;
};

// Shows one page at a time above its own tab bar. The navigation bar belongs to the container, which takes
// the title and the buttons of the page that it shows. Pages that are not shown live on.
class ZQTabBarController : public ZQViewController, public UITabBarDelegate {
    Q_OBJECT
    Q_CLASSINFO("children", "viewControllers")
    FIELD(Ref<UITabBar>, tabBar)
    FIELD(Ref<UIView>, contentView)
    // From the layout file come placeholders with a tabIndex and a link; the pages take their places when the
    // container is loaded.
    FIELD(QList<Ref<UIViewController>>, viewControllers)
    FIELD(int, oldIndex) // shown before the last change
public:
    ZQTabBarController();

    int currentIndex() const { return current; }
    void setCurrentIndex(int index);
    UIViewController* controllerAtIndex(int index) const { return viewControllers.value(index).get(); }

    void reloadControllers();
    void updateUI();
    void adjustScrollViewContentInset(UIScrollView& scrollView);      // keeps its content clear of both bars
    void displayContentController(const Ref<UIViewController>& page); // makes it a child, and leaves its view
    void hideContentController(const Ref<UIViewController>& page);

    virtual void fetchData() {}
    virtual void applyTheme() {}
    virtual void themeChanged() {}

    void viewDidLoad() override;
    void buildUI() override;
    void tabBarDidSelectItem(UITabBar* tabBar, UITabBarItem* item) override;
    UIViewController* childViewControllerForStatusBar() override { return shown; }
    bool shouldAutorotate() override;
    UIInterfaceOrientationMask supportedInterfaceOrientations() override;

private:
    void takeNavigationItem(UIViewController& page);
    void adjustScrollViewsIn(UIView& view);

    int current = 0;
    QPointer<UIViewController> shown;
};

// That of the nearest ZQTabBarController, the page itself or one around it; null when there is none.
UITabBar* tabBar(UIViewController* page);
