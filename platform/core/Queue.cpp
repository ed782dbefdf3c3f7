/*
 * Runs blocks in order of arrival on worker threads, started when needed up to the width. add()
 * and work() share one Impl under its mutex: add() puts a task in and wakes a worker, work() takes
 * it out and runs it unlocked. The workers hold the Impl too, so it lasts until they have ended,
 * even without the Queue.
 */
#include "platform/core/Queue.h"

#include "platform/core/Activity.h"
#include "platform/core/Clock.h"

#include <condition_variable>
#include <deque>
#include <future>
#include <mutex>
#include <thread>

#include <pthread.h>

struct Queue::Impl {
    QString name;
    int width;
    std::mutex mutex;
    std::condition_variable changed;
    struct Task {
        Block block;
        std::unique_ptr<Activity> activity = std::make_unique<Activity>();
    };
    std::deque<Task> waiting;
    std::vector<std::thread> threads;
    int idle = 0;
    bool closing = false;

    void add(Block block, const std::shared_ptr<Impl>& self) {
        std::lock_guard lock(mutex);
        if (closing) return;
        waiting.push_back({std::move(block)});
        // A worker that was notified counts as idle until it wakes, so the numbers are compared:
        // with one idle, a second task in quick succession starts another thread if the width
        // allows.
        if (int(waiting.size()) > idle && int(threads.size()) < width)
            threads.emplace_back([self] { self->work(); });
        changed.notify_one();
    }

    void work();
};

namespace {
thread_local const void* current = nullptr; // the queue whose block runs on this thread
}

void Queue::Impl::work() {
    current = this;
    // Linux refuses a thread name of more than 15 bytes.
    pthread_setname_np(pthread_self(), name.toLatin1().left(15).constData());
    std::unique_lock lock(mutex);
    while (true) {
        ++idle;
        changed.wait(lock, [this] { return closing || !waiting.empty(); });
        --idle;
        // Reached when closing, but not while tasks wait, so those given before are still run.
        if (waiting.empty()) return;
        {
            Task task = std::move(waiting.front());
            waiting.pop_front();
            lock.unlock();
            task.block();
        } // what the task holds ends here, outside of the lock
        lock.lock();
    }
}

Queue::Queue(const QString& name, int width) : impl(std::make_shared<Impl>()) {
    impl->name = name;
    impl->width = width;
}

Queue::~Queue() {
    std::vector<std::thread> threads;
    {
        std::lock_guard lock(impl->mutex);
        impl->closing = true;
        // Taken out under the lock but joined without it, since the workers need it to finish.
        threads.swap(impl->threads);
    }
    impl->changed.notify_all();
    for (std::thread& thread : threads) {
        if (thread.get_id() == std::this_thread::get_id())
            thread.detach(); // one of its own blocks held the queue last
        else
            thread.join();
    }
}

Queue& Queue::background() {
    static Queue queue("background", 16);
    return queue;
}

const QString& Queue::name() const { return impl->name; }

bool Queue::isCurrent() const { return current == impl.get(); }

void Queue::async(Block f) {
    if (f) impl->add(std::move(f), impl);
}

void Queue::sync(const Block& f) {
    // On a serial queue, waiting for its own thread would never end.
    if (isCurrent()) return f();
    const auto done =
        std::make_shared<std::promise<void>>(); // the worker may still touch it when the wait is over
    async([&f, done] {
        f();
        done->set_value();
    });
    done->get_future().wait();
}

Subscription Queue::after(double seconds, Block f) {
    if (!f) return {};
    // A pending delay doesn't keep the Impl alive; when that is gone or closing, the block is
    // dropped.
    return callAfter(seconds, [queue = std::weak_ptr(impl), f = std::move(f)] {
        if (const auto open = queue.lock()) open->add(f, open);
    });
}
