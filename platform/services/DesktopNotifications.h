#pragma once

#include <QString>

#include <functional>

// The desktop's own notifications, which are seen while the phone's window isn't. Main thread only.
namespace DesktopNotifications {
// The action runs when the user taps it. False where the desktop shows none.
bool show(const QString& title, const QString& body, const QString& actionTitle,
          const std::function<void()>& action);
}
