/*
 * Picks the page that decides about the orientation, finds one that its mask allows and turns the
 * screen to it. followPageOnTop looks the page up and passes it to turnFor, which tells the pages
 * in sight before and after the change. mustTurnBefore only answers a question and turns nothing.
 */
#include "platform/ui/navigation/ScreenRotation.h"

#include "platform/core/NotificationCenter.h"
#include "platform/core/UIDevice.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"

namespace {
using PagesInSight = QList<Ref<UIViewController>>;

// A page that is being dismissed counts as gone, so the page below it already decides while the
// dismissal runs.
bool isStaying(UIViewController& page) {
    return page.isViewLoaded() && page.view()->window() && !page.isBeingDismissed();
}

// The last one that covers all of the screen.
UIViewController* pageThatDecides() {
    UIViewController* deciding = nullptr;
    for (const UIWindow* window : UIApplication::sharedApplication().windows()) {
        if (window->rootViewController()) deciding = window->rootViewController();
    }
    // A page that is not full screen does not decide itself, but the walk goes on through it to a
    // full screen page presented above.
    for (UIViewController* page = deciding; page && isStaying(*page);
         page = page->presentedViewController()) {
        if (page->modalPresentationStyle == UIViewController::FullScreen) deciding = page;
    }
    return deciding;
}

UIInterfaceOrientation orientationFor(UIViewController& page, UIInterfaceOrientation current) {
    const auto held =
        UIInterfaceOrientation(UIDevice::orientation()); // the same numbers stand for the same turn
    const UIInterfaceOrientationMask allowed = page.supportedInterfaceOrientations();
    // The first candidate in the mask wins. With the device and the screen both in landscape and a
    // page that allows only portrait, the first two fail and Portrait is taken. A page that
    // refuses to autorotate takes the held side out of the choice.
    for (const auto wanted :
         {page.shouldAutorotate() ? held : current, current, UIInterfaceOrientation::Portrait,
          UIInterfaceOrientation::LandscapeRight, UIInterfaceOrientation::LandscapeLeft}) {
        if (allowed & maskOf(wanted)) return wanted;
    }
    return current;
}

void collectWithChildren(UIViewController* page, PagesInSight& pages) {
    if (!page->isViewLoaded() || !page->view()->window()) return;
    pages.append(page);
    for (const auto& child : page->childViewControllers())
        collectWithChildren(child.get(), pages);
}
}

void ScreenRotation::followPageOnTop() {
    if (UIViewController* top = pageThatDecides()) turnFor(*top);
}

bool ScreenRotation::mustTurnBefore(UIViewController& next) {
    const UIInterfaceOrientation current = UIScreen::mainScreen().orientation();
    // An upright screen gives false whatever the next page allows.
    return isLandscape(current) && !(next.supportedInterfaceOrientations() & maskOf(current));
}

void ScreenRotation::turnFor(UIViewController& top) {
    UIScreen& screen = UIScreen::mainScreen();
    const UIInterfaceOrientation before = screen.orientation();
    const UIInterfaceOrientation next = orientationFor(top, before);
    if (next == before) return;

    // Collected once before the turn, so that the pages told of the coming rotation are the same
    // ones told of its end.
    PagesInSight pages;
    for (UIViewController* page = &top; page; page = page->presentedViewController())
        collectWithChildren(page, pages);
    for (const auto& page : pages)
        page->willRotateToInterfaceOrientation(next, 0);
    screen.setOrientation(next);
    NotificationCenter::shared().post(UIApplicationDidChangeStatusBarOrientationNotification);
    // The layout is brought up to date before didRotateFromInterfaceOrientation, so that handlers
    // find the new sizes.
    if (top.isViewLoaded()) UIView::performWithoutAnimation([&top] { top.view()->layoutIfNeeded(); });
    for (const auto& page : pages)
        page->didRotateFromInterfaceOrientation(before);
}
