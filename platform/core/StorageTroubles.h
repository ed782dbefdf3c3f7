#pragma once

#include <QString>

#include <functional>

// What the user must know of his data. Posted on the main thread.
inline const QString DiskIsFullNotification = "DiskIsFullNotification"; // something could not be written
inline const QString DataIsDamagedNotification = "DataIsDamagedNotification"; // a file of his was set aside
inline const QString DataIsOutOfReachNotification =
    "DataIsOutOfReachNotification"; // may not be read or written

void tellOfTrouble(const QString& notification); // from any thread

// For what nobody would write anew by himself: after a failure each thing is written again and again, and
// once more at the end, until there is room. On the main thread.
void writeWhenThereIsRoom(const void* thing, const std::function<bool()>& write);
void writeWhatWaitsForRoom();
