#pragma once

#include <QString>

// With "bars", a list of maps: those that the home tab is to add.
inline const QString AddTagOnHomePageNotification = "AddTagOnHomePageNotification";
inline const QString NavigationHiddenChanged = "NavigationHiddenChanged"; // the launch advert has gone

inline const QString kGotoUnFollowedBookViewNotification = "kGotoUnFollowedBookViewNotification";
