/*
 * Adds pull-to-refresh to the scroll view that it is put into. Each change of the content offset
 * goes to followPull(), which turns the wheel or picks a picture. The end of a drag goes to
 * letGo(), and notches of a mouse wheel to pullByNotch(); both lead to beginRefreshing(). That
 * widens the top inset by the header's height, and endRefreshing() or removal from the view must
 * take the same amount back once, which refreshing guards.
 */
#include "platform/ui/components/RefreshHeader.h"

#include "platform/ui/UIScrollView.h"
#include "platform/ui/animation/AnimationClock.h"

namespace {
constexpr double retreat = 0.3; // seconds
constexpr double pauseOfTheWheel = 0.4;
constexpr int notchesToRefresh = 3;
}

RefreshHeader::RefreshHeader(const std::function<void()>& refresh) : refresh(refresh) {
    wheel->setHidesWhenStopped(false);
    picture->setContentMode(Center);
    addSubview(wheel);
    addSubview(picture);
}

RefreshHeader* RefreshHeader::of(const UIScrollView* view) {
    for (const Ref<UIView>& subview : view->subviews()) {
        if (auto* header = qobject_cast<RefreshHeader*>(subview.get())) return header;
    }
    return nullptr;
}

void RefreshHeader::setImages(const QList<UIImage>& pulling, const QList<UIImage>& whileRefreshing) {
    pullingImages = pulling;
    picture->setAnimationImages(whileRefreshing);
    wheel->setHidden(!pulling.isEmpty());
    followPull();
}

void RefreshHeader::willMoveToSuperview(UIView*) {
    if (!scrollView) return;
    // Must come before scrollView is cleared, as makeRoom() works on it.
    if (std::exchange(refreshing, false)) makeRoom(-headerHeight);
    scrollView->disconnect(this);
    scrollView = nullptr;
}

void RefreshHeader::didMoveToSuperview() {
    scrollView = qobject_cast<UIScrollView*>(superview());
    if (!scrollView) return;
    setFrame({0, -headerHeight, scrollView->width(), headerHeight});
    setAutoresizingMask(FlexibleWidth);
    connect(scrollView, &UIScrollView::contentOffsetChanged, this, &RefreshHeader::followPull);
    connect(scrollView, &UIScrollView::draggingChanged, this, &RefreshHeader::letGo);
    followPull();
}

void RefreshHeader::layoutSubviews() {
    picture->setFrame(bounds());
    wheel->setCenter(bounds().center());
    UIView::layoutSubviews();
}

// How far the view is drawn beyond its top; negative once it is scrolled down. With a least offset
// of -20 and an offset of -47 it is 27, half the header, so the wheel is half opaque and turned by
// 90 degrees.
double RefreshHeader::pulled() const {
    return scrollView ? scrollView->minimumContentOffset().y() - scrollView->contentOffset().y() : 0;
}

void RefreshHeader::followPull() {
    // A movement counts as a notch in time but not in number, so scrolling up to the top doesn't
    // run on into a refresh.
    notches = 0;
    lastNotch = AnimationClock::shared().now();
    if (refreshing) return;
    const double part = std::clamp(pulled() / headerHeight, 0.0, 1.0);
    wheel->setAlpha(part);
    wheel->setTransform(QTransform().rotate(part * 180));
    if (pullingImages.isEmpty()) return;
    // With five pictures a half pull gives index 2; a full one would give 5 and is held at 4.
    picture->setImage(
        pullingImages[std::min(int(part * pullingImages.size()), int(pullingImages.size()) - 1)]);
}

void RefreshHeader::letGo() {
    // The signal comes when a drag begins, too.
    if (!scrollView->isDragging() && pulled() >= headerHeight) beginRefreshing();
}

void RefreshHeader::pullByNotch(double time) {
    // Only a notch more than 0.4 seconds after the last notch or movement starts the count at 1;
    // quicker ones add to it, and the third refreshes. Without such a start the count stays 0.
    const bool isNewTurn = time - std::exchange(lastNotch, time) > pauseOfTheWheel;
    if (isNewTurn || notches > 0) notches = isNewTurn ? 1 : notches + 1;
    if (notches == notchesToRefresh) beginRefreshing();
}

void RefreshHeader::makeRoom(double room) {
    scrollView->setContentInset(scrollView->contentInset() + makeInsets(room, 0, 0, 0));
}

void RefreshHeader::beginRefreshing() {
    if (!scrollView || refreshing) return;
    // Read before makeRoom(), which shifts the top that pulled() measures from.
    const bool isInSight = pulled() > 0;
    // Set first, so that followPull() leaves the wheel alone when the new inset moves the content.
    refreshing = true;
    wheel->setAlpha(1);
    wheel->startAnimating();
    if (!picture->animationImages().isEmpty()) picture->startAnimating();
    makeRoom(headerHeight);
    if (!isInSight) scrollView->setContentOffset(scrollView->minimumContentOffset(), true);
    // Comes last, so a callback may call endRefreshing() at once.
    if (refresh) refresh();
}

void RefreshHeader::endRefreshing() {
    if (!std::exchange(refreshing, false)) return;
    wheel->stopAnimating();
    picture->stopAnimating();
    animate(retreat, 0, AllowUserInteraction, [this] { makeRoom(-headerHeight); });
    followPull();
}

#include "moc_RefreshHeader.cpp"
