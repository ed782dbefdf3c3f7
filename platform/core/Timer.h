#pragma once

#include "platform/core/Context.h"
#include "platform/core/Subscription.h"

#include <functional>

// Calls back on the main thread, where it is used. Runs, also when nobody keeps it, until it is invalidated
// or its target goes; it does not keep the target alive.
class Timer : public Actor {
    Q_OBJECT
public:
    using Callback = std::function<void(Timer&)>;

    static Ref<Timer> every(double seconds, const Context& target, Callback callback);
    static Ref<Timer> once(double seconds, const Context& target, Callback callback);

    bool isValid() const { return bool(self); }
    double interval() const { return seconds; }
    void fire(); // now, beside its rhythm; a timer that fires once has then fired
    void pause();
    void resume(); // the next call comes after a whole interval
    void invalidate();

private:
    Timer(double seconds, bool repeats, const Context& target, Callback callback);

    double seconds;
    bool repeats;
    Context target;
    Callback callback;
    Subscription nextCall;
    Ref<Timer> self;
};
