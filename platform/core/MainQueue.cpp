#include "platform/core/Clock.h"
#include "platform/core/Queue.h"

#include <QCoreApplication>
#include <QEvent>

#include <deque>
#include <future>
#include <mutex>
#include <thread>

namespace {
const std::thread::id mainThread = std::this_thread::get_id(); // set before main() starts

struct Work {
    Context context;
    Block block;
};

// Takes one block in each turn of the main loop, so that blocks and other events keep their order.
class MainQueue : public QObject {
public:
    static MainQueue& shared() {
        static auto* queue = new MainQueue;
        return *queue;
    }

    void add(Work work) {
        {
            std::lock_guard lock(mutex);
            waiting.push_back(std::move(work));
        }
        QCoreApplication::postEvent(this, new QEvent(QEvent::User));
    }

protected:
    void customEvent(QEvent*) override {
        // In a loop within an event, that one is not over yet.
        const bool isOutermost = !isRunning && thread()->loopLevel() <= 1;
        if (isOutermost) Actor::endClosed(); // so that their work is dropped
        const bool wasRunning = std::exchange(isRunning, true);
        runNext();
        isRunning = wasRunning;
        if (isOutermost) Actor::endClosed();
    }

private:
    MainQueue() {
        if (auto* application = QCoreApplication::instance()) moveToThread(application->thread());
    }

    void runNext() {
        const Work work = take();
        if (!work.context.gone()) work.block();
    }

    Work take() {
        std::lock_guard lock(mutex);
        Work work = std::move(waiting.front());
        waiting.pop_front();
        return work;
    }

    std::mutex mutex;
    std::deque<Work> waiting;
    bool isRunning = false;
};
}

bool onMainThread() { return std::this_thread::get_id() == mainThread; }

void mainQueue(const Context& context, Block f) {
    if (f) MainQueue::shared().add({context, std::move(f)});
}

void mainQueueNow(const Context& context, Block f) {
    if (!onMainThread()) return mainQueue(context, std::move(f));
    if (f && !context.gone()) f();
}

void mainQueueSync(const Context& context, const Block& f) {
    if (onMainThread()) return mainQueueNow(context, f);
    // The promise is also kept when the block is dropped unrun: its end releases the waiting thread.
    auto done = std::make_shared<std::promise<void>>();
    const auto finished = done->get_future();
    mainQueue(context,
              [f, ending = std::shared_ptr<void>(nullptr, [done](void*) { done->set_value(); })] { f(); });
    finished.wait();
}

Subscription mainQueueAfter(double seconds, const Context& context, Block f) {
    if (!f) return {};
    auto cancelled = std::make_shared<std::atomic<bool>>(false);
    auto wait = callAfter(seconds, [context, cancelled, f = std::move(f)] {
        mainQueue(context, [cancelled, f] {
            if (!*cancelled) f();
        });
    });
    return Subscription([cancelled, wait]() mutable {
        *cancelled = true;
        wait.cancel();
    });
}
