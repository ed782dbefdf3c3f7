/*
 * Moves the side panel and the pages as one, driven by shownPart, which runs from 0 for closed to
 * 1 for open. A drag changes it bit by bit, slide() sets its end value inside an animation, and
 * layOut() derives both frames from it. The panel is unhidden before it moves in, and
 * didStopSliding() hides it again once it is fully out.
 */
#include "app/Reader/Shell/ReaderDrawer.h"

#include "app/Services/Reading/ReaderClicks.h"

namespace {
constexpr double slideDuration = 0.3;
constexpr double flickSpeed = 700; // points a second
}

ReaderDrawer::ReaderDrawer(UIViewController& reader, const Ref<ZQReaderLeftViewController>& panel,
                           UIView* contentView)
    : panel(panel), readerView(reader.view()), contentView(contentView) {
    panel->setDelegate(this);
    panel->view()->setHidden(true);
    reader.addChildViewController(panel);
    readerView->addSubview(panel->view());
    layOut();
}

void ReaderDrawer::layOut() {
    // In a reader 400 wide with shownPart at 0.25, the pages start at x = 100 and the panel at
    // -300, so their edges meet.
    const QRectF bounds = readerView->bounds();
    contentView->setFrame(bounds.translated(shownPart * bounds.width(), 0));
    panel->view()->setFrame(bounds.translated((shownPart - 1) * bounds.width(), 0));
}

void ReaderDrawer::unhide() {
    panel->view()->setHidden(false);
    // Asked while shownPart still has its old value, so a drag that begins on an open panel
    // doesn't announce it a second time.
    if (!isLeftViewVisible()) panel->viewWillAppear(true);
    isLeftForPage = false;
}

void ReaderDrawer::marksHaveCome() {
    auto* list = qobject_cast<ZQBookmarkViewController*>(panel->selectedViewController());
    if (list && isLeftViewVisible()) list->reloadData();
}

void ReaderDrawer::showLeftView() {
    if (isLeftViewVisible()) return;
    unhide();
    slide(true);
}

void ReaderDrawer::hideLeftView() {
    if (!isLeftViewVisible()) return;
    panel->viewWillDisappear(true);
    slide(false);
    emit willHide();
}

void ReaderDrawer::leaveForPage() {
    // Set before hiding, so that receivers of willHide() already find it in wasLeftForPage(). The
    // next unhide() clears it.
    isLeftForPage = true;
    hideLeftView();
}

void ReaderDrawer::slide(bool opens) {
    shownPart = opens ? 1 : 0;
    UIView::animate(
        slideDuration, [this] { layOut(); },
        [self = QPointer(this)](bool finished) {
            // The drawer may be gone when the animation ends, and an animation that was broken off
            // doesn't count as a stop.
            if (self && finished) self->didStopSliding();
        });
}

void ReaderDrawer::didStopSliding() {
    if (shownPart != 0 && shownPart != 1) return; // a finger has taken it again
    panel->view()->setHidden(!isLeftViewVisible());
    emit didSlide(isLeftViewVisible());
}

void ReaderDrawer::handleDragLeftViewWithGesture(UIPanGestureRecognizer& pan) {
    if (pan.state() == UIGestureRecognizer::Began) {
        unhide();
        return pan.setTranslation({}, readerView);
    }
    if (pan.state() == UIGestureRecognizer::Changed) {
        shownPart =
            std::clamp(shownPart + pan.translationInView(readerView).x() / readerView->width(), 0.0, 1.0);
        // Resetting the translation makes the next event report just the new movement. At a width
        // of 400, 40 points to the right add 0.1.
        pan.setTranslation({}, readerView);
        return layOut();
    }
    const double speed = pan.velocityInView(readerView).x();
    // A fast release goes by direction, a slow one by position: at -800 points a second the panel
    // closes even from 0.9, while at 100 it opens from 0.5 on.
    const bool opens = std::abs(speed) >= flickSpeed ? speed > 0 : shownPart >= 0.5;
    slide(opens);
    if (opens) addReaderClick("gestureGetDirectory");
}

#include "moc_ReaderDrawer.cpp"
