#pragma once

#include "platform/core/OperationQueue.h"
#include "platform/core/network/HTTPTransfer.h"

// A download that waits its turn in an OperationQueue. Whatever belongs to it can be attached to it.
class DownloadOperation : public Operation {
    Q_OBJECT
public:
    DownloadOperation(const HTTPRequest& request, const QString& path, HTTPTransfer::Progress progress = {});

    const QString& path() const { return path_; }
    const AsyncTask<HTTPResponse>& task() const { return outcome; } // ends on the main thread
    void cancel() override; // the partial file stays, and the next download to the path goes on from there

protected:
    void main() override;

private:
    const HTTPRequest request;
    const QString path_;
    const HTTPTransfer::Progress progress;
    AsyncTask<HTTPResponse> outcome;
    std::mutex mutex;
    Ref<HTTPTransfer> transfer;
};
