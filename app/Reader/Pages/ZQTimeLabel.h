#pragma once

#include "platform/ui/UILabel.h"

// Shows the time of the shared ZQClock, and no other text.
class ZQTimeLabel : public UILabel {
    Q_OBJECT
public:
    enum TimeStyle { Minutes = 0, Seconds = 1 };

    explicit ZQTimeLabel(const QRectF& frame = {}, TimeStyle style = Minutes);

    TimeStyle timeStyle() const { return style; }
    void setTimeStyle(TimeStyle style);
    QString currentTimeString() const;
    void setText(const QString&) override {}

private:
    void timeChanged();

    TimeStyle style;
};
