/*
 * Holds operations in a list and gives the threads one runNext() for each, without tying the two
 * together. Each call picks the best waiting entry only when a thread reaches it, which is why a
 * priority may change until then. An entry stays listed while it runs, so an empty list means that
 * all work is done.
 */
#include "platform/core/OperationQueue.h"

void Operation::start() {
    state = Executing;
    if (!cancelled) main();
    state = Finished;
}

void Operation::main() {
    if (work) work(*this);
}

OperationQueue::OperationQueue(const QString& name, int width) : threads(name, width) {}

void OperationQueue::add(const Ref<Operation>& operation) {
    std::lock_guard lock(mutex);
    entries.push_back({operation});
    if (!suspended) threads.async([this] { runNext(); });
}

Ref<Operation> OperationQueue::add(Operation::Work work) {
    const auto operation = make<Operation>(std::move(work));
    add(operation);
    return operation;
}

QList<Ref<Operation>> OperationQueue::operations() const {
    QList<Ref<Operation>> all;
    std::lock_guard lock(mutex);
    for (const Entry& entry : entries)
        all << entry.operation;
    return all;
}

void OperationQueue::cancelAll() {
    // Goes through a copy, so cancel(), which subclasses may override, runs without the lock.
    for (const auto& operation : operations())
        operation->cancel();
}

void OperationQueue::setSuspended(bool suspend) {
    std::lock_guard lock(mutex);
    if (std::exchange(suspended, suspend) == suspend || suspend) return;
    // Calls that came up during the suspension returned without work, so each waiting entry needs
    // a new one. Surplus calls find nothing to start and return.
    for (const Entry& entry : entries)
        if (!entry.running) threads.async([this] { runNext(); });
}

void OperationQueue::waitUntilFinished() {
    std::unique_lock lock(mutex);
    finished.wait(lock, [this] { return entries.empty(); });
}

void OperationQueue::runNext() {
    std::unique_lock lock(mutex);
    auto next = entries.end();
    for (auto entry = entries.begin(); entry != entries.end(); ++entry) {
        // Strictly greater keeps the older of equals: of priorities 0, 4, 4 the second entry is
        // chosen.
        const bool better =
            next == entries.end() || entry->operation->priority() > next->operation->priority();
        if (!entry->running && better) next = entry;
    }
    if (suspended || next == entries.end()) return;
    // Marked under the lock so that no other thread picks it too. List iterators survive other
    // additions and removals, so next can still be erased after the unlocked run.
    next->running = true;
    const Ref<Operation> operation = next->operation;
    lock.unlock();
    operation->start();
    lock.lock();
    entries.erase(next);
    finished.notify_all();
}

#include "moc_OperationQueue.cpp"
