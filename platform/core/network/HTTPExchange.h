/*
 * Declares the state machine behind one transfer; its state has no lock, so it has to be used on
 * the network thread alone.
 */
#pragma once

#include "platform/core/Activity.h"
#include "platform/core/network/HTTPTransfer.h"
#include "platform/core/network/PartialFile.h"

#include <QElapsedTimer>

class QNetworkReply;

// A transfer's work on the network's thread.
class HTTPExchange : public QObject {
    Q_OBJECT
public:
    HTTPExchange(const Ref<HTTPTransfer>& transfer, const HTTPRequest& request);
    ~HTTPExchange() override; // one that is not finished counts as cancelled

    void saveTo(const QString& path, HTTPTransfer::Progress progress);
    void send();
    void cancel();

private:
    void limitHead();
    void follow(const QUrl& redirect);
    void takeHead();
    void takeBody();
    void stopEndlessBody();
    void finish();
    void startOver();
    void tellProgress();
    Error transportError() const;
    void end(const Error& error);

    const Activity activity;
    const Ref<HTTPTransfer> transfer;
    const HTTPRequest request;
    HTTPTransfer::Progress progress;
    // Null when the body is collected in memory.
    std::unique_ptr<PartialFile> file;
    // Replaced when the download starts over.
    QNetworkReply* reply = nullptr;
    HTTPResponse response;
    // Our own verdict on the answer; it outranks a transport error.
    Error refusal;
    QElapsedTimer sinceProgress;
    bool hasHead = false;
    // The bytes already here can't be continued; finish() then sends the request anew, unless it
    // was cancelled.
    bool mustStartOver = false;
    bool cancelled = false;
    bool ended = false;
};
