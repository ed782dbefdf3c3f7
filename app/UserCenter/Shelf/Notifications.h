#pragma once

#include <QString>

inline const QString BookShelfDidAppearNotification = "BookShelfDidAppearNotification";
// With the record of a store book that is removed.
inline const QString kDeleteEbookToshelfNotification = "kDeleteEbookToshelfNotification";
