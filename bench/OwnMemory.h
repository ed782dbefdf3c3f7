#pragma once

#include <QFile>

#include <unistd.h>

// What this process holds in memory, without the files that the system has mapped: of the same libraries that
// is now 55 and now 70 MB.
inline double ownMegabytes() {
    QFile status("/proc/self/statm");
    if (!status.open(QFile::ReadOnly)) return 0;
    const QByteArrayList pages = status.readAll().split(' ');
    return (pages.value(1).toDouble() - pages.value(2).toDouble()) * getpagesize() / (1 << 20);
}
