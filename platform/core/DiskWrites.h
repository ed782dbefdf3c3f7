#pragma once

#include <QString>

#include <functional>

// What must lie on the disk before it counts, one after the other. A disk may be busy for many seconds: the
// main thread waits only a moment, and the window goes on.
namespace DiskWrites {
enum Outcome { Failed, Done, Behind }; // Behind: it is yet to be done
Outcome run(std::function<bool()> write);
void finish(); // however long it takes
// Until a file lies there that Files::writeWithoutWaiting has written. Off the main thread.
bool awaitFile(const QString& path);
}
