#pragma once

#include <QString>

// A new day has begun while the application runs. Without an object. Pages that speak of today load again.
inline const QString NewDayNotification = QStringLiteral("NewDayNotification");

void announceNewDays(); // from now on
