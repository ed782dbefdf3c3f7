#pragma once

#include "standin/Topic.h"

// Ends what has run out, though nobody looks at it. Runs before each request; has `world`.
#define STANDIN_DEADLINE(name)                                                                               \
    static void name##Deadline(World&);                                                                      \
    STANDIN_ADD(name##Deadline, addDeadline(name##Deadline))                                                 \
    static void name##Deadline(World& world)

namespace standin::Topics {
using Deadline = void (*)(World&);
bool addDeadline(Deadline deadline);
}
