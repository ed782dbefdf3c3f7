/*
 * Reads the process's resident memory, in megabytes, from Linux's /proc/self/statm.
 */
#pragma once

#include <QFile>

inline double residentMegabytes() {
    QFile status("/proc/self/statm");
    status.open(QFile::ReadOnly);
    return status.readAll().split(' ').value(1).toDouble() * 4096 / (1 << 20);
}
