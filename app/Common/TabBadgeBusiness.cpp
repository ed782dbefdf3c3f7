/*
 * Puts red dots on the bar of the main tabs and takes them off again. No list of dots is kept: the
 * tag of a dot is worked out from its tab's index, and both showing and hiding look it up in the
 * bar by that tag. When the window has no tab bar controller at its root, the calls do nothing.
 */
#include "app/Common/TabBadgeBusiness.h"

#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/constraints/LayoutAnchor.h"

namespace {
// Index 2 gives -10002. Showing and hiding must use the same formula, or dots would pile up.
int tagOfBadge(int index) { return -(10000 + index); }
}

ZQTabBarController* TabBadgeBusiness::currentTabBarController() {
    const UINavigationController* root = ZQRoute::route().navigationController();
    // An empty stack gives null, and so does a first controller of another class.
    return root ? qobject_cast<ZQTabBarController*>(root->viewControllers().value(0).get()) : nullptr;
}

Ref<UIView> TabBadgeBusiness::badgeImageOfIndex(int index) {
    const auto badge = make<UIView>(QRectF(0, 0, 10, 10));
    badge->setBackgroundColor(Qt::red);
    badge->setCornerRadius(5);
    // Touches go through the dot to the tab beneath it.
    badge->setUserInteractionEnabled(false);
    badge->setTag(tagOfBadge(index));
    return badge;
}

void TabBadgeBusiness::showTabbarBadgeAtIndex(int index) {
    const ZQTabBarController* tabs = currentTabBarController();
    if (!tabs || !tabs->tabBar || index == tabs->currentIndex() || tabs->tabBar->items().isEmpty()) return;
    // A tab has one dot at most; the one it has is only brought to the front.
    if (UIView* shown = tabs->tabBar->viewWithTag(tagOfBadge(index)))
        return tabs->tabBar->bringSubviewToFront(shown);
    const auto badge = badgeImageOfIndex(index);
    tabs->tabBar->addSubview(badge);
    // The bar may still be as wide as a book that lies across the screen.
    const double middleOfTab = (2 * index + 1) / 10.0;
    NSLayoutConstraint::activate({badge->centerXAnchor() == tabs->tabBar->rightAnchor() * middleOfTab + 16,
                                  badge->topAnchor() == tabs->tabBar->topAnchor() + 5,
                                  badge->widthAnchor() == 10, badge->heightAnchor() == 10});
}

void TabBadgeBusiness::hideTabbarBadgeAtIndex(int index) {
    const ZQTabBarController* tabs = currentTabBarController();
    if (!tabs || !tabs->tabBar) return;
    if (UIView* shown = tabs->tabBar->viewWithTag(tagOfBadge(index))) shown->removeFromSuperview();
}
