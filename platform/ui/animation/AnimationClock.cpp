/*
 * Turns elapsed time into frames, with one timer that runs while there is work for it. wake()
 * starts the timer; tick() then keeps due appointments, calls the steps and moves the layers on,
 * in this order, and stops the timer when nothing is left. In manual mode the timer rests and
 * advance() calls tick() itself.
 */
#include "platform/ui/animation/AnimationClock.h"

#include "platform/ui/animation/LayerAnimator.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QList>
#include <QTimer>

#include <algorithm>
#include <utility>

namespace {
constexpr double frameDuration = 1.0 / 60;
constexpr double standstill = 0.1; // a frame that comes so late

struct Call {
    Context owner;
    std::function<void(double now)> action;
    double time = 0; // of an appointment
    bool isCancelled = false;

    bool isOver() const { return isCancelled || owner.gone(); }
};

// What ends, perhaps while the others are called, leaves the list with the frame.
class Calls {
public:
    // The Subscription shares the entry with the list. Cancelling just sets a flag, so it may
    // happen in the middle of a frame or after the entry has left the list.
    Subscription add(const Call& call) {
        const auto entry = std::make_shared<Call>(call);
        calls << entry;
        return Subscription([entry] { entry->isCancelled = true; });
    }
    template <typename F>
    void forEach(const F& f) {
        // The loop goes over a copy because a call may add others, which then wait for the next
        // frame. isOver() is asked right before each call, so one that an earlier call has
        // cancelled is skipped.
        for (const auto& call : QList(calls))
            if (!call->isOver()) f(*call);
        calls.removeIf([](const auto& call) { return call->isOver(); });
    }
    bool isEmpty() const {
        return std::ranges::all_of(calls, [](const auto& call) { return call->isOver(); });
    }

private:
    QList<std::shared_ptr<Call>> calls;
};
}

struct AnimationClock::Impl {
    QElapsedTimer realTime;
    QTimer frames;
    Calls steps, appointments;
    double manualTime = 0;
    double offset = 0; // so that time never runs backwards when the clock changes hands
    bool isManual = false;
    bool finishesAtOnce = false;
    double lastTick = 0;
    bool hearsFingersFirst = false;

    double now() const { return isManual ? manualTime : offset + realTime.nsecsElapsed() * 1e-9; }

    void keepAppointments(double time) {
        appointments.forEach([time](Call& due) {
            if (due.time > time) return;
            // Marked before the action runs, so that a tick nested in the action cannot call it
            // again.
            due.isCancelled = true; // it is kept once
            due.action(time);
        });
    }

    void tick() {
        const double time = now();
        // On a busy machine a finger may have been lifted meanwhile: a short tap is no long press.
        const bool stoodStill = !isManual && time - std::exchange(lastTick, time) > standstill;
        // A late frame puts appointments off by one tick, but never two in a row: if the next
        // frame is late too, the flag flips back and they are kept.
        hearsFingersFirst = stoodStill && !hearsFingersFirst;
        if (!hearsFingersFirst) keepAppointments(time);
        steps.forEach([time](Call& step) { step.action(time); });
        LayerAnimator::shared().step(time);
        // Endless animations need frames too, so this asks isStill(), not isIdle().
        if (steps.isEmpty() && appointments.isEmpty() && LayerAnimator::shared().isStill()) frames.stop();
    }
};

AnimationClock::AnimationClock() : impl(std::make_unique<Impl>()) {
    impl->realTime.start();
    impl->frames.setTimerType(Qt::PreciseTimer);
    // Whole milliseconds: 16.67 becomes 16.
    impl->frames.setInterval(int(frameDuration * 1000));
    QObject::connect(&impl->frames, &QTimer::timeout, &impl->frames, [this] { impl->tick(); });
}

AnimationClock::~AnimationClock() = default;

AnimationClock& AnimationClock::shared() {
    static auto* clock = new AnimationClock; // views may still ask for it while the program ends
    return *clock;
}

double AnimationClock::now() const { return impl->now(); }

void AnimationClock::wake() {
    if (impl->isManual || impl->frames.isActive()) return;
    // Without this the pause since the last tick would count as a standstill.
    impl->lastTick = now();
    impl->frames.start();
}

Subscription AnimationClock::everyFrame(const Context& owner, std::function<void(double now)> step) {
    wake();
    return impl->steps.add({owner, std::move(step)});
}

Subscription AnimationClock::after(double seconds, const Context& owner, std::function<void()> action) {
    wake();
    // Kept by the first tick at or after this time, so even 0 seconds waits for a tick.
    return impl->appointments.add(
        {owner, [action = std::move(action)](double) { action(); }, now() + seconds});
}

bool AnimationClock::isIdle() const {
    return impl->steps.isEmpty() && impl->appointments.isEmpty() && LayerAnimator::shared().isIdle();
}

void AnimationClock::setManual(bool manual) {
    if (impl->isManual == manual) return;
    // Read before the flag changes, as now() depends on it. Back from manual at 7 s, with 5.1 s of
    // real time elapsed, the offset becomes 1.9 and now() still says 7.
    const double time = now();
    impl->isManual = manual;
    impl->manualTime = time;
    impl->offset = time - impl->realTime.nsecsElapsed() * 1e-9;
    if (manual)
        impl->frames.stop();
    else
        wake();
}

bool AnimationClock::isManual() const { return impl->isManual; }

// Needs setManual(true) first, since now() ignores manualTime otherwise. The last frame is cut to
// fit: 0.04 s passes as 0.0167, 0.0167 and 0.0067. The tolerance keeps rounding errors from adding
// a tiny extra frame.
void AnimationClock::advance(double seconds) {
    const double end = impl->manualTime + seconds;
    while (impl->manualTime < end - 1e-9) {
        impl->manualTime = std::min(end, impl->manualTime + frameDuration);
        impl->tick();
        QCoreApplication::sendPostedEvents(); // what the frame has put off to the next turn
    }
}

void AnimationClock::setFinishesAtOnce(bool finishes) { impl->finishesAtOnce = finishes; }
bool AnimationClock::finishesAtOnce() const { return impl->finishesAtOnce; }
