/*
 * Decides which drags and wheel turns may move the pages. A pan that wants to run alongside is
 * remembered as the rival, switched off when a page drag begins and switched on again when it
 * ends. Drags and the wheel ask the same delegate for the allowed directions.
 */
#include "app/ZQFramework/Controller/SWScrollView.h"

#include "platform/core/Classes.h"
#include "platform/ui/input/ContentTouchRecognizer.h"

REGISTER_CLASS(SWScrollView)

namespace {
// No finger goes dead straight.
bool isSideways(const QPointF& step) { return std::abs(step.x()) > std::abs(step.y()); }
}

void SWScrollView::setOtherGestureRecognizer(UIPanGestureRecognizer* recognizer) {
    if (recognizer == otherPan) return;
    // The former rival is switched on before it is forgotten, or it could stay off for good.
    enableOther(true);
    otherPan = recognizer;
}

void SWScrollView::enableOther(bool enabled) {
    if (otherPan) otherPan->setEnabled(enabled);
}

bool SWScrollView::allows(double fingerStep) const {
    if (!allowScrollDirectionDelegate) return true;
    // A finger moving right pulls in the previous page. If only ToNext is allowed, 1 & 2 is 0 and
    // the drag is refused.
    const int wanted = fingerStep > 0 ? SMPContentController::ToPrevious : SMPContentController::ToNext;
    return allowScrollDirectionDelegate->currentPageAllowScrollDirection() & wanted;
}

bool SWScrollView::gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    if (qobject_cast<ContentTouchRecognizer*>(recognizer)) return true; // a finger may stop the pages
    if (recognizer != panGestureRecognizer()) return recognizer->view() != this;
    const QPointF step = panGestureRecognizer()->translationInView(this);
    // A step of (6, 4) counts as sideways, one of (5, 5) does not.
    if (!isSideways(step) || !allows(step.x()) || !UIScrollView::gestureRecognizerShouldBegin(recognizer))
        return false;
    enableOther(false);
    return true;
}

bool SWScrollView::gestureRecognizerShouldRecognizeSimultaneously(UIGestureRecognizer* own,
                                                                  UIGestureRecognizer* other) {
    const auto* pan = qobject_cast<UIPanGestureRecognizer*>(own);
    if (!pan) return false;
    if (auto* rival = qobject_cast<UIPanGestureRecognizer*>(other)) setOtherGestureRecognizer(rival);
    const bool isForPages = isSideways(pan->translationInView(this));
    // The drag is not for the pages, so the rival must be able to take it.
    if (!isForPages) enableOther(true);
    return isForPages;
}

void SWScrollView::handlePan(UIPanGestureRecognizer& pan) {
    UIScrollView::handlePan(pan);
    // This relies on the order of the states: those from Ended on bring the rival back, and
    // earlier ones keep it off.
    enableOther(pan.state() >= UIGestureRecognizer::Ended);
}

bool SWScrollView::wheelTurned(const UIWheelEvent& event) {
    // The direction is checked only outside a drag, and a purely vertical turn passes. A forbidden
    // turn skips the scroll view's own handling.
    const bool isForbidden = !isDragging() && event.delta.x() != 0 && !allows(event.delta.x());
    return isForbidden ? UIView::wheelTurned(event) : UIScrollView::wheelTurned(event);
}

#include "moc_SWScrollView.cpp"
