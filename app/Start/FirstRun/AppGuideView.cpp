/*
 * Shows the guide as a horizontal pager over the whole screen. Fingers, wheel, keys and the way
 * out all move the same scroll view, and whenever a movement ends endOnBlankPage() looks whether
 * the last page is reached. Only there is the guide marked as shown, so one that is broken off
 * comes again.
 */
#include "app/Start/FirstRun/AppGuideView.h"

#include "app/ZQ50UI/Popup/UncoverPages.h"
#include "platform/core/UserDefaults.h"
#include "platform/ui/input/DeskKeys.h"

#include <QKeyEvent>

namespace {
const QString guideKey = "AppGuideKey";
}

bool AppGuideView::hasShowAppGuide() { return UserDefaults::standard().contains(guideKey); }

void AppGuideView::showGuideView() {
    if (hasShowAppGuide()) return;
    coverScreen(make<AppGuideView>(QStringList{"guide1", "guide2", "guide3"}));
}

AppGuideView::AppGuideView(const QStringList& images) {
    scrollView->setPagingEnabled(true);
    scrollView->bounces = false;
    scrollView->showsHorizontalScrollIndicator = false;
    scrollView->setDelegate(this);
    addSubview(scrollView);
    for (const QString& name : images)
        contentViews << make<UIImageView>(UIImage::imageNamed("UI/Guide/" + name + "-750h"));
    contentViews << make<UIImageView>();
    for (const Ref<UIImageView>& page : std::as_const(contentViews))
        scrollView->addSubview(page);
    // A turn by the number of pages reaches the end from anywhere: with 4 pages, show() cuts it
    // down to page 3, the blank one.
    setWayOut(*this, this, [this] { turn(int(contentViews.size())); });
}

bool AppGuideView::wheelTurned(const UIWheelEvent& event) {
    // Only single wheel steps turn a page, downwards to the next one; other wheel events are
    // swallowed.
    if (event.phase == UIWheelEvent::Single && event.delta.y() != 0) turn(event.delta.y() < 0 ? 1 : -1);
    return true;
}

bool AppGuideView::keyPressed(QKeyEvent& event) {
    switch (event.key()) {
    case Qt::Key_Left:
    case Qt::Key_Up:
    case Qt::Key_PageUp:
        turn(-1);
        return true;
    case Qt::Key_Right:
    case Qt::Key_Down:
    case Qt::Key_PageDown:
    case Qt::Key_Space:
    case Qt::Key_Return:
        turn(1);
        return true;
    case Qt::Key_Home:
        show(0);
        return true;
    case Qt::Key_End: // the last picture; the guide ends on the blank page after it
        show(int(contentViews.size()) - 2);
        return true;
    default:
        return UIView::keyPressed(event);
    }
}

// Rounded to the nearest page, since a movement may be under way: at offset 700 and width 375 the
// page is 2.
void AppGuideView::turn(int pages) { show(qRound(scrollView->contentOffset().x() / width()) + pages); }

void AppGuideView::show(int page) {
    const int last = int(contentViews.size()) - 1;
    // Animated, so that the end of the animation calls endOnBlankPage() for keys and wheel too.
    scrollView->setContentOffset({std::clamp(page, 0, last) * width(), 0}, true);
}

void AppGuideView::layoutSubviews() {
    UIView::layoutSubviews();
    scrollView->setFrame(bounds());
    for (int page = 0; page < contentViews.size(); page++)
        contentViews[page]->setFrame({QPointF(width() * page, 0), size()});
    scrollView->setContentSize({width() * contentViews.size(), height()});
}

void AppGuideView::scrollViewDidEndDragging(UIScrollView*, bool willDecelerate) {
    // When the pager still glides, scrollViewDidEndDecelerating() makes the check instead.
    if (!willDecelerate) endOnBlankPage();
}

void AppGuideView::endOnBlankPage() {
    if (scrollView->contentOffset().x() < scrollView->maximumContentOffset().x()) return;
    UserDefaults::standard().set(guideKey, true);
    mainQueue(this, [this] { removeFromSuperview(); }); // once the pager has done with its movement
}

#include "moc_AppGuideView.cpp"
