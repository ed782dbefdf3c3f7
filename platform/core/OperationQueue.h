#pragma once

#include "platform/core/Object.h"
#include "platform/core/Queue.h"

#include <condition_variable>
#include <list>

// One piece of work that can be listed, reordered and cancelled while it waits. Subclasses override main().
class Operation : public Object {
    Q_OBJECT
public:
    enum Priority { VeryLow = -8, Low = -4, Normal = 0, High = 4, VeryHigh = 8 };
    using Work = std::function<void(Operation&)>; // long work asks isCancelled() now and then

    Operation() = default;
    explicit Operation(Work work) : work(std::move(work)) {}

    virtual void cancel() { cancelled = true; } // a waiting operation then ends without its work
    bool isCancelled() const { return cancelled; }
    bool isExecuting() const { return state == Executing; }
    bool isFinished() const { return state == Finished; }

    int priority() const { return priority_; }
    void setPriority(int priority) { priority_ = priority; } // counts until the operation starts

    void start(); // called by the queue

protected:
    virtual void main();

private:
    enum State { Waiting, Executing, Finished };

    Work work;
    std::atomic<State> state{Waiting};
    std::atomic<bool> cancelled{false};
    std::atomic<int> priority_{Normal};
};

// Runs operations off the main thread, at most `width` at once: the highest priority first, of equals the
// oldest. A queue that is destroyed first finishes what it has, unless it is suspended.
class OperationQueue {
public:
    explicit OperationQueue(const QString& name, int width = 1);

    void add(const Ref<Operation>& operation);
    Ref<Operation> add(Operation::Work work);

    QList<Ref<Operation>>
    operations() const; // those that run and those that wait, in the order they were added
    void cancelAll();

    void setSuspended(bool suspended); // running operations go on, the others wait
    void waitUntilFinished();

private:
    void runNext();

    struct Entry {
        Ref<Operation> operation;
        bool running = false;
    };
    mutable std::mutex mutex;
    std::condition_variable finished;
    std::list<Entry> entries;
    bool suspended = false;
    Queue threads; // goes first, and with it the last use of all above
};
