#pragma once

#include <QString>

#include <functional>

// The desktop's own notifications, which are seen while the phone's window isn't. Main thread only.
namespace DesktopNotifications {
// The action runs when the user taps it; notShown where the desktop shows none.
void show(const QString& title, const QString& body, const QString& actionTitle,
          const std::function<void()>& action, const std::function<void()>& notShown);
}
