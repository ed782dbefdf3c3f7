/*
 * Shows results, loading signs and tips over a given view, or over a window picked from the
 * application's list. Results and loading signs replace the latest ZQHUD on their host, while tips
 * first hide all that lies on theirs. State is shared across hosts: the latest result, a flag for
 * the short tip, and the list of loading signs from which nested ones work out which of them is
 * seen. Results and hiding may be asked for on any thread and move to the main queue by
 * themselves.
 */
#include "app/ZQ50UI/Widgets/ZQHUD.h"

#include "app/ZQ50UI/Widgets/GivingUp.h"
#include "app/ZQFramework/Category/NSString/Util.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "app/ZQFramework/Controller/PassingMessage.h"
#include "platform/core/Queue.h"
#include "platform/ui/UIAlertView.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UINavigationItem.h"
#include "platform/ui/input/DeskKeys.h"

namespace {
constexpr double alertTime = 3;
constexpr double shortTipTime = 1;
constexpr double longTipTime = 2.5;
constexpr int longTipLength = 11; // in letters

// The pointers own nothing. A sign is taken out when it leaves its window and again in its
// destructor, so none is left dangling.
QList<ZQHUD*>& loadingSigns() { // in a window
    static QList<ZQHUD*> signs;
    return signs;
}

// Hides the panel of each sign whose host lies inside another sign's host. With one sign on a
// window and one on a page in it, only the window's is seen; when that goes, the next pass brings
// back the page's. Signs on the same host do not hide each other.
void showOuterSigns() {
    for (const ZQHUD* sign : std::as_const(loadingSigns())) {
        const auto isOuter = [host = sign->superview()](const ZQHUD* other) {
            return other->superview() != host && host->isDescendantOf(other->superview());
        };
        sign->panel()->setHidden(std::ranges::any_of(loadingSigns(), isOuter));
    }
}

// Covers x from 0 to 44 and y from 20 to 64.
const QRectF backButton(0, 20, 44, 44); // on a window, below the status bar

const QString face = "FZLTHK--GBK1-0";

// One flag for all hosts. Only the timer of the short tip clears it, so a tip that is hidden early
// still blocks the next until its second is over.
bool shortTipIsShown = false;

const QList<UIImage>& loadingFrames() {
    static const QList<UIImage> frames = [] {
        QList<UIImage> images;
        for (int number = 1; number <= 8; number++)
            images.append(UIImage::imageNamed(QString("loading_%1").arg(number)));
        return images;
    }();
    return frames;
}

UIView* firstWindow() { return UIApplication::sharedApplication().windows().value(0); }
UIView* lastWindow() {
    const auto& windows = UIApplication::sharedApplication().windows();
    return windows.isEmpty() ? nullptr : windows.last();
}

// Looks at direct subviews only, so the alert's frame is in the coordinates of the given view.
const UIAlertView* alertIn(const UIView* window) {
    for (const Ref<UIView>& view : window->subviews()) {
        const auto* alert = qobject_cast<const UIAlertView*>(view.get());
        if (alert && alert->isVisible()) return alert;
    }
    return nullptr;
}

// An open alert would hide what is told below its window.
UIWindow* hostOfAlerts() {
    const auto& windows = UIApplication::sharedApplication().windows();
    // Goes from the last window to the first, so the frontmost one with an open alert is taken.
    const auto covering = std::find_if(windows.rbegin(), windows.rend(), alertIn);
    return covering == windows.rend() ? ZQHUD::topWindow() : *covering;
}

void replaceLatest(UIView* view) {
    if (auto hud = ProgressHUD::latestIn<ZQHUD>(view)) hud->hide(false);
}

Ref<ZQHUD> showAlert(const QString& title, const QString& message, UIView* view) {
    static QPointer<ZQHUD> latest; // one at a time, wherever it lies
    if (!view) return nullptr;
    const bool isInSight = view->window(); // else the page has been left, and takes nothing away
    if (latest && isInSight) latest->hide(false);
    // The latest result may lie elsewhere; this clears the host itself, and a loading sign counts
    // too.
    replaceLatest(view);
    const auto hud = ProgressHUD::showAddedTo<ZQHUD>(view, true);
    if (isInSight) latest = hud.get();
    hud->setMode(ProgressHUD::Text);
    hud->animationType = ProgressHUD::Zoom;
    hud->label()->setFont(UIFont::fontWithName(face, 16));
    hud->detailsLabel()->setFont(UIFont::fontWithName(face, 12));
    hud->setUserInteractionEnabled(false);
    hud->label()->setText(title);
    hud->detailsLabel()->setText(message);
    // In a view 600 high with an alert that ends at 400, the message gets the lower 200.
    if (const UIAlertView* alert = alertIn(view)) // it stays readable
        hud->setFrame(view->bounds().adjusted(0, alert->frame().bottom(), 0, 0));
    hud->hideAfter(alertTime);
    return hud;
}

// A page that loads for too long can be left: a tap where its back button lies does what the button does.
void leaveWithBackButton(UIWindow* window) {
    UIViewController* page = window->rootViewController();
    while (page && page->presentedViewController())
        page = page->presentedViewController();
    // Only a navigation stack can be left this way; over any other page the sign stays. With a
    // hidden bar the sign goes, but the page remains.
    const auto* stack = qobject_cast<UINavigationController*>(page);
    if (!stack) return;
    ZQHUD::hideHUDInView(window, true);
    if (!stack->isNavigationBarHidden()) leavePage(*page);
}

void showMessage(ProgressHUD& hud, const QString& message) {
    // A charLength of 10 still goes to the large label, 11 to the smaller details label.
    if (charLength(message) < longTipLength) return hud.label()->setText(message);
    hud.detailsLabel()->setFont(UIFont::systemFontOfSize(13));
    hud.detailsLabel()->setText(message);
}

// The constant exists for its initialiser, which installs the handler for passing messages when
// the program's statics are set up.
[[maybe_unused]] const bool speaksForPages = [] {
    showPassingMessage = [](const QString& message) { ZQHUD::alertWithMessage(message); };
    return true;
}();
}

ZQHUD::~ZQHUD() { loadingSigns().removeOne(this); }

void ZQHUD::didMoveToWindow() {
    if (!isLoading) return;
    // Taken out before it is added, so that a repeated call or a move between windows does not
    // list it twice. The pass below also runs on leaving, or inner signs would stay hidden.
    loadingSigns().removeOne(this);
    if (window()) loadingSigns() << this;
    showOuterSigns();
}

UIWindow* ZQHUD::topWindow() {
    const auto& windows = UIApplication::sharedApplication().windows();
    for (qsizetype i = windows.size() - 1; i >= 0; i--) {
        UIWindow* window = windows[i];
        // Compares the exact class: windows of a subclass with its own meta object are passed
        // over.
        const bool isPlain = window->metaObject() == &UIWindow::staticMetaObject;
        if (isPlain && window->windowLevel() < windowLevelStatusBar && !window->isHidden()) return window;
    }
    return nullptr;
}

Ref<ZQHUD> ZQHUD::alertWithTitle(const QString& title, const QString& message, UIView* view) {
    if (onMainThread()) return showAlert(title, message, view ? view : hostOfAlerts());
    // Noted now, because later a null pointer could also mean that the view has been destroyed. In
    // that case nothing is shown, rather than a message on some window.
    const bool onTop = !view;
    mainQueue(nullptr, [=, host = QPointer(view)] {
        showAlert(title, message, onTop ? hostOfAlerts() : host.data());
    });
    return nullptr;
}

Ref<ZQHUD> ZQHUD::alertWithMessage(const QString& message, UIView* view) {
    return alertWithTitle({}, message, view);
}

Ref<ZQHUD> ZQHUD::loadingWithMessage(const QString&, UIView* view) {
    UIView* host = view ? view : topWindow();
    if (!host) return nullptr;
    replaceLatest(host);
    const auto book = make<UIImageView>(loadingFrames().last());
    book->setAnimationImages(loadingFrames());
    book->animationDuration = 0.4;
    const auto hud = showAddedTo<ZQHUD>(host, true);
    hud->isLoading = true;
    // While the sign was being added isLoading was still false and the call returned at once, so
    // it is made again by hand to get the sign into the list.
    hud->didMoveToWindow();
    hud->setMode(CustomView);
    hud->setCustomView(book);
    hud->setPanelOpacity(0.5);
    hud->animationType = Zoom;
    book->startAnimating();
    if (auto window = qobject_cast<UIWindow*>(host)) {
        // The sign keeps this closure, so it holds the sign and the window weakly. The sign is
        // told first, while it is still up, as leaving hides it.
        const auto leave = [window = QPointer(window), hud = QPointer(hud.get())] {
            if (hud) GivingUp::tell(*hud);
            if (window) leaveWithBackButton(window);
        };
        setWayOut(*hud, hud, leave);
        tapGestureSignal(hud.get()).subscribe(hud, [leave](UITapGestureRecognizer* tap) {
            if (backButton.contains(tap->locationInView(tap->view()))) leave();
        });
    }
    return hud;
}

Ref<ZQHUD> ZQHUD::loadinginView(UIView* view) { return loadingWithMessage({}, view); }

void ZQHUD::hideHUDInView(UIView* view, bool animated) {
    if (!view) return;
    mainQueueNow(view, [=, host = QPointer(view)] {
        auto hud = latestIn<ZQHUD>(host);
        if (!hud) return;
        if (auto picture = qobject_cast<UIImageView*>(hud->customView())) picture->stopAnimating();
        hud->hide(animated);
    });
}

void ZQHUD::hideHUDWithAnimated(bool animated) {
    // The window is looked up inside the block, so that the list of windows is read on the main
    // thread.
    mainQueueNow(nullptr, [animated] { hideHUDInView(topWindow(), animated); });
}

void ZQHUD::tipWithMessage(const QString& message, UIView* view) {
    if (message.isEmpty()) return;
    // The two kinds differ when tips follow each other: a short one is dropped while another is
    // up, a long one takes the place of what is there.
    charLength(message) < longTipLength ? tipWithMessage(message, {}, view)
                                        : longTipWithMessage(message, view);
}

void ZQHUD::tipWithMessage(const QString& message, const QString& icon, UIView* view) {
    UIView* host = view ? view : firstWindow();
    // The host is checked before the flag is set; otherwise a missing window would set it with no
    // timer to clear it.
    if (!host || std::exchange(shortTipIsShown, true)) return;
    const auto tip = showWithMessage(message, icon, host);
    tip->setUserInteractionEnabled(false); // whoever goes on at once is not held up
    // Bound to no view, so that the flag is cleared even when the host has gone by then. The block
    // keeps the tip alive until it is hidden.
    mainQueueAfter(shortTipTime, nullptr, [tip] {
        tip->hide(true);
        shortTipIsShown = false;
    });
}

void ZQHUD::longTipWithMessage(const QString& message, UIView* view) {
    UIView* host = view ? view : firstWindow();
    if (!host) return;
    hideAllIn(host, false);
    const auto tip = showAddedTo(host, true);
    tip->setUserInteractionEnabled(false);
    tip->setMode(Text);
    tip->detailsLabel()->setFont(UIFont::systemFontOfSize(13));
    tip->detailsLabel()->setText(message);
    tip->hideAfter(longTipTime);
}

Ref<ProgressHUD> ZQHUD::showWithMessage(const QString& message, const QString& icon, UIView* view) {
    UIView* host = view ? view : lastWindow();
    if (!host) return nullptr;
    hideAllIn(host, false);
    const auto tip = showAddedTo(host, true);
    tip->setMode(Text);
    if (!icon.isEmpty()) tip->setCustomView(make<UIImageView>(UIImage::imageNamed(icon)));
    showMessage(*tip, message);
    return tip;
}

void ZQHUD::hide() {
    if (UIView* window = lastWindow()) hideAllIn(window, true);
}

#include "moc_ZQHUD.cpp"
