#include "platform/core/Activity.h"
#include "platform/core/Clock.h"
#include "platform/ui/animation/AnimationClock.h"
#include "tests/app/support/AppTest.h"

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QThread>

// The phone's time passes only while no work is under way, so that a test goes the same on a busy machine.
namespace {
constexpr double frameTime = 1.0 / 60;
constexpr double moment = 0.4;        // delays so short are over when the phone has come to rest
constexpr double longestMovement = 4; // what moves for longer never stops, such as the loading book
constexpr double waitingStep = 0.05;
constexpr double hurriedWait = 12;   // of the phone's time; after that a wait goes at the real pace
constexpr int idlePatience = 15'000; // real milliseconds for what is not known to be under way
constexpr int workPatience = 120'000;

bool waitsForWork = true;

class EventCounter : public QObject {
public:
    EventCounter() { QCoreApplication::instance()->installEventFilter(this); }
    bool eventFilter(QObject*, QEvent*) override {
        ++count;
        return false;
    }
    int count = 0;
};

bool isWorkUnderWay() { return waitsForWork && Activity::isUnderWay(); }

// One turn of the main loop; false when there was nothing to do, here or elsewhere.
bool takeTurn() {
    const bool wasWorking = isWorkUnderWay();
    const EventCounter events;
    DelayClock::advance(0);
    QCoreApplication::processEvents();
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    if (events.count > 0) return true;
    if (wasWorking) QThread::usleep(500);
    return wasWorking || isWorkUnderWay();
}

void finishWork() {
    const QDeadlineTimer deadline(workPatience);
    while (takeTurn())
        if (deadline.hasExpired()) AppTest::giveUp("The work under way does not end");
}

void advanceClocks(double seconds) {
    DelayClock::advance(seconds);
    AnimationClock::shared().advance(seconds);
}
}

void AppTest::settle() {
    double delayed = 0, moved = 0;
    while (true) {
        finishWork();
        const double delay = DelayClock::secondsToNextCall();
        if (!AnimationClock::shared().isIdle() && moved < longestMovement) {
            AnimationClock::shared().advance(frameTime);
            moved += frameTime;
        } else if (delayed + delay <= moment) {
            DelayClock::advance(delay);
            delayed += std::max(delay, 0.001);
        } else {
            return;
        }
    }
}

void AppTest::pass(double seconds) {
    for (double left = seconds; left > 1e-9;) {
        finishWork();
        const double longest = AnimationClock::shared().isIdle() ? 60 : waitingStep;
        const double step = std::min({left, longest, std::max(DelayClock::secondsToNextCall(), 0.001)});
        advanceClocks(step);
        left -= step;
    }
    finishWork();
}

bool AppTest::waitUntil(const std::function<bool()>& condition) {
    const QDeadlineTimer workDeadline(workPatience);
    QDeadlineTimer idleDeadline(idlePatience);
    double waited = 0;
    while (!condition()) {
        if (workDeadline.hasExpired() || idleDeadline.hasExpired()) return false;
        const bool isHurried = waited < hurriedWait;
        const bool isBusy = takeTurn();
        if (isHurried || Activity::isUnderWay()) idleDeadline.setRemainingTime(idlePatience);
        if (isBusy) continue;
        QThread::msleep(isHurried ? 1 : int(waitingStep * 1000));
        advanceClocks(waitingStep);
        waited += waitingStep;
    }
    return true;
}

void AppTest::withoutWaiting(const Steps& steps) {
    const bool before = std::exchange(waitsForWork, false);
    steps();
    waitsForWork = before;
}
