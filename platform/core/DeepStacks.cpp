/*
 * Raises the soft stack limit, as far as the hard one lets it, and separately the default size for
 * threads begun later. The old limit is kept in usual for useUsualStacks().
 */
#include "platform/core/DeepStacks.h"

#include <algorithm>

#include <pthread.h>
#include <sys/resource.h>

namespace {
constexpr rlim_t room = 64 << 20; // addresses; memory is taken as deep as a thread goes
rlimit usual{};
}

void useDeepStacks() {
    getrlimit(RLIMIT_STACK, &usual);
    if (usual.rlim_cur < room) {
        const rlimit deep{std::min(room, usual.rlim_max), usual.rlim_max};
        setrlimit(RLIMIT_STACK, &deep);
    }
    pthread_attr_t attributes;
    pthread_attr_init(&attributes);
    pthread_attr_setstacksize(&attributes, room);
    pthread_setattr_default_np(&attributes);
    pthread_attr_destroy(&attributes);
}

void useUsualStacks() {
    // Zero means that useDeepStacks() hasn't run and there is nothing to restore.
    if (usual.rlim_cur > 0) setrlimit(RLIMIT_STACK, &usual);
}
