#pragma once

#include "platform/core/Timer.h"

#include <QDateTime>

// The time in the footers of all pages. It ticks while the application is in the foreground.
class ZQClock : public Object {
    Q_OBJECT
public:
    static ZQClock& sharedClock();

    const QDateTime& time() const { return time_; }
    bool isRunning() const { return bool(timer); }
    void startTick();
    void stopTick();

private:
    ZQClock();
    void tick();

    QDateTime time_;
    Ref<Timer> timer;
};
