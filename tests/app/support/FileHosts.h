#pragma once

#include <QList>

// The programs that open foreign files for this process, also those that wait for one.
QList<qint64> runningFileHosts();
