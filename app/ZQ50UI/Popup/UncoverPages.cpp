/*
 * Clears the screen for a page opened from outside and brings the covers back later.
 * uncoverPages() puts questions off, hides the covers and closes pop-ups and presented pages. The
 * covers return through an entry in the queue of askInTurn(), so they wait for the tabs like any
 * question. haveGivenWay is set from the hiding until that entry runs.
 */
#include "app/ZQ50UI/Popup/UncoverPages.h"

#include "app/ZQ50UI/Popup/AskingInTurn.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQFramework/Route/CurrentPage.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/components/OpenPopups.h"
#include "platform/ui/navigation/Notifications.h"

#include <algorithm>

namespace {
QList<QPointer<UIView>> covers;
bool haveGivenWay = false; // to a page that is still open

void setCoversHidden(bool areHidden) {
    // Covers that are destroyed or off the screen are dropped first, so the loop can use each
    // pointer unchecked.
    covers.removeIf([](const QPointer<UIView>& cover) { return !cover || !cover->superview(); });
    for (const QPointer<UIView>& cover : std::as_const(covers))
        cover->setHidden(areHidden);
}

void showCoversInTurn() {
    askInTurn([]() -> Ref<Object> {
        haveGivenWay = false;
        setCoversHidden(false);
        // Nothing is left open by this entry, but a cover now in sight holds back the questions
        // behind it until it goes.
        return nullptr;
    });
}

void giveWay() {
    setCoversHidden(true);
    // Queues one return however many pages open before it runs.
    if (!std::exchange(haveGivenWay, true)) showCoversInTurn();
}

// Nobody can open a page below a cover: one that does so came from outside, and took its time.
void giveWayToLatePages() {
    [[maybe_unused]] static const Subscription latePages = NotificationCenter::shared().addObserver(
        nullptr, NavigationWentOnNotification, [](const Notification&) {
            if (isScreenCovered()) giveWay();
        });
}

UIViewController* firstPresentedBy(const UIViewController& page) {
    if (page.presentedViewController()) return page.presentedViewController();
    for (const auto& child : page.childViewControllers()) {
        if (child->presentedViewController()) return child->presentedViewController();
    }
    return nullptr;
}

// The topmost first.
void dismissWithAllAbove(const Ref<UIViewController>& presented) {
    if (!presented) return;
    dismissWithAllAbove(presented->presentedViewController());
    presented->dismissViewController(false);
}
}

void uncoverPages() {
    // Comes before giveWay(): its wait keeps the queued return from running at once, as hidden
    // covers no longer count as covering the screen.
    putQuestionsOff();
    giveWay();
    dismissOpenPopups();
    dismissCurrentShowingPopUpViewControllers();
    if (const UIViewController* page = currentPage()) dismissWithAllAbove(firstPresentedBy(*page));
}

void coverScreen(const Ref<UIView>& cover) {
    constexpr double aboveTheBars = 1'000'000;
    UIView* screen = ZQRoute::route().navigationController()->view();
    cover->setFrame(screen->bounds());
    cover->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
    cover->layer()->setZPosition(aboveTheBars);
    cover->setHidden(haveGivenWay);
    screen->addSubview(cover);
    covers << cover.get();
    // The end of a cover may bring the tabs into sight, so the queue is tried again.
    QObject::connect(cover.get(), &QObject::destroyed, askNextInTurn);
    giveWayToLatePages();
}

bool isScreenCovered() {
    return std::ranges::any_of(covers, [](const QPointer<UIView>& cover) {
        return cover && cover->superview() && !cover->isHidden();
    });
}
