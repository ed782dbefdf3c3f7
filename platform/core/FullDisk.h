#pragma once

#include <QString>

// Something could not be written for want of room. Posted on the main thread.
inline const QString DiskIsFullNotification = "DiskIsFullNotification";

void tellOfFullDisk(); // from any thread
