#pragma once

#include "app/ZQFramework/ComesLater.h"

// Gives the prize for whom a friend has invited.
namespace ZQPullNewActivityObserver {
// Calls back when the start may go on.
inline void checkPullNewActivity(const std::function<void()>& finished) {
    comesLater("The prize for invited friends");
    finished();
}
}
