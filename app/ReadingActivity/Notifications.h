#pragma once

#include <QString>

// The user has joined or left an activity.
inline const QString JoinedActivitiesChangedNotification = "JoinedActivitiesChangedNotification";
