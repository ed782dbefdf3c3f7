/*
 * Hands a request over to an HTTPExchange on the network thread and returns at once with a
 * transfer whose tasks report the result.
 */
#include "platform/core/network/HTTPTransfer.h"

#include "platform/core/Activity.h"
#include "platform/core/network/HTTPExchange.h"
#include "platform/core/network/NetworkThread.h"

namespace {
void giveUp(AsyncTask<HTTPResponse> task, AsyncTask<> ended) {
    ended.complete();
    task.fail(URLError::make(URLError::Cancelled, "the application has ended"));
}
}

Ref<HTTPTransfer> HTTPTransfer::start(const HTTPRequest& request) { return download(request, {}); }

Ref<HTTPTransfer> HTTPTransfer::download(const HTTPRequest& request, const QString& path, Progress progress) {
    const Ref<HTTPTransfer> transfer = adopt(::new HTTPTransfer);
    // The shared Activity covers the time until the exchange exists and holds one of its own.
    const bool runs = NetworkThread::run([=, onItsWay = std::make_shared<Activity>()] {
        auto* exchange = new HTTPExchange(transfer, request);
        transfer->exchange = exchange;
        if (!path.isEmpty()) exchange->saveTo(path, progress);
        exchange->send();
    });
    // No exchange will come to end the tasks, so they are ended here and nobody waits forever.
    if (!runs) giveUp(transfer->outcome, transfer->ended);
    return transfer;
}

void HTTPTransfer::removePartialDownload(const QString& path) { PartialFile::remove(path); }

void HTTPTransfer::cancel() {
    NetworkThread::run([transfer = Ref(this)] {
        // Null once the exchange has been deleted; cancelling then changes nothing.
        if (transfer->exchange) transfer->exchange->cancel();
    });
}

#include "moc_HTTPTransfer.cpp"
