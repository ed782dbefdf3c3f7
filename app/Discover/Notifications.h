/*
 * Holds two notification names, so that senders and observers share one spelling.
 */
#pragma once

#include <QString>

inline const QString DiscoverAddTagOnHomePageNotification = "DiscoverAddTagOnHomePageNotification";
inline const QString DiscoverClearTagOnHomePageNotification = "DiscoverClearTagOnHomePageNotification";
