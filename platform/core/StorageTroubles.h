#pragma once

#include <QString>

// What the user must know of his data. Posted on the main thread.
inline const QString DiskIsFullNotification = "DiskIsFullNotification"; // something could not be written
inline const QString DataIsDamagedNotification = "DataIsDamagedNotification"; // a file of his was set aside
inline const QString DataIsOutOfReachNotification =
    "DataIsOutOfReachNotification"; // may not be read or written

void tellOfTrouble(const QString& notification); // from any thread
