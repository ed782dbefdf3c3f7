/*
 * Lays a hint over a view and fades it out after a tap, a key, a delay or the opening of another
 * page. Showing it starts the timer and the watch on navigation; a timer that finds the hint
 * covered waits until it is in sight and then starts afresh. All these ways end in dismiss, which
 * leaves the view ready to be shown again.
 */
#include "app/ZQ50UI/Widgets/ZQHelperView.h"

#include "app/ZQFramework/Category/SafeCollections.h"
#include "app/ZQFramework/Route/CurrentPage.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Queue.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UIViewController.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/SwallowedTouches.h"
#include "platform/ui/input/ViewAt.h"
#include "platform/ui/navigation/Notifications.h"

#include <QKeyEvent>

REGISTER_CLASS(ZQHelperView)

ZQHelperView::ZQHelperView(const QRectF& frame) : UIView(frame) {
    const auto tap = make<UITapGestureRecognizer>(this, [this](UIGestureRecognizer&) { dismiss(); });
    addGestureRecognizer(tap);
    setWayOut(*this, this, [this] { dismiss(); });
}

ZQHelperView::ZQHelperView(const QList<UIImage>& images, const QList<QRectF>& frames,
                           const QColor& backgroundColor)
    : ZQHelperView(QRectF()) {
    images_ = images;
    frames_ = frames;
    for (qsizetype i = 0; i < images.size(); i++) {
        const auto view = make<UIImageView>(images[i]);
        view->setContentMode(Center);
        view->setFrame(Safe::objectAtIndex(frames, i));
        addSubview(view);
    }
    setBackgroundColor(backgroundColor);
}

void ZQHelperView::setAutoresizingMaskForImageView(Autoresizing mask, int index) {
    if (const auto view = subviews().value(index)) view->setAutoresizingMask(mask);
}

void ZQHelperView::showInView(UIView* view, std::function<void()> block) {
    // Replaces what was set before, even with nothing: after showInView(view) an earlier
    // dismissBlock is lost. The settings for the timer, in turn, must be made before showing.
    dismissBlock = std::move(block);
    setFrame(view->bounds());
    setAutoresizingMask(FlexibleWidth | FlexibleHeight);
    view->addSubview(this);
    if (autoDismiss) dismissLater();
    leaveWithPage();
}

// Over the bars it would hide a page that opens from outside.
void ZQHelperView::leaveWithPage() {
    const UIViewController* page = currentPage();
    if (!page) return;
    // A hint that is shown again must not listen twice.
    opening.cancel();
    opening = NotificationCenter::shared().addObserver(
        this, NavigationWentOnNotification, [this, page](const Notification& note) {
            // The remembered page is only compared, never used, so it may be gone by now. Pages
            // that open outside the hint's superview do not matter.
            auto* opened = static_cast<UIViewController*>(note.object);
            if (superview() && opened != page && opened->view()->isDescendantOf(superview())) dismiss(false);
        });
}

void ZQHelperView::dismissLater() {
    leaving = mainQueueAfter(autoDismissDelay, this, [this] { isCovered() ? waitUntilSeen() : dismiss(); });
}

// Looks again every second. With a delay of 5, a hint that is covered at 5 and 6 seconds and free
// at 7 gets a full new delay and goes at 12.
void ZQHelperView::waitUntilSeen() {
    leaving = mainQueueAfter(1, this, [this] { isCovered() ? waitUntilSeen() : dismissLater(); });
}

bool ZQHelperView::isCovered() const {
    const UIView* top = viewOnScreenAt(convertPointToView(bounds().center(), nullptr));
    // Only the centre is probed. A hint that takes no touches would not be found there itself, so
    // it counts as uncovered.
    return isUserInteractionEnabled() && top && !top->isDescendantOf(this);
}

bool ZQHelperView::gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    return dismissWhenTouchesEnded &&
           (dismissRect.isEmpty() || dismissRect.contains(recognizer->locationInView(this)));
}

bool ZQHelperView::keyPressed(QKeyEvent& event) {
    const int key = event.key();
    const bool isRead = key == Qt::Key_Return || key == Qt::Key_Enter || key == Qt::Key_Space ||
                        (key == Qt::Key_Tab && (!autoDismiss || !dismissRect.isEmpty()));
    // pressBelow really delivers the key, so it comes last, after all conditions that could rule
    // it out.
    const bool isForPage = !isRead && autoDismiss && dismissRect.isEmpty() && pressBelow(event);
    if (isRead || isForPage) dismiss();
    return isRead || isForPage || UIView::keyPressed(event);
}

bool ZQHelperView::pressBelow(QKeyEvent& event) {
    if (QList<int>{Qt::Key_Escape, Qt::Key_Tab, Qt::Key_Backtab}.contains(event.key())) return false;
    // The hint steps out of the search for a moment to find the view beneath its centre. Both
    // settings are put back before the key is delivered, since its handling may lead anywhere;
    // during a fade the hint must go on swallowing touches.
    const bool takesTouches = isUserInteractionEnabled(), isLeaving = isSwallowingTouches(*this);
    setUserInteractionEnabled(false);
    setSwallowsTouches(*this, false);
    UIView* below = viewOnScreenAt(convertPointToView(bounds().center(), nullptr));
    setUserInteractionEnabled(takesTouches);
    setSwallowsTouches(*this, isLeaving);
    return below && (below->keyPressed(event) || pressDeskKey(*below, event));
}

void ZQHelperView::dismiss(bool animated) {
    leaving.cancel();
    if (!superview()) return;
    setSwallowsTouches(*this, true);
    // Without animation the same path runs in a very short time, so the clean-up and the block
    // still come at the end. The counted reference keeps the hint alive when its superview lets go
    // of it.
    UIView::animate(
        animated ? 0.2 : 0.001, [this] { setAlpha(0); },
        [self = Ref<ZQHelperView>(this)](bool) {
            if (!self->superview()) return; // it was dismissed twice
            self->removeFromSuperview();
            self->setAlpha(1);
            setSwallowsTouches(*self, false);
            // Called through a copy, because the block may show the hint again and so replace
            // dismissBlock.
            if (const auto block = self->dismissBlock) block();
        });
}

#include "moc_ZQHelperView.cpp"
