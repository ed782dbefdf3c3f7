/*
 * Swaps the log's sink for one that gathers lines under a mutex, and puts the former sink back at
 * its end, so nested captures must end in reverse order.
 */
#pragma once

#include "platform/core/Log.h"

#include <QStringList>

#include <mutex>

// Keeps the log's lines for a test instead of printing them.
class LogCapture {
public:
    LogCapture()
        : before(Log::setSink([this](const Log::Line& line) {
              std::lock_guard lock(mutex);
              lines << line.text();
          })) {}
    ~LogCapture() { Log::setSink(before); }

    bool has(const QString& text) const {
        std::lock_guard lock(mutex);
        return lines.join('\n').contains(text);
    }
    qsizetype count() const {
        std::lock_guard lock(mutex);
        return lines.size();
    }

private:
    mutable std::mutex mutex;
    QStringList lines;
    // Declared last because its initialiser installs the sink, which needs the mutex and the lines
    // to exist.
    Log::Sink before;
};
