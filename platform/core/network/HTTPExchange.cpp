/*
 * Carries one HTTP request through on the network thread, into memory or into a partial file.
 * send() issues it, and from then on the reply's signals drive the work: the first data, or the
 * end if there was none, makes takeHead() judge status and headers, takeBody() stores what
 * arrives, and finish() settles the result. A partial file that the server can't continue leads
 * once more through send(). All paths close in end(), which reports a single time and has the
 * object deleted.
 */
#include "platform/core/network/HTTPExchange.h"

#include "platform/core/Log.h"
#include "platform/core/network/NetworkThread.h"

#include <QMetaEnum>
#include <QNetworkReply>
#include <QTimer>

namespace {
constexpr qsizetype longestBody = 32 << 20;   // in memory: no page, picture or record is as long
constexpr qsizetype longestRefusal = 1 << 20; // of a refused download's body; there is no use in more
constexpr qint64 mostUntaken = 1 << 20;       // the network may be faster than the disk, and than we are
constexpr int progressRhythm = 50;            // milliseconds
}

// As a child of the manager, an exchange still open when the manager is destroyed goes with it,
// and the destructor then reports the cancellation.
HTTPExchange::HTTPExchange(const Ref<HTTPTransfer>& transfer, const HTTPRequest& request)
    : QObject(&NetworkThread::managerFor(request.url)), transfer(transfer), request(request) {}

HTTPExchange::~HTTPExchange() { end(URLError::make(URLError::Cancelled, "the application ends")); }

void HTTPExchange::saveTo(const QString& path, HTTPTransfer::Progress progress) {
    file = std::make_unique<PartialFile>(path, request);
    this->progress = std::move(progress);
}

void HTTPExchange::send() {
    const QString scheme = request.url.scheme();
    if (!request.url.isValid() || request.url.host().isEmpty() || !(scheme == "http" || scheme == "https"))
        return end(URLError::make(URLError::BadAddress, "no web address"));

    QNetworkRequest message(request.url);
    message.setTransferTimeout(int(request.timeout * 1000));
    // Qt holds each redirect until follow() emits redirectAllowed() or aborts.
    message.setAttribute(QNetworkRequest::RedirectPolicyAttribute,
                         QNetworkRequest::UserVerifiedRedirectPolicy);
    HTTPHeaders headers = request.headers;
    if (file) {
        headers.insert(file->headersForRest());
        headers["Accept-Encoding"] = "identity"; // ranges count the bytes as they travel
    }
    for (auto [name, value] : headers.asKeyValueRange())
        message.setRawHeader(name.toLatin1(), value.toUtf8());

    auto& manager = NetworkThread::managerFor(request.url);
    reply = request.method == "GET" ? manager.get(message)
                                    : manager.sendCustomRequest(message, request.method, request.body);
    // A request with a body starts in the next turn, and would not hear of a limit that is set before.
    const auto limitBuffer = [limited = reply] { limited->setReadBufferSize(mostUntaken); };
    QMetaObject::invokeMethod(reply, limitBuffer, Qt::QueuedConnection);
    if (request.headTimeout > 0) limitHead();
    connect(reply, &QNetworkReply::redirected, this, &HTTPExchange::follow);
    connect(reply, &QNetworkReply::readyRead, this, &HTTPExchange::takeBody);
    connect(reply, &QNetworkReply::finished, this, &HTTPExchange::finish);
}

void HTTPExchange::limitHead() {
    auto* limit = new QTimer(reply);
    limit->setSingleShot(true);
    limit->setInterval(int(request.headTimeout * 1000));
    // The clock starts once the request is out, so a slow upload doesn't count. The abort shows as
    // OperationCanceledError, which transportError() turns into TimedOut.
    connect(reply, &QNetworkReply::requestSent, limit, qOverload<>(&QTimer::start));
    connect(reply, &QNetworkReply::metaDataChanged, limit, &QTimer::stop);
    connect(limit, &QTimer::timeout, reply, &QNetworkReply::abort);
}

// These two have the form sent again, which holds the user's token and is meant for its own server.
void HTTPExchange::follow(const QUrl& redirect) {
    const int status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    // Of the redirects, 307 and 308 repeat method and body. The authority includes the port, so
    // the same host on another port counts as another server. Leaving https for http is refused
    // with or without a body.
    const bool takesForm = !request.body.isEmpty() && (status == 307 || status == 308);
    const bool isSafe = redirect.scheme() == "https" || request.url.scheme() == "http";
    if (isSafe && (!takesForm || redirect.authority() == request.url.authority()))
        return emit reply->redirectAllowed();
    // Set ahead of abort(), which emits finished(): finish() must find the reason already there.
    refusal = URLError::make(URLError::BadAddress, "the server sends the request on to another one");
    reply->abort();
}

void HTTPExchange::cancel() {
    cancelled = true;
    // Once ended, the reply may be deleted already and must not be touched.
    if (reply && !ended) reply->abort();
}

void HTTPExchange::takeHead() {
    hasHead = true;
    response.status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    response.url = reply->url();
    for (const auto& [name, value] : reply->rawHeaderPairs())
        response.headers[QString::fromLatin1(name)] = QString::fromUtf8(value);

    // With 1000 bytes here, a 416 or an answer that begin() turns down means starting over from
    // nothing. With no bytes here, a failing begin() is final, which keeps a fresh download from
    // starting over again and again.
    const bool asksForRest = file && file->size() > 0;
    mustStartOver = asksForRest && response.status == 416; // what is here is more than there is
    if (mustStartOver) return;
    refusal = request.check(response);
    if (refusal || !file || file->begin(response)) return;
    mustStartOver = asksForRest;
    if (!mustStartOver) refusal = URLError::make(URLError::CannotWriteFile, "no place for the download");
}

void HTTPExchange::takeBody() {
    // Read even when the data is then dropped: the reply's buffer is limited, and a full one would
    // hold up the rest.
    const QByteArray data = reply->readAll();
    if (!hasHead) takeHead();
    if (mustStartOver) return;
    // A refused download's body stays out of the file; it is collected in memory for the error's
    // info.
    if (!file || refusal) {
        response.body += data;
        if (response.body.size() > (file ? longestRefusal : longestBody)) stopEndlessBody();
    } else if (!file->write(data)) {
        refusal = URLError::make(URLError::CannotWriteFile, "the disk takes no more");
        reply->abort();
    } else {
        tellProgress();
    }
}

void HTTPExchange::stopEndlessBody() {
    response.body.clear();
    if (!refusal) refusal = URLError::make(URLError::BadAddress, "the answer is too long");
    reply->abort();
}

void HTTPExchange::finish() {
    const Error failure = transportError();
    // Takes what is left in the buffer, and judges the head of an answer that had no body and so
    // never signalled readyRead.
    if (!failure) takeBody();
    // Must come before startOver(), which puts a new reply in this member.
    reply->deleteLater();
    if (mustStartOver && !cancelled) return startOver();

    // The refusal goes first, since the abort that follows it looks like a transport failure. The
    // file is put in its place only when there is neither.
    Error error = refusal ? refusal : failure;
    if (!error && file && !file->finish())
        error = URLError::make(URLError::CannotWriteFile, "the file can't be put in its place");
    if (refusal && !response.body.isEmpty()) error.info[URLError::body] = response.body;
    end(error);
}

void HTTPExchange::startOver() {
    file->startOver();
    response = {};
    hasHead = mustStartOver = false;
    send();
}

Error HTTPExchange::transportError() const {
    const auto code = reply->error();
    const QString reason = QMetaEnum::fromType<QNetworkReply::NetworkError>().valueToKey(code);
    const int status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
    if (cancelled) return URLError::make(URLError::Cancelled);
    // An answer with an error status is no transport failure; the request's check judges it. A 404
    // comes as ContentNotFoundError, 203, above UnknownProxyError, 199. A connection that breaks
    // after a 200 has a lower code and goes on to the lines below.
    if (code == QNetworkReply::NoError || (status >= 400 && code > QNetworkReply::UnknownProxyError))
        return {};
    if (code == QNetworkReply::OperationCanceledError || code == QNetworkReply::TimeoutError)
        return URLError::make(URLError::TimedOut, reason);
    const bool wasConnected = status || code == QNetworkReply::RemoteHostClosedError;
    return URLError::make(wasConnected ? URLError::ConnectionLost : URLError::NoConnection, reason);
}

void HTTPExchange::tellProgress() {
    const qint64 received = file->size(), expected = file->expectedSize();
    // The first and the last report are sent regardless of the rhythm. Data at 0, 30 and 60 ms is
    // reported at 0 and 60. An unknown size, -1, never equals what was received, so no report
    // counts as last then.
    const bool isLast = received == expected;
    if (!progress || (!isLast && sinceProgress.isValid() && sinceProgress.elapsed() < progressRhythm)) return;
    sinceProgress.start();
    mainQueue(nullptr, [progress = progress, received, expected] { progress(received, expected); });
}

void HTTPExchange::end(const Error& error) {
    // The destructor calls this again after a regular end, and the task must not be settled twice.
    if (std::exchange(ended, true)) return;
    if (error) LogInfo("%1: %2", request.text(), error);
    transfer->ended.complete();
    // Copies travel along because this object may be deleted before the main thread gets there.
    mainQueue(nullptr, [transfer = transfer, response = response, error]() {
        auto task = transfer->task();
        error ? task.fail(error) : task.complete(response);
    });
    deleteLater();
}

#include "moc_HTTPExchange.cpp"
