/*
 * Runs tasks on one shared queue and lets urgent work hold back passes over whole books. A
 * BookPass keeps the books mutex for its whole life, so a second pass waits in its constructor.
 * Between chapters, giveWay blocks while the count of living Precedence objects is above zero.
 */
#include "app/Services/OpenBooks/Kernel/ZQParserOperation.h"

namespace {

struct Turns {
    std::mutex books; // held by the pass that runs
    std::mutex mutex; // guards the next two
    std::condition_variable changed;
    int precedences = 0;
};

Turns& turns() {
    static Turns turns;
    return turns;
}

}

ZQParserOperation::ZQParserOperation(Task task)
    : Operation([task = std::move(task)](Operation& self) { task(static_cast<ZQParserOperation&>(self)); }) {}

OperationQueue& ZQParserOperation::workingQueue() {
    static OperationQueue queue("parser", 5);
    return queue;
}

Ref<ZQParserOperation> ZQParserOperation::operationWithTask(Task task, bool startNow) {
    const auto operation = make<ZQParserOperation>(std::move(task));
    if (startNow) addOperation(operation);
    return operation;
}

void ZQParserOperation::addOperation(const Ref<ZQParserOperation>& operation) {
    workingQueue().add(operation);
}

void ZQParserOperation::cancelAllTasks() { workingQueue().cancelAll(); }

void ZQParserOperation::cancelTasksOf(const void* owner) {
    // The cast holds because addOperation puts only this type into the queue. A null owner matches
    // operations that were given none.
    for (const auto& operation : workingQueue().operations())
        if (static_cast<ZQParserOperation*>(operation.get())->owner == owner) operation->cancel();
}

bool ZQParserOperation::isAllFinished() {
    for (const auto& operation : workingQueue().operations())
        if (!operation->isFinished() &&
            !static_cast<ZQParserOperation*>(operation.get())->isFinishUsingKernel())
            return false;
    return true;
}

ZQParserOperation::Precedence::Precedence() {
    std::lock_guard lock(turns().mutex);
    ++turns().precedences;
}

ZQParserOperation::Precedence::~Precedence() {
    {
        std::lock_guard lock(turns().mutex);
        --turns().precedences;
    }
    // Comes after the lock is let go, so a woken pass can take it at once.
    turns().changed.notify_all();
}

ZQParserOperation::BookPass::BookPass() : turn(turns().books) {}

void ZQParserOperation::BookPass::giveWay() {
    std::unique_lock lock(turns().mutex);
    // The pass keeps its turn while it waits. A Precedence made after this returns takes effect at
    // the next call.
    turns().changed.wait(lock, [] { return turns().precedences == 0; });
}

#include "moc_ZQParserOperation.cpp"
