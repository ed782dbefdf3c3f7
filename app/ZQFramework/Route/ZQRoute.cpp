/*
 * Turns links and pages into changes of one navigation stack, or into a page laid over the window.
 * The link variants make the page and hand it to the page variants, which give it its parameters
 * and, when it accepts them, go on to show() or to the caller's block. Marks are kept on the pages
 * themselves and tell the folding methods how far back to cut the stack. Pages that were popped up
 * are not on the stack but in poppedUp, until their closing slide has ended. Pushing, popping and
 * folding need setNavigationController first; without it they change nothing.
 */
#include "app/ZQFramework/Route/ZQRoute.h"

#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "app/ZQFramework/Route/UILink.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Properties.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/SwallowedTouches.h"
#include "platform/ui/navigation/Notifications.h"

namespace {
constexpr double slideTime = 0.3;

// The parameters are set before the check, since validObject judges the page with its fields
// filled. A page that is refused has therefore been changed already.
bool accepts(UIViewController& page, const Params& param) {
    setParams(page, param);
    return Scheme::validObject(page);
}

// Null for a page without that property; the popup then only fades its background, with nothing to
// slide.
UIView* contentPanelOf(const UIViewController& page) {
    return hasProperty(page, "contentPanel") ? refIn<UIView>(page.valueForKey("contentPanel")).get()
                                             : nullptr;
}

QColor dimmed(double alpha) { return QColor::fromRgbF(0, 0, 0, alpha); }
}

bool marked(const UIViewController& page) { return page.attached("marked").toBool(); }
void setMarked(UIViewController& page, bool marked) { page.attach("marked", marked); }

ZQRoute& ZQRoute::route() {
    static ZQRoute router;
    // Static, so that the observer is added once, with the first call of route(), and stays for
    // the rest of the run.
    [[maybe_unused]] static const Subscription forgetsMarks = NotificationCenter::shared().addObserver(
        nullptr, NavigationCameBackNotification, [](const Notification& news) {
            // A mark serves for one return: the page that the notification names loses it.
            if (auto* page = qobject_cast<UIViewController*>(news.object)) setMarked(*page, false);
        });
    return router;
}

// Showing

void ZQRoute::pushViewWithURL(const QString& link, const Params& param) {
    pushView(instantiateController(link), param);
}

void ZQRoute::foldPushViewWithURL(const QString& link, const Params& param) {
    foldPushView(instantiateController(link), param);
}

void ZQRoute::popupViewWithURL(const QString& link, const Params& param) {
    popupView(instantiateController(link), param);
}

void ZQRoute::presentViewWithURL(const QString& link, const Params& param, Method method) {
    presentView(instantiateController(link), param, method);
}

void ZQRoute::presentViewWithURL(const QString& link, const Params& param, const Block& block) {
    presentView(instantiateController(link), param, block);
}

void ZQRoute::presentView(const Page& page, const Params& param, Method method, bool fold) {
    // The checks run from left to right, so the page gets no parameters when there is no
    // navigation controller to show it.
    if (page && navigation && accepts(*page, param)) show(page, method, fold);
}

// The pushView without parameters comes straight here, hence the repeated checks. Folding matters
// only for Push: with the stack A, B (marked), C, a new page D gives A, B, D.
void ZQRoute::show(const Page& page, Method method, bool fold) {
    if (!page || !navigation) return;
    if (method == Popup)
        popoverController(page);
    else if (fold)
        navigation->setViewControllers(controllerAfterFold() << page, true);
    else
        navigation->pushViewController(page, true);
}

void ZQRoute::presentView(const Page& page, const Params& param, const Block& block) {
    // No navigation controller is asked for here, as the block decides how the page is shown.
    if (page && accepts(*page, param) && block) block(*this, *page);
}

// Closing

void ZQRoute::dismissView(UIViewController* page) {
    if (!navigation) return;
    // Without a page the top of the stack goes, even while a popup lies over it, because popups
    // are not on the stack.
    if (!page || page == navigation->topViewController())
        navigation->popViewController(true);
    else if (poppedUp.contains(page))
        dismissPopoverController(*page);
}

void ZQRoute::popViews(int count) {
    if (!navigation) return;
    const auto& stack = navigation->viewControllers();
    // The count may run from 1 to one less than the stack's size, so the first page stays; other
    // counts do nothing. With 4 pages and a count of 2, the index 4 - 1 - 2 = 1 makes the second
    // page the top.
    if (count > 0 && count < stack.size())
        navigation->popToViewController(stack[stack.size() - 1 - count].get(), true);
}

void ZQRoute::foldPopViewWithParam(const Params& param) {
    if (!navigation) return;
    // Folding first leaves the top page directly above the marked one, so a single animated pop
    // leads back: A, B (marked), C, D becomes A, B, D and then A, B. Without a mark this is a
    // plain pop, and the parameters reach no page.
    foldControllerOnlyDeleteAndParams(param);
    navigation->popViewController(true);
}

void ZQRoute::popToRootController(int tab) {
    if (!navigation || navigation->viewControllers().isEmpty()) return;
    // The tab is changed before the pages above are popped, so the right one is there when the tab
    // bar is uncovered.
    if (auto* tabs = qobject_cast<ZQTabBarController*>(navigation->viewControllers().first().get()))
        tabs->setCurrentIndex(tab);
    navigation->popToRootViewController(true);
}

// Marks

void ZQRoute::markCurrentController() {
    if (navigation && navigation->topViewController()) setMarked(*navigation->topViewController(), true);
}

void ZQRoute::markPreviousController() {
    // The previous page is the one below the top, so at least two are needed.
    if (!navigation || navigation->viewControllers().size() < 2) return;
    const auto& stack = navigation->viewControllers();
    setMarked(*stack[stack.size() - 2], true);
}

void ZQRoute::cancleMarkCurrentController(UIViewController& page) {
    UIViewController* top = navigation ? navigation->topViewController() : nullptr;
    // The cast also succeeds when the top page's class is derived from that of the given page.
    const bool isOfSameClass = top && page.metaObject()->cast(top);
    setMarked(isOfSameClass ? *top : page, false);
}

UIViewController* ZQRoute::lastMarkedController() const {
    if (!navigation) return nullptr;
    const auto& stack = navigation->viewControllers();
    // Searched from the top down, so of several marked pages the topmost is found.
    const auto last =
        std::find_if(stack.rbegin(), stack.rend(), [](const Page& page) { return marked(*page); });
    return last == stack.rend() ? nullptr : last->get();
}

QList<ZQRoute::Page> ZQRoute::controllerAfterFold() const {
    if (!navigation) return {};
    const auto& stack = navigation->viewControllers();
    const UIViewController* last = lastMarkedController();
    // Without a mark the whole stack is returned, which makes a folding push an ordinary one. For
    // A, B (marked), C, D the index of B is 1, and the first 2 pages remain.
    return last ? stack.first(stack.indexOf(last) + 1) : stack;
}

void ZQRoute::foldController() {
    // A marked page is found only when there is a navigation controller, so it needs no check of
    // its own.
    if (lastMarkedController())
        navigation->setViewControllers(controllerAfterFold(), false);
    else
        LogWarning("can not find marked controller");
}

void ZQRoute::foldControllerOnlyDeleteAndParams(const Params& param) {
    UIViewController* last = lastMarkedController();
    if (!last) {
        LogWarning("can not find marked controller");
        return;
    }
    auto stack = controllerAfterFold(); // before the page gets its result, and gives up its mark
    // When the marked page is itself the top, the folded stack ends with it already, and adding it
    // again would list it twice.
    if (last != navigation->topViewController()) stack << navigation->viewControllers().last();
    if (param) { // beside what the page was opened with
        // New values replace old ones of the same name and the others stay: {a: 1, b: 2} with {b:
        // 3} gives {a: 1, b: 3}.
        QVariantMap all = params(*last).map();
        all.insert(param.map());
        Scheme::applyParams(all, *last);
    }
    navigation->setViewControllers(stack, false);
}

// Pages over the window

void ZQRoute::popoverController(const Page& page) {
    // The window is found through the navigation controller's view; until that view is in a
    // window, nothing pops up.
    UIWindow* window = navigation ? navigation->view()->window() : nullptr;
    if (!window) return;
    // dismissView knows a popped up page by this entry.
    poppedUp << page;
    UIView* view = page->view();
    view->setBackgroundColor(dimmed(0));
    view->setFrame(window->bounds());
    window->addSubview(view);
    setWayOut(*view, page, [this, page = page.get()] { dismissPopoverController(*page); });

    UIView* panel = contentPanelOf(*page);
    const QRectF place = panel ? panel->frame() : QRectF();
    // The panel's own frame is the goal, and it starts one window height above it: in a window 800
    // high, a panel at 200 starts at -600.
    if (panel) panel->setFrame(place.translated(0, -window->bounds().height()));
    UIView::animate(slideTime, [=] {
        if (panel) panel->setFrame(place);
        view->setBackgroundColor(dimmed(0.6));
    });
}

// The panel leaves downwards by the view's height, though it came from above. Touches are
// swallowed from the start of the slide until the view is gone.
void ZQRoute::dismissPopoverController(UIViewController& page) {
    UIView* view = page.view();
    const double height = view->bounds().height();
    UIView* panel = contentPanelOf(page);
    setSwallowsTouches(*view, true);
    UIView::animate(
        slideTime,
        [=] {
            if (panel) panel->setFrame(panel->frame().translated(0, height));
            view->setBackgroundColor(dimmed(0));
        },
        [this, page = Page(&page)](bool) {
            page->view()->removeFromSuperview();
            setSwallowsTouches(*page->view(), false);
            page->removeFromParentViewController();
            poppedUp.removeAll(page);
        });
}
