#pragma once

#include <QString>

// The object is a page that is on top of its stack again, since all above it have gone.
inline const QString NavigationCameBackNotification = "NavigationCameBackNotification";
// The object is a page that has come on top of its stack.
inline const QString NavigationWentOnNotification = "NavigationWentOnNotification";
