/*
 * Lets a thread that may wait read a web file through a single running HTTP reply on the network's
 * thread. ask() hands a question over with a promise and waits for its future; Download answers it
 * as soon as the reply has bytes, has ended or has failed. Reads that follow one another share a
 * reply, and a jump opens a new one at the new place. A new question replaces the one before, so
 * there can be only one at a time.
 */
#include "platform/services/media/WebMedium.h"

#include "platform/core/network/NetworkThread.h"

#include <QElapsedTimer>
#include <QNetworkAccessManager>
#include <QNetworkReply>
#include <QUrl>

#include <future>

// Answers one question at a time, from what the server sends.
class WebMedium::Download {
public:
    using Outcome = std::promise<std::optional<Answer>>;

    explicit Download(const QUrl& address) : address(address) {}
    ~Download() { drop(); }
    Download(const Download&) = delete;
    Download& operator=(const Download&) = delete;

    void ask(qint64 location, qint64 length, const std::shared_ptr<Outcome>& newOutcome) {
        outcome = newOutcome;
        wantedLength = length;
        // A broken reply still gives the bytes it has received; only once they are used up does
        // the same place need a new connection.
        const bool hasBroken = reply && reply->isFinished() && reply->error() && reply->bytesAvailable() == 0;
        // After 65,536 bytes from 0 the position is 65,536, so a question for that location goes
        // on with the same reply.
        if (!reply || location != position || hasBroken) connectAt(location);
        answer();
    }

private:
    void drop() {
        if (!reply) return;
        // Disconnected first, because abort() emits finished, which would call answer() in the
        // middle of the change.
        reply->disconnect();
        reply->abort();
        reply->deleteLater();
    }

    void connectAt(qint64 location) {
        drop();
        position = location;
        QNetworkRequest request(address);
        // Open-ended, so that later reads can go on with it: location 1000 asks for "bytes=1000-".
        if (location > 0) request.setRawHeader("Range", "bytes=" + QByteArray::number(location) + '-');
        request.setRawHeader("Accept-Encoding", "identity"); // ranges count the bytes as they travel
        request.setAttribute(QNetworkRequest::CookieLoadControlAttribute, QNetworkRequest::Manual);
        request.setAttribute(QNetworkRequest::CookieSaveControlAttribute, QNetworkRequest::Manual);
        reply = NetworkThread::managerFor(address).get(request);
        // With this much unread, the reply takes no more from the network until some is read.
        reply->setReadBufferSize(1 << 20);
        toSkip = -1;
        QObject::connect(reply, &QNetworkReply::readyRead, reply, [this] { answer(); });
        QObject::connect(reply, &QNetworkReply::finished, reply, [this] { answer(); });
    }

    void takeHead() {
        const int status = reply->attribute(QNetworkRequest::HttpStatusCodeAttribute).toInt();
        const bool isRest = status == 206;
        const QVariant length = reply->header(QNetworkRequest::ContentLengthHeader);
        isRefused = status >= 400;
        // A partial answer counts only what is left: 9000 bytes from position 1000 make a size of
        // 10,000. A full answer gives the whole size, and its first 1000 bytes are skipped.
        size = length.isValid() ? length.toLongLong() + (isRest ? position : 0) : -1;
        toSkip = isRest ? 0 : position; // a server may give no ranges
    }

    // Called by ask() and by the reply's signals, and does nothing while no question is open or
    // nothing new can be said. No bytes from a reply that ended without an error mean the end of
    // the file.
    void answer() {
        if (!outcome || (reply->bytesAvailable() == 0 && !reply->isFinished())) return;
        if (toSkip < 0) takeHead();
        toSkip -= reply->skip(std::min(toSkip, reply->bytesAvailable()));
        const bool hasBytes = reply->bytesAvailable() > 0;
        if (!hasBytes && !reply->isFinished()) return;
        // Taken out before it is answered, since a promise can be set only once and later signals
        // come here too.
        const auto asked = std::exchange(outcome, nullptr);
        const bool hasFailed = isRefused || (!hasBytes && reply->error() != QNetworkReply::NoError);
        if (hasFailed) return asked->set_value(std::nullopt);
        const QByteArray bytes = reply->read(wantedLength);
        position += bytes.size();
        asked->set_value(Answer{size, bytes});
    }

    const QUrl address;
    QNetworkReply* reply = nullptr;
    qint64 size = -1, position = 0, wantedLength = 0;
    qint64 toSkip = -1; // before the position; -1 until the head is here
    bool isRefused = false;
    std::shared_ptr<Outcome> outcome;
};

// The reply belongs to the network's thread, so the last owner, on whatever thread, sends the
// deletion there.
WebMedium::WebMedium(const QString& address)
    : download(new Download(QUrl(address)),
               [](Download* download) { NetworkThread::run([download] { delete download; }); }) {}

std::optional<qint64> WebMedium::size(const IsWanted& isWanted) {
    // A length of 0 takes no bytes: the position stays 0, and a read from the start can use the
    // same reply.
    const auto answer = ask(0, 0, isWanted);
    return answer ? std::optional(answer->size) : std::nullopt;
}

std::optional<QByteArray> WebMedium::read(qint64 location, qint64 length, const IsWanted& isWanted) {
    const auto answer = ask(location, length, isWanted);
    return answer ? std::optional(answer->bytes) : std::nullopt;
}

std::optional<WebMedium::Answer> WebMedium::ask(qint64 location, qint64 length, const IsWanted& isWanted) {
    // Shared by both threads, so an answer that comes after the waiting one has given up still has
    // a promise to go to.
    const auto outcome = std::make_shared<Download::Outcome>();
    auto answer = outcome->get_future();
    // The task holds the download itself and not this object, which may be gone when it runs.
    if (!NetworkThread::run([=, download = download] { download->ask(location, length, outcome); }))
        return {};
    constexpr std::chrono::milliseconds rhythm(10);
    constexpr int patience = 30'000; // milliseconds without a byte
    QElapsedTimer time;
    // Waits in short steps, so that a caller who no longer wants the answer is let go within about
    // 10 milliseconds.
    for (time.start(); answer.wait_for(rhythm) != std::future_status::ready;)
        if (!isWanted() || time.hasExpired(patience)) return {};
    return answer.get();
}
