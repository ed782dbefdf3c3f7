#include "platform/ui/animation/AnimationClock.h"

#include "platform/ui/animation/LayerAnimator.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QList>
#include <QTimer>

#include <utility>

namespace {
constexpr double frameDuration = 1.0 / 60;
constexpr double standstill = 0.1; // a frame that comes so late

struct Step {
    Context owner;
    std::function<void(double)> call;
};
struct Appointment {
    double time;
    Context owner;
    std::function<void()> call;
};
}

struct AnimationClock::Impl {
    QElapsedTimer realTime;
    QTimer frames;
    QList<std::shared_ptr<Step>> steps;
    QList<std::shared_ptr<Appointment>> appointments;
    double manualTime = 0;
    double offset = 0; // so that time never runs backwards when the clock changes hands
    bool isManual = false;
    bool finishesAtOnce = false;
    double lastTick = 0;
    bool hearsFingersFirst = false;

    double now() const { return isManual ? manualTime : offset + realTime.nsecsElapsed() * 1e-9; }

    template <typename T>
    static void dropOrphans(QList<std::shared_ptr<T>>& list) {
        list.removeIf([](const auto& entry) { return entry->owner.gone(); });
    }

    void keepAppointments(double time) {
        for (const auto& due : QList(appointments)) {
            if (due->time <= time && appointments.removeOne(due) && !due->owner.gone()) due->call();
        }
    }

    void tick() {
        const double time = now();
        // On a busy machine a finger may have been lifted meanwhile: a short tap is no long press.
        const bool stoodStill = !isManual && time - std::exchange(lastTick, time) > standstill;
        hearsFingersFirst = stoodStill && !hearsFingersFirst;
        if (!hearsFingersFirst) keepAppointments(time);
        for (const auto& step : QList(steps)) {
            if (steps.contains(step) && !step->owner.gone()) step->call(time);
        }
        dropOrphans(steps);
        dropOrphans(appointments);
        LayerAnimator::shared().step(time);
        if (steps.isEmpty() && appointments.isEmpty() && LayerAnimator::shared().isStill()) frames.stop();
    }
};

AnimationClock::AnimationClock() : impl(std::make_unique<Impl>()) {
    impl->realTime.start();
    impl->frames.setTimerType(Qt::PreciseTimer);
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
    impl->lastTick = now();
    impl->frames.start();
}

Subscription AnimationClock::everyFrame(const Context& owner, std::function<void(double now)> step) {
    auto entry = std::make_shared<Step>(Step{owner, std::move(step)});
    impl->steps.append(entry);
    wake();
    return Subscription([this, entry] { impl->steps.removeOne(entry); });
}

Subscription AnimationClock::after(double seconds, const Context& owner, std::function<void()> action) {
    auto entry = std::make_shared<Appointment>(Appointment{now() + seconds, owner, std::move(action)});
    impl->appointments.append(entry);
    wake();
    return Subscription([this, entry] { impl->appointments.removeOne(entry); });
}

bool AnimationClock::isIdle() const {
    return impl->steps.isEmpty() && impl->appointments.isEmpty() && LayerAnimator::shared().isIdle();
}

void AnimationClock::setManual(bool manual) {
    if (impl->isManual == manual) return;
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
