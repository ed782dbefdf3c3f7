#pragma once

#include <QString>

// The user has turned to the application's window, which may have been in sight before. Announced by the
// notification center, without an object.
inline const QString UIWindowDidBecomeKeyNotification = "UIWindowDidBecomeKeyNotification";
