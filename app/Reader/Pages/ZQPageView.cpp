/*
 * Builds a page in layers: the picture at the bottom, then for reflowing text the labels, the
 * ribbon and the selection mask, and the waiting view on top until hideWaitingView takes it away.
 * The page is its own scroll delegate, so the end of a pinch comes back to it and goes on to
 * zoomingDelegate. The type chosen at construction decides which layers exist and which gestures
 * may begin; the fields of layers that were not built stay null.
 */
#include "app/Reader/Pages/ZQPageView.h"

#include "app/Reader/Selection/ZQSelectionHandlerMaster.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/ui/UIActivityIndicatorView.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(ZQPageView)

namespace {
constexpr int spinnerTag = 100;
constexpr double ribbonMargin = 10;
}

ZQPageView::ZQPageView(const QRectF& frame, Type type) : UIScrollView(frame), type(type) {
    maximumZoomScale = 2.5;
    bounces = alwaysBounceVertical = type == Reflowable; // a text can be pulled down, by one finger
    if (type == Reflowable) panGestureRecognizer()->maximumNumberOfTouches = 1;
    decelerationRate = decelerationRateFast;
    setExclusiveTouch(true);
    setDelegate(this);
    addContentImageView();
    if (type == Reflowable) addHeaderAndFooter();
    if (type == Reflowable) addSelectionMask();
    ZQPageView::showWaitingView();
}

void ZQPageView::addContentImageView() {
    contentImageView = make<UIImageView>(bounds());
    contentImageView->setAutoresizingMask(FlexibleLeftMargin | FlexibleRightMargin | FlexibleHeight);
    contentImageView->setContentMode(ScaleAspectFit);
    contentImageView->setTag(contentImageTag);
    addSubview(contentImageView);
}

void ZQPageView::addHeaderAndFooter() {
    const auto labels = UINib::view("ZQPageView", this);
    labels->setFrame(bounds());
    addSubview(labels);

    bookMarkIconView = make<UIImageView>(UIImage::imageNamed("reader_page_bookmark"));
    const QSizeF ribbon = bookMarkIconView->size();
    // On a page 400 wide, a ribbon of 20 by 40 starts at (370, -40), just out of sight, which
    // isBookmarkIconViewHidden reads as hidden.
    bookMarkIconView->setOrigin({width() - ribbon.width() - ribbonMargin, -ribbon.height()});
    bookMarkIconView->setAutoresizingMask(FlexibleLeftMargin);
    addSubview(bookMarkIconView);
    pullStrip = ZQPullToAddBookMarkView::addToScrollView(*this, false);
}

void ZQPageView::addSelectionMask() {
    selectionMaskView = make<SelectionMaskView>(bounds());
    selectionHandler = make<ZQSelectionHandler>(this);
    addSubview(selectionMaskView);
}

void ZQPageView::layoutSubviews() {
    UIScrollView::layoutSubviews();
    // The field is read directly, since waitingView() would load a view if there were none.
    if (waitingView_) waitingView_->setFrame(bounds());
}

bool ZQPageView::isSameOutlineWithPageView(const ZQPageView* other) const {
    // A page without an outline matches nothing, not even itself. As pageOf accepts null, so does
    // this method.
    const ZQBookPage* otherPage = pageOf(other);
    return page_ && page_->outline && otherPage && otherPage->outline &&
           page_->outline->outlineIndex == otherPage->outline->outlineIndex;
}

UIView* ZQPageView::waitingView() {
    if (!waitingView_)
        waitingView_ = UINib::view(type == Reflowable ? "PageWaitingText" : "PageWaitingSpinner");
    return waitingView_.get();
}

void ZQPageView::showWaitingView() {
    waitingView()->setFrame(bounds());
    setSpinning(true);
    addSubview(waitingView_);
}

void ZQPageView::hideWaitingView() {
    setSpinning(false);
    waitingView()->removeFromSuperview();
}

void ZQPageView::setSpinning(bool spins) {
    // A waiting view with no spinner under this tag is left as it is, because the cast then gives
    // null.
    if (auto* spinner = qobject_cast<UIActivityIndicatorView*>(waitingView()->viewWithTag(spinnerTag)))
        spinner->setAnimating(spins);
}

bool ZQPageView::isBookmarkIconViewHidden() const { return !bookMarkIconView || bookMarkIconView->y() < 0; }

void ZQPageView::setBookmarkIconViewHidden(bool hidden, bool animated) {
    // A page of fixed layout has no ribbon and ends here. Past this test pullStrip exists too,
    // since addHeaderAndFooter makes both.
    if (!bookMarkIconView || hidden == isBookmarkIconViewHidden()) return;
    // Set before the ribbon moves, so the strip has the new state while the animation still runs.
    pullStrip->hasBookMark = !hidden;
    const auto move = [&] { bookMarkIconView->setY(hidden ? -bookMarkIconView->height() : 0); };
    if (animated)
        animate(0.2, 0, CurveLinear, move);
    else
        move();
}

bool ZQPageView::gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    // The selection has the first word on reflowing text, the delegate on fixed layout. The scroll
    // view's own answer counts only if neither refuses.
    if (type == Reflowable && !ZQSelectionHandlerMaster::shared().allowsGesture(recognizer)) return false;
    if (type == FixedLayout && gestureDelegate &&
        !gestureDelegate->ZQGestureRecognizerShouldBegin(recognizer))
        return false;
    const bool isPush =
        recognizer == panGestureRecognizer() && panGestureRecognizer()->translationInView(this).y() < 0;
    // An upward pan on text no wider than the view is refused, while a pull downwards may begin.
    // At width 400, content of 400 refuses the push and content of 800 allows it.
    return !(type == Reflowable && isPush && contentSize().width() <= width()) &&
           UIScrollView::gestureRecognizerShouldBegin(recognizer);
}

// It turns pages; only a finger pulls at one.
bool ZQPageView::wheelTurned(const UIWheelEvent& event) {
    // A delta of (5, -2) is sideways and goes to the scroll view. With (2, -5), or a tie, a
    // reflowing page bypasses UIScrollView's handling.
    const bool isSideways = std::abs(event.delta.x()) > std::abs(event.delta.y());
    return type == Reflowable && !isSideways ? UIView::wheelTurned(event) : UIScrollView::wheelTurned(event);
}

void ZQPageView::scrollViewDidEndZooming(UIScrollView*, UIView* view, double scale) {
    LogInfo(" frame :%1", view->frame());
    // Without a page there is no number to report, so the zoom then goes unannounced.
    if (zoomingDelegate && page_) zoomingDelegate->shouldZoomPageView(this, page_->pageNumber, scale);
}

#include "moc_ZQPageView.cpp"
