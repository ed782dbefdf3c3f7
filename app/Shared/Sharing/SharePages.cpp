/*
 * Puts a page on screen from a given parent, pushing it onto the navigation stack it finds and
 * otherwise presenting a new one; the login page takes the same path.
 */
#include "app/Shared/Sharing/SharePages.h"

#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQFramework/Route/LoginPage.h"

void SharePages::open(const Ref<UIViewController>& page, UIViewController* parent) {
    if (!page || !parent) return;
    UINavigationController* stack = parent->navigationController();
    // The parent may itself be the stack.
    if (!stack) stack = qobject_cast<UINavigationController*>(parent);
    if (stack) return stack->pushViewController(page, true);
    parent->presentViewController(make<ZQ50NavigationController>(page), true);
}

void SharePages::goLogin(UIViewController* parent, const Block& completion) {
    open(loginPage(completion), parent);
}
