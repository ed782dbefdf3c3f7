#pragma once

#include "platform/core/AsyncTask.h"

class UIViewController;

// How a page shows that it waits for a task, however that ends. Each answers the task, to go on with:
//     disableWhile(sendButton, showLoadingWhile(this, business->publish(text))).then(this, …);
// Waits may overlap; the last one to end takes the sign away.
//
// Whoever has waited is told why it failed, unless somebody takes the error: see AsyncTask.

namespace Waiting {
void showLoading(UIViewController& page, bool coversScreen, const AsyncTask<>& task);
void disable(Object& control, const AsyncTask<>& task);
}

// The loading HUD over the page's view.
template <typename T>
AsyncTask<T> showLoadingWhile(UIViewController* page, const AsyncTask<T>& task) {
    Waiting::showLoading(*page, false, task.withoutValue());
    return task;
}

// The loading HUD over the whole screen, with its bars. It goes with the page.
template <typename T>
AsyncTask<T> coverScreenWhile(UIViewController* page, const AsyncTask<T>& task) {
    Waiting::showLoading(*page, true, task.withoutValue());
    return task;
}

// For a control or a bar button item.
template <typename T>
AsyncTask<T> disableWhile(const Ref<Object>& control, const AsyncTask<T>& task) {
    Waiting::disable(*control, task.withoutValue());
    return task;
}
