#pragma once

#include "platform/core/OperationQueue.h"

// The drawing of one page. All of them share one queue, which runs one at a time, the newest first, and keeps
// only fresh work.
class ZQRenderOperation : public Operation {
    Q_OBJECT
public:
    using RenderBlock = std::function<void(ZQRenderOperation&)>;

    static OperationQueue& workingQueue();
    static Ref<ZQRenderOperation> renderWithIdentifier(const QString& identifier, RenderBlock block = {});

    // Cancels the renders with the same identifier, and those that have fallen more than five places behind.
    // The render is in the queue when the call returns, so whoever cancels all after that reaches it too.
    static void addRender(const Ref<ZQRenderOperation>& render);
    static void addRender(const Ref<ZQRenderOperation>& render, OperationQueue& queue);
    static void addRenderWithIdentifier(const QString& identifier, RenderBlock block);

    static void cancelOperationWithIdentifier(const QString& identifier);
    static void cancelAllOperations();
    static void pauseQueue(); // until it is resumed, or a render is added
    static void resumeQueue();
    // Whether no render uses the kernel any more, or ever will.
    static bool isAllFinished();

    QString identifier;
    RenderBlock operationBlock;
    bool canBeCanceled = true; // for its age
    int pageNumber = 0;        // for the caller's use

    // The block says so after its last question to the kernel, and never waits for the main
    // thread: a reader that closes waits there for all renders.
    void setIsFinishUsingKernel(bool isFinished) { finishedUsingKernel = isFinished; }
    bool isFinishUsingKernel() const { return finishedUsingKernel; }

protected:
    void main() override;

private:
    bool needsKernel() const;

    std::atomic<bool> finishedUsingKernel{false};
};
