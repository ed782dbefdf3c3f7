/*
 * Runs writes one after the other on a single queue and turns each result into an outcome. Off the
 * main thread a caller waits to the end. The main thread gives up after a while and gets Behind,
 * but its write stays queued.
 */
#include "platform/core/DiskWrites.h"

#include "platform/core/Queue.h"

#include <QFile>

#include <atomic>
#include <future>

#include <unistd.h>

namespace {
constexpr std::chrono::milliseconds patience(500);
std::atomic<bool> isDiskBehind = false; // then the main thread doesn't wait again

Queue& disk() {
    static Queue queue("disk");
    return queue;
}
}

DiskWrites::Outcome DiskWrites::run(std::function<bool()> write) {
    // Shared with the job, which may set the value long after the caller has left with Behind.
    const auto written = std::make_shared<std::promise<bool>>();
    std::future<bool> answer = written->get_future();
    disk().async([written, write = std::move(write)] { written->set_value(write()); });
    if (onMainThread()) {
        if (isDiskBehind) return Behind;
        if (answer.wait_for(patience) != std::future_status::ready) {
            isDiskBehind = true;
            // Queued after the late write, so the flag falls once that one is through.
            disk().async([] { isDiskBehind = false; });
            return Behind;
        }
    }
    return answer.get() ? Done : Failed;
}

void DiskWrites::finish() {
    // An empty job at the end of the queue: when it has run, so has what was queued before.
    disk().sync([] {});
}

bool DiskWrites::awaitFile(const QString& path) {
    QFile file(path);
    return file.open(QIODevice::ReadOnly) && fsync(file.handle()) == 0;
}
