/*
 * Joins place and problem into one line and hands it to a replaceable sink.
 */
#include "engine/base/Log.h"

#include <atomic>
#include <cstdio>
#include <string>

namespace engine {

namespace {

void writeToStandardError(std::string_view line) {
    std::fprintf(stderr, "%.*s\n", static_cast<int>(line.size()), line.data());
}

// Atomic, since any thread may log while another changes the sink.
std::atomic<LogSink> sink = writeToStandardError;

}

void setLogSink(LogSink newSink) { sink = newSink ? newSink : writeToStandardError; }

void logProblem(std::string_view where, std::string_view what) {
    std::string line = "engine: ";
    line.append(where).append(": ").append(what);
    // The text lives only during this call.
    sink.load()(line);
}

}
