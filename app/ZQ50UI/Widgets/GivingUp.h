#pragma once

#include "app/ZQ50UI/Widgets/Waiting.h"

namespace GivingUp {
void watch(const Block& giveUp); // of the loading HUD that covers the screen now
void tell(const Object& hud);
}

// For an answer that somebody waits for to go on, and for which nothing has been done yet: who leaves the
// HUD, by Escape or by a tap where the way back lies, gives it up. The task that this answers is cancelled
// then.
template <typename T>
AsyncTask<T> coverScreenUntilLeft(UIViewController* page, const AsyncTask<T>& task) {
    AsyncTask<T> awaited;
    coverScreenWhile(page, task);
    if (!task.isCompleted()) GivingUp::watch([awaited]() mutable { awaited.cancel(); });
    awaited.follow(task);
    return awaited;
}
