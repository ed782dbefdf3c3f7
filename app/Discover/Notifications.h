#pragma once

#include <QString>

inline const QString DiscoverAddTagOnHomePageNotification = "DiscoverAddTagOnHomePageNotification";
