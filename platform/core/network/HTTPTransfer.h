#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/core/network/HTTPRequest.h"

class HTTPExchange;

// One request on its way to the server and back. It goes on also when nobody keeps it.
// May be started and cancelled on any thread; what it tells, it tells on the main thread.
class HTTPTransfer : public Object {
    Q_OBJECT
public:
    using Progress = std::function<void(qint64 received, qint64 expected)>; // expected is -1 when unknown

    static Ref<HTTPTransfer> start(const HTTPRequest& request);

    // Takes the answer's body into a file. What an earlier attempt left beside the file is not fetched again,
    // and counts as received. The file appears when it is whole.
    static Ref<HTTPTransfer> download(const HTTPRequest& request, const QString& path,
                                      Progress progress = {});
    static void removePartialDownload(const QString& path);

    const AsyncTask<HTTPResponse>& task() const { return outcome; }
    void cancel(); // the task then fails with URLError::Cancelled, unless the answer is here already

private:
    friend class HTTPExchange;
    friend class DownloadOperation;
    HTTPTransfer() = default;

    AsyncTask<HTTPResponse> outcome;
    AsyncTask<> ended;               // on the network's own thread, ahead of the outcome
    QPointer<HTTPExchange> exchange; // lives there too
};
