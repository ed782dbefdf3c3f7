#pragma once

#include <QString>

// What is announced about the user and the application as a whole. Each feature and each service declares its
// own announcements in the "Notifications.h" of its folder.

inline const QString UserDidLoginNotification = "UserDidLoginNotification";
inline const QString UserDidLogoutNotification = "UserDidLogoutNotification";
inline const QString UserNeedLogoutNotification = "UserNeedLogoutNotification"; // the token was refused
inline const QString TouristLoginFinish = "TouristLoginFinish";
inline const QString HomeShowGuideNotification = "HomeShowGuideNotification";
inline const QString ContentIsOutdatedNotification =
    "ContentIsOutdatedNotification"; // a deed was refused, or another user has come
