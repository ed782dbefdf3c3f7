#pragma once

#include "platform/core/Log.h"

// Messages that the system shows for the application, with its usual sound. On this machine they go into the
// log.
namespace LocalNotifications {
inline void presentNow(const QString& body, const QString& actionTitle) {
    LogInfo("local notification: %1 [%2]", body, actionTitle);
}
}
