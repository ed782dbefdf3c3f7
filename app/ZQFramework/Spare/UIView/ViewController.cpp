/*
 * Finds view controllers in two ways: upwards from a given view, or downwards from the root of the
 * key window.
 */
#include "app/ZQFramework/Spare/UIView/ViewController.h"

#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UITabBarController.h"
#include "platform/ui/UIWindow.h"

UIViewController* topMostController(const UIView* view) {
    QList<UIViewController*> shown;
    if (view->window()) {
        // Follows the chain of presentations from the root, so these are the controllers that the
        // window shows directly.
        for (auto controller = view->window()->rootViewController(); controller;
             controller = controller->presentedViewController())
            shown.append(controller);
    }
    // Climbs from the view's nearest controller until one is in that chain. For a view without a
    // window the chain is empty, and the climb ends in null.
    UIViewController* controller = viewController(view);
    while (controller && !shown.contains(controller))
        controller = viewController(controller);
    return controller;
}

UIViewController* topViewController() {
    const UIWindow* window = UIApplication::sharedApplication().keyWindow();
    UIViewController* controller = window ? window->rootViewController() : nullptr;
    if (auto tabs = qobject_cast<UITabBarController*>(controller))
        controller = tabs->selectedViewController();
    // Comes after the tabs, so that a navigation controller inside the selected tab is opened as
    // well.
    if (auto navigation = qobject_cast<UINavigationController*>(controller))
        return navigation->topViewController();
    return controller;
}
