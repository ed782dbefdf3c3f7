#pragma once

#include <QString>

inline const QString ZQNotificationClearSelection = "ZQNotificationClearSelection";
// A new minute has begun.
inline const QString ZQClockTimeChangedNotification = "ZQClockTimeChangedNotification";
// With the font, and its name under "fontName".
inline const QString kFontDidFinishDownloading = "kFontDidFinishDownloading";
