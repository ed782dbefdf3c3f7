#pragma once

#include "platform/core/OperationQueue.h"

// Work in the background on an open book: counting its pages.
class ZQParserOperation : public Operation {
    Q_OBJECT
public:
    using Task = std::function<void(ZQParserOperation&)>;

    explicit ZQParserOperation(Task task);

    static Ref<ZQParserOperation> operationWithTask(Task task, bool startNow);
    static void addOperation(const Ref<ZQParserOperation>& operation);
    static void cancelAllTasks();
    static void cancelTasksOf(const void* owner);
    // Whether no operation uses a kernel any more. Some may still wait to hand their result over.
    static bool isAllFinished();

    const void* owner = nullptr; // set before it is added

    // Set when the work has asked its kernel for the last time.
    bool isFinishUsingKernel() const { return hasFinishedUsingKernel; }
    void setIsFinishUsingKernel(bool finished) { hasFinishedUsingKernel = finished; }

    // What the reader waits for goes first: while it lives, passes over whole books stand still.
    class Precedence {
    public:
        Precedence();
        ~Precedence();
        Precedence(const Precedence&) = delete;
        Precedence& operator=(const Precedence&) = delete;
    };
    // Passes over whole books run one at a time; each calls giveWay between two chapters.
    class BookPass {
    public:
        BookPass();
        void giveWay();

    private:
        std::lock_guard<std::mutex> turn;
    };

private:
    static OperationQueue& workingQueue();

    std::atomic<bool> hasFinishedUsingKernel{false};
};
