#pragma once

#include "engine/base/Cancelling.h"
#include "engine/base/Log.h"
#include "engine/base/WorkLimit.h"

#include <new>

namespace engine {

// False when the job was cancelled or, with a line in the log, ran out of memory or over its WorkLimit. None
// of them leaves the engine as an exception.
template <class Job>
bool attempt(std::string_view where, Job job) {
    try {
        job();
        return true;
    } catch (const WorkLimit::Exceeded& reason) {
        logProblem(where, reason.what());
    } catch (const Cancelling::Cancelled&) {
        // whoever did so knows
    } catch (const std::bad_alloc&) {
        logProblem(where, "asks for too much memory");
    }
    return false;
}

}
