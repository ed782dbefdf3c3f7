/*
 * Refreshes its text whenever the clock's notification arrives, and at once on construction or a
 * change of style.
 */
#include "app/Reader/Pages/ZQTimeLabel.h"

#include "app/Reader/Notifications.h"
#include "app/Reader/Pages/ZQClock.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQTimeLabel)

ZQTimeLabel::ZQTimeLabel(const QRectF& frame, TimeStyle style) : UILabel(frame), style(style) {
    NotificationCenter::shared().addObserver(this, ZQClockTimeChangedNotification,
                                             [this](const Notification&) { timeChanged(); });
    timeChanged();
}

void ZQTimeLabel::setTimeStyle(TimeStyle newStyle) {
    style = newStyle;
    timeChanged();
}

QString ZQTimeLabel::currentTimeString() const {
    return ZQClock::sharedClock().time().toString(style == Seconds ? "HH:mm:ss" : "HH:mm");
}

void ZQTimeLabel::timeChanged() {
    const QString now = currentTimeString();
    // Unchanged text is not set again: in the Minutes style, 10:15:01 and 10:15:02 both give
    // 10:15. The base method is named because setText here does nothing.
    if (now != text()) UILabel::setText(now);
}

#include "moc_ZQTimeLabel.cpp"
