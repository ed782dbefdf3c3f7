#include "app/ZQFramework/Category/UILock.h"

#include <chrono>
#include <mutex>
#include <optional>

// The clock that it goes by runs on when somebody sets the time.
bool UILock::pass() {
    using Clock = std::chrono::steady_clock;
    static std::mutex mutex;
    static std::optional<Clock::time_point> lastPass;
    std::lock_guard lock(mutex);
    const auto now = Clock::now();
    if (lastPass && now - *lastPass <= std::chrono::seconds(1)) return false;
    lastPass = now;
    return true;
}
