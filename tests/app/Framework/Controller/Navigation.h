/*
 * Puts a navigation stack into a window of its own and makes it the one that routes push to, for
 * test classes that derive from it. Animations run on a manual clock, so nothing moves until
 * rest() advances it; push() and open() call rest() themselves and return a page that is already
 * laid out. The clock and the route are shared by the process and are given back in the
 * destructor.
 */
#pragma once

#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/Finger.h"

#include <QCoreApplication>

// The application's stack of pages on the screen, with time that passes only when it is told to.
class Navigation {
protected:
    Navigation() {
        // Comes before the window is shown, so that no animation starts on real time.
        AnimationClock::shared().setManual(true);
        window->setRootViewController(navigation);
        window->makeKeyAndVisible();
        ZQRoute::route().setNavigationController(navigation.get());
    }
    ~Navigation() {
        // Running animations are finished while the window and pages still exist. Only then does
        // the route let go of the stack, which is destroyed with the members.
        rest();
        ZQRoute::route().setNavigationController(nullptr);
        AnimationClock::shared().setManual(false);
    }

    void rest() {
        // Animations end first, then the events they may have queued are handled, and layout comes
        // last to take in the changes of both.
        AnimationClock::shared().advance(2);
        QCoreApplication::processEvents();
        window->layoutIfNeeded();
    }

    template <typename Page>
    Page* push(const Ref<Page>& page) {
        navigation->pushViewController(page, false);
        rest();
        // The stack holds the page, so the plain pointer is good for as long as the page stays on
        // it.
        return page.get();
    }

    template <typename Page>
    Page* open(const QString& link, const Params& parameters = {}) {
        ZQRoute::route().pushViewWithURL(link, parameters);
        rest();
        // Gives null when the page on top isn't a Page, for instance when the link opened
        // something else.
        return qobject_cast<Page*>(navigation->topViewController());
    }

    static QRectF onScreen(const UIView* view) { return view->convertRectToView(view->bounds(), nullptr); }

    const Ref<UIWindow> window = make<UIWindow>();
    // The plain controller at the bottom lets a pushed page have something to go back to. Declared
    // after window, the stack is released before it.
    const Ref<UINavigationController> navigation = make<ZQ50NavigationController>(make<UIViewController>());
};
