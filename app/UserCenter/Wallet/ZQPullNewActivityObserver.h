#pragma once

#include <functional>

// Gives the prize to somebody whose pasteboard holds a friend's invitation.
namespace ZQPullNewActivityObserver {
// Calls back, once, when the start may go on.
void checkPullNewActivity(const std::function<void()>& finished);
}
