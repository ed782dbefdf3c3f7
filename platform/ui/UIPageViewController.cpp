/*
 * Shows one page at a time and moves to a neighbour by a swipe or by setViewControllers. Both use
 * begin, which puts the next page beside the one on show, and slide, which animates the two frames
 * together and then lets leave settle which page stays. While `coming` is set a move is under way:
 * layout leaves the frames alone and no new swipe may begin. Until the move is settled, `pages`
 * still holds the old page.
 */
#include "platform/ui/UIPageViewController.h"

#include "platform/core/Classes.h"

#include <cmath>

REGISTER_CLASS(UIPageViewController)

namespace {
constexpr double moveDuration = 0.3;
constexpr double resistance = 0.35; // where there is no page to come
}

void UIPageViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    view()->setClipsToBounds(true);
    pan = make<UIPanGestureRecognizer>(this, [this](UIGestureRecognizer&) { dragged(); });
    // As its delegate, this controller can turn the pan down in gestureRecognizerShouldBegin.
    pan->setDelegate(this);
    view()->addGestureRecognizer(pan);
    // A page that was set before the view was loaded has only been stored, so it is brought in
    // here.
    if (!pages.isEmpty()) bringIn(pages.first(), 0);
}

void UIPageViewController::viewDidLayoutSubviews() {
    if (!coming && !pages.isEmpty()) pages.first()->view()->setFrame(view()->bounds());
}

// Up and down belongs to the page.
bool UIPageViewController::gestureRecognizerShouldBegin(UIGestureRecognizer*) {
    const QPointF way = pan->velocityInView(view());
    return !coming && !pages.isEmpty() && dataSource && std::abs(way.x()) > std::abs(way.y());
}

void UIPageViewController::bringIn(const Ref<UIViewController>& page, double x) {
    addChildViewController(page);
    page->view()->setFrame(view()->bounds().translated(x, 0));
    view()->addSubview(page->view());
    // A page placed to the side is not told yet, as the move may still be called off; leave tells
    // the one that stays.
    if (x == 0) page->didMoveToParentViewController(this);
}

void UIPageViewController::setViewControllers(const Pages& newPages, Direction direction, bool animated,
                                              const Finished& completion) {
    const auto finished = [completion](bool isWhole) {
        if (completion) completion(isWhole);
    };
    if (coming) leave(pages.first(), coming); // a swipe under way is overtaken
    // value(0) gives null for an empty list, so either of the two may be null from here on.
    const Ref<UIViewController> before = pages.value(0), next = newPages.value(0);
    if (before == next) return finished(true);
    if (!next || !isViewLoaded()) {
        if (before && isViewLoaded()) remove(before);
        pages = newPages;
        return finished(true);
    }
    // Without an old page or a window there is no movement to show, so the pages are swapped at
    // once.
    if (!animated || !before || !view()->window()) {
        pages = newPages;
        if (before) remove(before);
        bringIn(next, 0);
        return finished(true);
    }
    forward = direction == Forward;
    begin(next);
    slide(true, moveDuration, [finished] { finished(true); });
}

// Puts the page that comes beside the one on show.
void UIPageViewController::begin(const Ref<UIViewController>& next) {
    coming = next;
    const bool isShown = view()->window();
    if (isShown) {
        // Both pages hear of the change before it starts; leave sends the matching ends.
        pages.first()->beginAppearanceTransition(false, true);
        next->beginAppearanceTransition(true, true);
    }
    bringIn(next, step());
    // Laid out before any animation starts, so that its content is in place when it slides in.
    next->view()->layoutIfNeeded();
}

// With a width of 320 and a spacing of 10 this is 330 forward and -330 back.
double UIPageViewController::step() { return (forward ? 1 : -1) * (view()->width() + spacing); }

void UIPageViewController::showDrag(double distance) {
    const QRectF place = view()->bounds();
    pages.first()->view()->setFrame(place.translated(distance, 0));
    if (coming) coming->view()->setFrame(place.translated(distance + step(), 0));
}

void UIPageViewController::slide(bool completes, double duration, const std::function<void()>& end) {
    // Kept as copies, since `pages` and `coming` may be different by the time the animation ends.
    const Ref<UIViewController> from = pages.first(), to = coming;
    // A shift by -step() brings the coming page to 0: forward with a step of 330, the old page
    // ends at -330. A shift of 0 puts the old page back.
    UIView::animate(
        duration, 0, UIView::CurveEaseOut, [&] { showDrag(completes ? -step() : 0); },
        [self = Ref<UIPageViewController>(this), from, to, completes, end](bool) {
            // Settles the move only if the same page is still coming. After a drag that found no
            // neighbour `to` is null, and only `end` runs.
            if (self->coming == to && to) self->leave(completes ? to : from, completes ? from : to);
            end();
        });
}

// One page stays, the other goes.
void UIPageViewController::leave(const Ref<UIViewController>& stays, const Ref<UIViewController>& goes) {
    coming = nullptr;
    if (stays == pages.first()) { // it was about to leave
        // begin announced the opposite for both pages, so that is turned round before the ends are
        // sent.
        goes->beginAppearanceTransition(false, true);
        stays->beginAppearanceTransition(true, true);
    }
    pages = {stays};
    stays->view()->setFrame(view()->bounds());
    remove(goes);
    stays->didMoveToParentViewController(this);
    goes->endAppearanceTransition();
    stays->endAppearanceTransition();
    setNeedsStatusBarAppearanceUpdate();
}

void UIPageViewController::remove(const Ref<UIViewController>& page) {
    page->willMoveToParentViewController(nullptr);
    page->view()->removeFromSuperview();
    page->removeFromParentViewController();
}

void UIPageViewController::dragged() {
    const double way = pan->translationInView(view()).x();
    switch (pan->state()) {
    case UIGestureRecognizer::Began:
        return startDrag(pan->velocityInView(view()).x() < 0);
    case UIGestureRecognizer::Changed: {
        const double widest = coming ? std::abs(step()) : 0;
        // The part of the way that a page can cover: from -330 to 0 when going forward with a step
        // of 330, and from 0 to 330 when going back.
        const double inside = forward ? std::clamp(way, -widest, 0.0) : std::clamp(way, 0.0, widest);
        // What lies beyond that part counts for 0.35. With no neighbour `widest` is 0, so a drag
        // of 100 moves the page by 35.
        return showDrag(inside + (way - inside) * resistance);
    }
    default:
        break;
    }
    const double speed = pan->velocityInView(view()).x() * (forward ? -1 : 1);
    // Both terms are positive towards the coming page, and the speed adds what it would cover in
    // 0.2 seconds. 100 points at 400 a second give 180, which is past the half of a width of 320.
    const double done = way * (forward ? -1 : 1) + speed * 0.2;
    // A pan that was cancelled goes back, however far it had come.
    const bool completes = coming && pan->state() == UIGestureRecognizer::Ended && done > view()->width() / 2;
    // Taken before the slide, as leave puts a new list into `pages` and the delegate is to hear of
    // the page that was on show.
    const Pages previous = pages;
    slide(completes, moveDuration,
          [self = Ref<UIPageViewController>(this), previous, completes, moved = bool(coming)] {
              // A drag without a neighbour announced nothing when it began, so it reports nothing
              // at its end either.
              if (moved && self->delegate)
                  self->delegate->pageViewControllerDidFinish(self.get(), true, previous, completes);
          });
}

void UIPageViewController::startDrag(bool isForward) {
    // Fixed for the whole drag: a finger that turns back past its start meets the resistance and
    // does not call in the page on the other side.
    forward = isForward;
    // gestureRecognizerShouldBegin has checked that there are a page and a data source.
    UIViewController* current = pages.first().get();
    const auto next = forward ? dataSource->pageAfter(this, current) : dataSource->pageBefore(this, current);
    // `coming` stays null here, which showDrag and slide allow for.
    if (!next) return;
    if (delegate) delegate->pageViewControllerWillTransitionTo(this, {next});
    begin(next);
}

#include "moc_UIPageViewController.cpp"
