#include "app/ZQFramework/Network/ServersTime.h"

#include "platform/core/Now.h"
#include "platform/core/UserDefaults.h"

#include <cmath>

namespace {
const QString lastTold = "SystemTime";   // in milliseconds
const QString clockAhead = "ClockAhead"; // milliseconds by which the phone's clock is ahead of the servers'
}

double serversTime() { return secondsSince1970() - UserDefaults::standard().real(clockAhead) / 1000; }

double lastServersTime() { return UserDefaults::standard().real(lastTold) / 1000; }

void noteServersTime(quint64 milliseconds) {
    constexpr double minute = 60'000; // a smaller change may be the answer's way here
    const double ahead = double(millisecondsSince1970()) - double(milliseconds);
    UserDefaults& settings = UserDefaults::standard();
    const double sinceLast = double(milliseconds) - settings.real(lastTold);
    if (sinceLast > 0 || sinceLast < -minute) settings.set(lastTold, milliseconds); // else it was overtaken
    if (std::abs(ahead - settings.real(clockAhead)) >= minute) settings.set(clockAhead, ahead);
}
