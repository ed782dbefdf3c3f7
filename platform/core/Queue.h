#pragma once

#include "platform/core/Context.h"
#include "platform/core/Subscription.h"

#include <QString>

#include <functional>
#include <memory>

using Block = std::function<void()>;

bool onMainThread();

// Runs f on the main thread in a later turn of its loop. Callable from any thread.
void mainQueue(const Context& context, Block f);
// Runs f on the main thread: before returning when the caller is there already, else later.
void mainQueueNow(const Context& context, Block f);
// Runs f on the main thread and waits until it has run.
void mainQueueSync(const Context& context, const Block& f);
// Runs f on the main thread after the delay, unless cancelled before.
Subscription mainQueueAfter(double seconds, const Context& context, Block f);

// Runs work off the main thread, first come first served. A queue of width 1 is serial: its blocks never
// overlap. A queue that goes first finishes what it was given.
class Queue {
public:
    explicit Queue(const QString& name, int width = 1);
    ~Queue();
    Queue(const Queue&) = delete;
    Queue& operator=(const Queue&) = delete;

    static Queue& background(); // shared and concurrent, for work without order

    const QString& name() const;
    bool isCurrent() const; // whether the caller runs on this queue

    void async(Block f);
    void sync(const Block& f); // waits for f; runs it at once when the caller is on this queue
    Subscription after(double seconds, Block f);

private:
    struct Impl;
    std::shared_ptr<Impl> impl;
};
