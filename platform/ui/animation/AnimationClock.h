#pragma once

#include "platform/core/Context.h"
#include "platform/core/Subscription.h"

#include <functional>
#include <memory>

// The time of everything that moves on the screen.
class AnimationClock {
public:
    static AnimationClock& shared();

    double now() const; // in seconds

    // Calls back before every frame, until cancelled or the owner has gone.
    Subscription everyFrame(const Context& owner, std::function<void(double now)> step);
    // Calls back once, when the time has come.
    Subscription after(double seconds, const Context& owner, std::function<void()> action);

    bool isIdle() const; // nothing moves and nothing waits

    // For tests: time stands still and passes only by advance(), in frames of a sixtieth of a second.
    void setManual(bool manual);
    bool isManual() const;
    void advance(double seconds);

    // For tests: movements of any length end with the next frame.
    void setFinishesAtOnce(bool finishes);
    bool finishesAtOnce() const;

    void wake(); // something has begun to move

private:
    AnimationClock();
    ~AnimationClock();

    struct Impl;
    std::unique_ptr<Impl> impl;
};
