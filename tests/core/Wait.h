#pragma once

#include <QCoreApplication>
#include <QElapsedTimer>

// Runs the main loop until the condition holds; false when it still doesn't after half a minute.
template <typename Condition>
bool waitUntil(Condition condition, int milliseconds = 30000) {
    QElapsedTimer time;
    time.start();
    while (!condition()) {
        if (time.elapsed() > milliseconds) return false;
        QCoreApplication::processEvents(QEventLoop::AllEvents | QEventLoop::WaitForMoreEvents, 5);
    }
    return true;
}
