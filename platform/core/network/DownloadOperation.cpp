/*
 * Holds its place in the queue by blocking main() until the transfer has ended, while the outcome
 * reaches callers through a task on the main thread.
 */
#include "platform/core/network/DownloadOperation.h"

#include <QSemaphore>

DownloadOperation::DownloadOperation(const HTTPRequest& request, const QString& path,
                                     HTTPTransfer::Progress progress)
    : request(request), path_(path), progress(std::move(progress)) {}

void DownloadOperation::main() {
    {
        // Held from the check to the assignment, so that a cancel() from another thread is either
        // seen here or finds the transfer.
        std::lock_guard lock(mutex);
        if (isCancelled()) return;
        transfer = HTTPTransfer::download(request, path_, progress);
    }
    // On the main thread, for the transfer may have ended already.
    mainQueue(nullptr, [task = outcome, sent = transfer->task()]() mutable { task.follow(sent); });
    const auto done = std::make_shared<QSemaphore>();
    // Waits for ended and not for the outcome, so that a busy main thread does not hold up the
    // queue.
    transfer->ended.continueWith(nullptr, [done](const AsyncTask<>&) { done->release(); });
    done->acquire();
}

void DownloadOperation::cancel() {
    std::lock_guard lock(mutex);
    Operation::cancel();
    if (transfer) return transfer->cancel();
    mainQueue(nullptr, [task = outcome]() mutable { task.fail(URLError::make(URLError::Cancelled)); });
}

#include "moc_DownloadOperation.cpp"
