/*
 * Holds what the whole program shares: its phase of life, the status bar, and the choice of who
 * receives keys, text and the wheel. A change of phase is told to the delegate first and then
 * posted as a notification. Keys and text go to keyResponder(), which weighs the first responder
 * against the key window, while the wheel goes by its place on the screen. The status bar takes
 * its look from the page that statusBarController() finds, and has to be updated when that page
 * changes.
 */
#include "platform/ui/UIApplication.h"

#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/CALayer.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/ByHand.h"
#include "platform/ui/input/DeskFocus.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/LastInput.h"
#include "platform/ui/input/TypedAhead.h"
#include "platform/ui/input/ViewAt.h"
#include "platform/ui/navigation/StatusBar.h"

namespace {
// Climbs the responder chain to the first view and takes its window. Null if the chain holds no
// view.
const UIWindow* windowOf(const UIResponder* responder) {
    while (responder && !qobject_cast<const UIView*>(responder))
        responder = responder->nextResponder();
    return responder ? static_cast<const UIView*>(responder)->window() : nullptr;
}

// A menu, say, that was opened while somebody types on the page below. It takes no letters.
UIView* coverOver(const UIResponder& typing) {
    const auto* field = qobject_cast<const UIView*>(&typing);
    UIView* middle = viewOnScreenAt(UIScreen::mainScreen().bounds().center());
    if (!field || !middle || field->window() != middle->window()) return nullptr;
    // Climbs to the ancestor that lies directly in the window and gives its place there, higher
    // being nearer the front. A view without a superview, such as the window itself, gives -1.
    const auto layerOf = [](const UIView* view) {
        while (view->superview() && view->superview() != view->window())
            view = view->superview();
        return view->superview() ? view->superview()->subviews().indexOf(view) : -1;
    };
    // A menu in the window's child 2 covers a field in child 0. Two views within the same child
    // compare equal, so neither covers the other.
    return layerOf(middle) > layerOf(field) ? middle : nullptr;
}
}

UIApplication::UIApplication() = default;
UIApplication::~UIApplication() = default;

UIApplication& UIApplication::sharedApplication() {
    static auto* application = ::new UIApplication; // windows may still speak to it while the program ends
    return *application;
}

// The program's life

void UIApplication::launch(const QVariantMap& options, const std::function<void()>& makeFirstScreen) {
    if (delegate_) delegate_->willFinishLaunching(options);
    makeFirstScreen();
    if (delegate_) delegate_->didFinishLaunching(options);
    // Comes after both steps of the start, so that the delegate hears didBecomeActive last.
    setApplicationState(Active);
}

// Between the screen and the background the application is inactive for a moment, either way.
void UIApplication::setApplicationState(State state) {
    if (state == state_) return;
    // From Active to Background this first tells willResignActive, then the outer call goes on to
    // didEnterBackground. The inner call asks for Inactive, so it does not recurse again.
    if (state_ != Inactive && state != Inactive) setApplicationState(Inactive);
    // Inactive is reached from two sides, and only the former state tells willEnterForeground from
    // willResignActive. The new state is stored before anyone is told, so listeners already read
    // it.
    const State before = std::exchange(state_, state);
    const auto tell = [this](void (UIApplicationDelegate::*step)(), const QString& name) {
        if (delegate_) (delegate_.get()->*step)();
        NotificationCenter::shared().post(name);
    };
    if (state == Active)
        tell(&UIApplicationDelegate::didBecomeActive, UIApplicationDidBecomeActiveNotification);
    else if (state == Background)
        tell(&UIApplicationDelegate::didEnterBackground, UIApplicationDidEnterBackgroundNotification);
    else if (before == Background)
        tell(&UIApplicationDelegate::willEnterForeground, UIApplicationWillEnterForegroundNotification);
    else
        tell(&UIApplicationDelegate::willResignActive, UIApplicationWillResignActiveNotification);
}

void UIApplication::terminate() {
    if (delegate_) delegate_->willTerminate();
    NotificationCenter::shared().post(UIApplicationWillTerminateNotification);
}

// Other programs

bool UIApplication::canOpenURL(const QUrl& address) const {
    return address.isValid() && QStringList{"http", "https", "mailto"}.contains(address.scheme());
}

bool UIApplication::openURL(const QUrl& address) {
    // A missing openOutside and one that returns false end alike, in the log and with false. Only
    // the scheme is logged, not the address.
    if (canOpenURL(address) && openOutside && openOutside(address)) return true;
    LogInfo("no program here opens this %1 address", address.scheme());
    return false;
}

// The status bar

// The page on top of the window that has the keyboard, else of the topmost that shows a page.
UIViewController* UIApplication::statusBarController() const {
    UIViewController* page = keyWindow_ ? keyWindow_->rootViewController() : nullptr;
    // The list runs back to front, so it is walked from its end. The loop is skipped when the key
    // window has a page, and stops at the first window that has one.
    for (auto window = windows_.rbegin(); !page && window != windows_.rend(); ++window)
        page = (*window)->rootViewController();
    // Follows the pages down to the one that decides. A presented page goes before a child, but
    // one that is being dismissed no longer counts, so the bar already suits the page that
    // remains.
    while (page) {
        UIViewController* presented = page->presentedViewController();
        UIViewController* next =
            presented && !presented->isBeingDismissed() ? presented : page->childViewControllerForStatusBar();
        if (!next) break;
        page = next;
    }
    return page;
}

void UIApplication::updateStatusBar(bool animated) {
    UIViewController* page = statusBarController();
    if (!page) return;
    // The bar is made at the first update that finds a page. Its layer hangs on the screen itself,
    // not in a window.
    if (!statusBar) {
        statusBar = make<StatusBar>();
        UIScreen::mainScreen().rootLayer().addSublayer(statusBar->layer());
    }
    // Either side can hide the bar, so setStatusBarHidden(false) does not show it over a page that
    // wants it hidden.
    statusBar->show(page->preferredStatusBarStyle(), statusBarHidden || page->prefersStatusBarHidden(),
                    animated);
}

// Goes by the bar's alpha, not by the flag. The check for a missing bar also guards
// statusBarFrame(), which uses the pointer after asking here.
bool UIApplication::isStatusBarHidden() const { return !statusBar || statusBar->alpha() == 0; }

void UIApplication::setStatusBarHidden(bool hidden, bool animated) {
    statusBarHidden = hidden;
    updateStatusBar(animated);
}

UIInterfaceOrientation UIApplication::statusBarOrientation() const {
    return UIScreen::mainScreen().orientation();
}

QRectF UIApplication::statusBarFrame() const { return isStatusBarHidden() ? QRectF() : statusBar->frame(); }

// Touches and keys

void UIApplication::endIgnoringInteractionEvents() { ignoring = std::max(0, ignoring - 1); }

// What lies in the middle of the screen is what the user attends to, unless something covers it. An alert or
// a pop-up takes the keys from a field below it.
UIResponder* UIApplication::keyResponder() const {
    UIResponder* responder = firstResponder();
    const UIWindow* window = windowOf(responder);
    // Covered means that another window is key, as when an alert has opened over the field. A
    // responder without a window counts as not covered.
    const bool isCovered = window && keyWindow_ && window != keyWindow_;
    if (responder && !isCovered) return responder;
    // Reached without a usable first responder only; one that is not covered gets its keys even
    // while touches are ignored.
    if (isIgnoringInteractionEvents()) return keyWindow_;
    UIView* view = viewOnScreenAt(UIScreen::mainScreen().bounds().center());
    return view ? view : keyWindow_;
}

bool UIApplication::pressKey(QKeyEvent& event) {
    const ByHand byHand;
    noteInput();
    // The order decides who gets a key: first DeskFocus, unless events are ignored, then
    // TypedAhead, then the responder. The first to take it ends the search.
    if (!isIgnoringInteractionEvents() && DeskFocus::keyPressed(event)) return true;
    if (TypedAhead::keep(event)) return true;
    // The desk keys get only what the responder's own handler leaves.
    const auto press = [&event](UIResponder* responder) {
        return responder && (responder->keyPressed(event) || pressDeskKey(*responder, event));
    };
    UIResponder* responder = keyResponder();
    // Escape is offered to a menu over the field first and goes on to the field if the menu does
    // not take it. Other keys stay with the field.
    if (event.key() == Qt::Key_Escape && responder && press(coverOver(*responder))) return true;
    return press(responder);
}

bool UIApplication::releaseKey(QKeyEvent& event) {
    // Looked up anew, so if the focus moved while the key was down, the release goes to the new
    // responder.
    UIResponder* responder = keyResponder();
    return responder && responder->keyReleased(event);
}

bool UIApplication::typeText(QInputMethodEvent& event) {
    noteInput();
    UIResponder* responder = keyResponder();
    return responder && responder->inputMethodTyped(event);
}

bool UIApplication::turnWheel(const UIWheelEvent& event) {
    // Noted even if the turn is then ignored, as with keys.
    noteInput();
    if (isIgnoringInteractionEvents()) return false;
    UIView* view = viewOnScreenAt(event.location);
    return view && view->wheelTurned(event);
}

void UIApplication::shake() {
    if (UIResponder* responder = keyResponder()) responder->motionBegan();
}

#include "moc_UIApplication.cpp"
