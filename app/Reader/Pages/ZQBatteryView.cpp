/*
 * Draws a battery outline with a bar inside whose width follows the charge. The constructor turns
 * on battery monitoring, listens for changes and shows the present level once, as the notification
 * tells only of later changes.
 */
#include "app/Reader/Pages/ZQBatteryView.h"

#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UIDevice.h"
#include "platform/ui/UIImageView.h"

REGISTER_CLASS(ZQBatteryView)

namespace {
constexpr QRectF outlineFrame(0, 0, 22, 12);
constexpr QRectF fullBar(2, 2, 16, 8);
}

ZQBatteryView::ZQBatteryView(const QRectF& frame, bool nightMode)
    : UIView(frame.isEmpty() ? outlineFrame : frame), bar(make<UIView>(fullBar)) {
    const auto outline = make<UIImageView>(outlineFrame);
    outline->setImage(UIImage::imageNamed(nightMode ? "iPhone_battery_b" : "iPhone_battery_a"));
    // Centred with flexible margins all round, the outline keeps its 22 by 12 points in the middle
    // when the view is resized.
    outline->setCenter(bounds().center());
    outline->setAutoresizingMask(FlexibleLeftMargin | FlexibleRightMargin | FlexibleTopMargin |
                                 FlexibleBottomMargin);
    addSubview(outline);
    bar->setBackgroundColor(nightMode ? QColor(Qt::white) : QColor(140, 140, 140));
    bar->layer()->setCornerRadius(1.25);
    outline->addSubview(bar);

    UIDevice::enableBatteryMonitoring();
    NotificationCenter::shared().addObserver(
        this, UIDeviceBatteryLevelDidChangeNotification,
        [this](const Notification&) { showLevel(UIDevice::batteryLevel()); });
    showLevel(UIDevice::batteryLevel());
}

// A level of 0.5 gives a bar of 8 points. UIDevice reports an unknown level as -1, which the
// absolute value turns into the full 16.
void ZQBatteryView::showLevel(double level) { bar->setWidth(fullBar.width() * std::abs(level)); }

#include "moc_ZQBatteryView.cpp"
