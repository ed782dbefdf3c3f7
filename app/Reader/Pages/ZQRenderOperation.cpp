/*
 * Queues page drawings so that the latest request goes ahead and stale ones are dropped. The
 * public addRender holds the queue still while older renders are demoted and cancelled, then lets
 * it run, and main hands each render to its block. Cancelling doesn't end a block that is already
 * running, so isAllFinished also looks at what is executing.
 */
#include "app/Reader/Pages/ZQRenderOperation.h"

#include "platform/core/Log.h"

#include <algorithm>

namespace {
constexpr int keptRenders = 5;

QList<Ref<ZQRenderOperation>> rendersIn(const OperationQueue& queue) {
    QList<Ref<ZQRenderOperation>> renders;
    for (const Ref<Operation>& operation : queue.operations())
        if (auto* render = qobject_cast<ZQRenderOperation*>(operation.get())) renders << render;
    return renders;
}

bool isFor(const ZQRenderOperation& render, const QString& identifier) {
    // Renders without an identifier match nothing, so they never replace one another.
    return !identifier.isNull() && render.identifier == identifier;
}
}

OperationQueue& ZQRenderOperation::workingQueue() {
    static auto* queue = new OperationQueue("render"); // a render may wait for a main thread that has ended
    return *queue;
}

Ref<ZQRenderOperation> ZQRenderOperation::renderWithIdentifier(const QString& identifier, RenderBlock block) {
    const auto render = make<ZQRenderOperation>();
    render->identifier = identifier;
    render->operationBlock = std::move(block);
    return render;
}

void ZQRenderOperation::addRender(const Ref<ZQRenderOperation>& render) {
    static std::mutex adding;
    std::lock_guard lock(adding);
    // Suspended, the queue can't start an old render while the list is sorted out. Without the
    // lock, the resume of one thread would set the queue going in the middle of another's call.
    pauseQueue();
    addRender(render, workingQueue());
    resumeQueue();
}

void ZQRenderOperation::addRender(const Ref<ZQRenderOperation>& render, OperationQueue& queue) {
    QList<Ref<ZQRenderOperation>> older = rendersIn(queue);
    LogDebug("渲染队列总数 :%1", older.size());
    // Were the cancelled ones counted, turning to and fro would push out the page that is in sight.
    older.removeIf([](const auto& other) { return other->isCancelled(); });
    for (int i = 0; i < older.size(); ++i) {
        older[i]->setPriority(Low);
        // With 8 live renders, those at 0, 1 and 2 are too old; with 3 the limit is -2 and none
        // is. A matching identifier cancels even a render whose canBeCanceled is false.
        const bool isTooOld = older[i]->canBeCanceled && i < older.size() - keptRenders;
        if (isTooOld || isFor(*older[i], render->identifier)) older[i]->cancel();
    }
    LogDebug("渲染队列剩余数量 :%1", queue.operations().size());
    queue.add(render);
}

void ZQRenderOperation::addRenderWithIdentifier(const QString& identifier, RenderBlock block) {
    addRender(renderWithIdentifier(identifier, std::move(block)));
}

void ZQRenderOperation::cancelOperationWithIdentifier(const QString& identifier) {
    // Cancelled renders may still be listed; without skipping them, the one cancel could be spent
    // on a dead render and leave the live one.
    for (const auto& render : rendersIn(workingQueue()))
        if (!render->isCancelled() && isFor(*render, identifier)) return render->cancel();
}

void ZQRenderOperation::cancelAllOperations() { workingQueue().cancelAll(); }
void ZQRenderOperation::pauseQueue() { workingQueue().setSuspended(true); }
void ZQRenderOperation::resumeQueue() { workingQueue().setSuspended(false); }

bool ZQRenderOperation::isAllFinished() {
    return std::ranges::none_of(rendersIn(workingQueue()),
                                [](const auto& render) { return render->needsKernel(); });
}

// A cancelled render never begins, and may lie behind one that waits for the thread that asks.
bool ZQRenderOperation::needsKernel() const {
    // A block that has set the flag no longer counts, even while it runs on. One that was
    // cancelled in the middle still counts until it sets the flag or finishes.
    if (isFinished() || isFinishUsingKernel()) return false;
    return !isCancelled() || isExecuting();
}

void ZQRenderOperation::main() {
    // A render may be made without a block, and calling an empty std::function throws.
    if (operationBlock) operationBlock(*this);
}

#include "moc_ZQRenderOperation.cpp"
