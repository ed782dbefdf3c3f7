/*
 * Holds what floats above the home list: the count of new articles, the activity banner and the
 * guide shown once. The banner stays hidden until showActivity fills it, and followList then
 * compares each scroll offset with the last to slide it out or back.
 */
#include "app/Home/Tab/HomeOverlays.h"

#include "app/Common/ZQGlobal.h"
#include "app/Links/WebPage.h"
#include "app/ZQ50API/Home/HomeActivities.h"
#include "app/ZQ50UI/Widgets/ZQHelperView.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIScrollView.h"

REGISTER_CLASS(HomeHasNewMsgNotifView)
REGISTER_CLASS(HomeActivityBanner)

void HomeHasNewMsgNotifView::setMsgNumber(qint64 count) {
    number = count;
    label->setText(QString("%1条更新").arg(count));
}

HomeActivityBanner::HomeActivityBanner() {
    setHidden(true);
    setUserInteractionEnabled(true);
    // The page is read at the tap, so the link is that of the activity shown last.
    tapGestureSignal(this).subscribe(this, [this](auto) { openWebPage(activityPage); });
}

void HomeActivityBanner::showActivity(const ZQActivityInfo& activity) {
    activityPage = {.title = activity.name, .address = activity.url};
    accessibilityLabel = activity.name;
    setImageWithURL(activity.imgUrl);
    setHidden(false);
}

void HomeActivityBanner::followList(const UIScrollView& list) {
    const double offset = list.contentOffset().y(), content = list.contentSize().height();
    // At the top and in the bounce above it nothing changes, and the last position is not updated
    // either.
    if (offset <= 0) return;
    // Springing back from the end looks like scrolling up and must not bring the banner back. With
    // a list 600 high and 1500 of content the end is at 900: from 930 to 910 it stays aside, from
    // 900 to 890 it returns.
    const bool isAtEnd = offset + list.height() >= content && content >= list.height();
    if (offset > lastPositionY) setAside(true);
    if (offset < lastPositionY && !isAtEnd) setAside(false);
    lastPositionY = offset;
}

void HomeActivityBanner::setAside(bool isAside) {
    // Called at nearly each scroll step, so only a real change may start an animation.
    if (std::exchange(aside, isAside) == isAside) return;
    superview()->layoutIfNeeded(); // nothing else is to slide
    trailingConstraint->setConstant(aside ? width() : 0);
    animate(0.3, [this] { superview()->layoutIfNeeded(); });
}

void showHomeGuide(UIView& window) {
    if (ZQGlobal::hasShowHomeGuideView()) return;
    constexpr double largestPhone = 736;
    // Either side may be the long one, so both are compared and the window's orientation does not
    // matter.
    const double left = window.width() == largestPhone || window.height() == largestPhone ? 10 : 7;
    const auto guide = make<ZQHelperView>(
        QList{UIImage::imageNamed("HomeGuideTop"), UIImage::imageNamed("HomeGuideBottom")},
        QList{QRectF(left, 6, 150, 190), QRectF((window.width() - 296) / 2, 190, 296, 120)},
        QColor::fromRgbF(0, 0, 0, 0.7));
    guide->autoDismiss = false;
    guide->showInView(&window);
    ZQGlobal::setHasShowHomeGuideView(true);
}

#include "moc_HomeOverlays.cpp"
