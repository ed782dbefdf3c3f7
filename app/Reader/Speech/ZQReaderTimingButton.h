#pragma once

#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/core/Timer.h"
#include "platform/ui/UILabel.h"

// One choice of the sleep timer. Once chosen it counts down, and shows what is left.
class ZQReaderTimingButton : public ZQXibControl {
    Q_OBJECT
    Q_PROPERTY(int timingDuration READ timingDuration WRITE setTimingDuration)
    FIELD(Ref<UILabel>, normalTitleLabel)
    FIELD(Ref<UIView>, timingView)
    FIELD(Ref<UILabel>, timingTitleLabel)
    FIELD(Ref<UILabel>, timingLabel)
public:
    explicit ZQReaderTimingButton(const QRectF& frame = {0, 0, 55, 40});

    static QString durationText(int seconds);
    int timingDuration() const { return duration; } // seconds
    void setTimingDuration(int seconds);

    void setIsTiming(bool isTiming); // from the beginning
    void setIsPaused(bool isPaused); // keeps what has been counted
    Q_SIGNAL void timingEnded();

private:
    void tick();
    void refreshTitles();

    int duration = 0;
    int countedDuration = 0;
    bool timing = false;
    Ref<Timer> timingTimer; // while it counts
};
