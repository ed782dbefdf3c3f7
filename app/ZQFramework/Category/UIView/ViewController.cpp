#include "app/ZQFramework/Category/UIView/ViewController.h"

#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UITabBarController.h"
#include "platform/ui/UIWindow.h"

namespace {
UIViewController* controllerAbove(const UIResponder* responder) {
    UIResponder* next = responder->nextResponder();
    while (next && !qobject_cast<UIViewController*>(next))
        next = next->nextResponder();
    return static_cast<UIViewController*>(next);
}
}

UIViewController* viewController(const UIView* view) { return controllerAbove(view); }

UIViewController* topMostController(const UIView* view) {
    QList<UIViewController*> shown;
    if (view->window()) {
        for (auto controller = view->window()->rootViewController(); controller;
             controller = controller->presentedViewController())
            shown.append(controller);
    }
    UIViewController* controller = viewController(view);
    while (controller && !shown.contains(controller))
        controller = controllerAbove(controller);
    return controller;
}

UIViewController* topViewController() {
    const UIWindow* window = UIApplication::sharedApplication().keyWindow();
    UIViewController* controller = window ? window->rootViewController() : nullptr;
    if (auto tabs = qobject_cast<UITabBarController*>(controller))
        controller = tabs->selectedViewController();
    if (auto navigation = qobject_cast<UINavigationController*>(controller))
        return navigation->topViewController();
    return controller;
}
