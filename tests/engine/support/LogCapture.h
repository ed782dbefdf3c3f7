#pragma once

#include "engine/base/Log.h"

#include <mutex>
#include <string>

namespace engine::test {

/// Keeps the engine's messages while it lives, in place of printing them.
class LogCapture {
public:
    LogCapture() {
        text().clear();
        setLogSink([](std::string_view line) {
            static std::mutex mutex;
            const std::lock_guard lock(mutex);
            text().append(line) += '\n';
        });
    }
    ~LogCapture() { setLogSink(nullptr); }

    static std::string& text() {
        static std::string lines;
        return lines;
    }
};

}
