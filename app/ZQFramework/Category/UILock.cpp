#include "app/ZQFramework/Category/UILock.h"

#include "platform/core/Clock.h"

#include <mutex>
#include <optional>

// The clock that it goes by runs on when somebody sets the time.
bool UILock::pass() {
    static std::mutex mutex;
    static std::optional<double> lastPass;
    std::lock_guard lock(mutex);
    const double now = DelayClock::seconds();
    if (lastPass && now - *lastPass <= 1) return false;
    lastPass = now;
    return true;
}
