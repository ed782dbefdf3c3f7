#pragma once

#include <string_view>

namespace engine {

using LogSink = void (*)(std::string_view line);

/// Where the engine's messages go; by default to the standard error output.
void setLogSink(LogSink sink);

/// Tells of a damaged book or file that the engine worked around. Callable from any thread.
void logProblem(std::string_view where, std::string_view what);

}
