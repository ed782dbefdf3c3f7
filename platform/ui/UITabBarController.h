#pragma once

#include "platform/ui/UITabBar.h"
#include "platform/ui/UIViewController.h"

class UITabBarController;

class UITabBarControllerDelegate {
public:
    virtual ~UITabBarControllerDelegate() = default;
    virtual bool tabBarControllerShouldSelect(UITabBarController*, UIViewController*) { return true; }
    virtual void tabBarControllerDidSelect(UITabBarController*, UIViewController*) {}
};

// Pages side by side, one for each tab.
class UITabBarController : public UIViewController, public UITabBarDelegate {
    Q_OBJECT
    Q_PROPERTY(QList<Ref<UIViewController>> viewControllers READ viewControllers WRITE setViewControllers)
    Q_PROPERTY(int selectedIndex READ selectedIndex WRITE setSelectedIndex)
    Q_PROPERTY(UITabBar* tabBar READ tabBar CONSTANT)
    Q_CLASSINFO("children", "viewControllers")
public:
    UITabBarController();

    Weak<UITabBarControllerDelegate> delegate;

    const QList<Ref<UIViewController>>& viewControllers() const { return pages; }
    void setViewControllers(const QList<Ref<UIViewController>>& controllers);
    int selectedIndex() const { return selected; }
    void setSelectedIndex(int index);
    UIViewController* selectedViewController() const { return pages.value(selected).get(); }
    void setSelectedViewController(UIViewController* controller);
    UITabBar* tabBar() const { return bar.get(); }

    void loadView() override;
    void viewDidLayoutSubviews() override;
    UIViewController* childViewControllerForStatusBar() override { return selectedViewController(); }
    void tabBarDidSelectItem(UITabBar* tabBar, UITabBarItem* item) override;

private:
    void showSelected();

    QList<Ref<UIViewController>> pages;
    Ref<UITabBar> bar;
    Ref<UIView> container;
    Ref<UIViewController> shown;
    int selected = 0;
};
