/*
 * Runs requests and downloads against a server on this machine and checks how each of them ends. A
 * test first tells the seller what to answer, how long to delay or where to break off, then starts
 * a transfer and lets ended() run the main loop until its task is complete. Downloads gather in a
 * ".part" file beside the target, from which a later transfer of the same request goes on. Where
 * an answer has to be worse than the seller can give, a test opens a bare socket server of its
 * own.
 */
#include "platform/core/Files.h"
#include "platform/core/network/DownloadOperation.h"
#include "platform/core/network/NetworkThread.h"
#include "standin/StandIn.h"
#include "tests/core/LogCapture.h"
#include "tests/core/Wait.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QJsonDocument>
#include <QSemaphore>
#include <QTcpServer>
#include <QTcpSocket>
#include <QTemporaryDir>
#include <QThread>

namespace {
struct HTTP : testing::Test {
    StandIn seller;
    QTemporaryDir folder;
    const QString file = folder.filePath("books/1.epub");
    // The server starts within this initialiser, before its address is asked for, so the seller
    // must be declared above. If it can't start, the address is empty.
    const HTTPRequest book = HTTPRequest::form(seller.server.start() ? seller.api() : QString(),
                                               {{"action", "downloadMediaWhole"}});
    // 17 × 140 = 2380 bytes. A break after 1000 falls inside a repetition, as 1000 = 58 × 17 + 14,
    // so a download resumed at a wrong place would rarely match.
    const QByteArray content = QByteArray("0123456789abcdefg").repeated(140);

    HTTP() { seller.setFile("downloadMediaWhole", content); }

    // When the wait runs out, the test is marked as failed but goes on, and the task returned is
    // still open.
    static AsyncTask<HTTPResponse> ended(const Ref<HTTPTransfer>& transfer) {
        EXPECT_TRUE(waitUntil([&] { return transfer->task().isCompleted(); }));
        return transfer->task();
    }
    QStringList files() const { return QDir(folder.filePath("books")).entryList(QDir::Files); }
};
using Downloads = HTTP;
}

TEST_F(HTTP, ParametersArriveAsTheyWere) {
    // Space, &, =, + and % have a meaning of their own in a query and in a form, so each must be
    // escaped to arrive unchanged. The number arrives as text.
    const QVariantMap parameters{{"name", "a b&c=d+e%/书"}, {"number", 30000}, {"empty", ""}};
    const QVariantMap expected{{"name", "a b&c=d+e%/书"}, {"number", "30000"}, {"empty", ""}};
    for (const auto& request : {HTTPRequest::get(seller.address("/x"), parameters),
                                HTTPRequest::form(seller.address("/x"), parameters)}) {
        ended(HTTPTransfer::start(request));
        EXPECT_EQ(seller.requests().last().parameters, expected);
    }
}

TEST_F(HTTP, FormsCarryFieldsAndFiles) {
    // The length is given because the first byte is zero. The bytes also hold a line break with
    // two hyphens, which is how a boundary between parts begins.
    const QByteArray bytes("\0\r\n--\xff", 6);
    const auto request = HTTPRequest::multipart(
        seller.api(), {{"text", "书 \"x\""}, {"a\"b", bytes, "p\"\r\n.png", "image/png"}});
    ended(HTTPTransfer::start(request));
    const auto received = seller.requests().last();
    EXPECT_EQ(received.parameters, (QVariantMap{{"text", "书 \"x\""}, {"a\"b", bytes}}));
    // The quote and the line break in the file's name become %22 and %0D%0A, so the name can't end
    // its header early.
    EXPECT_TRUE(received.body.contains("filename=\"p%22%0D%0A.png\"\r\nContent-Type: image/png\r\n"));
}

TEST_F(HTTP, AFormStaysWithTheServerThatItIsFor) {
    QList<ServerRequest> heard;
    HTTPServer other([&](const ServerRequest& request) {
        heard << request;
        return ServerAnswer{200, {}, "book"};
    });
    other.start();
    const QByteArray place = "http://127.0.0.1:" + QByteArray::number(other.port()) + "/book";
    // 307 and 308 ask for the same method and body again, which would hand the form to another
    // server, so the transfer must fail.
    for (const int status : {302, 307, 308}) {
        seller.setRawAnswer({status, {{"Location", place}}, {}});
        const auto task = ended(HTTPTransfer::start(HTTPRequest::form(seller.api(), {{"token", "secret"}})));
        EXPECT_EQ(task.succeeded(), status == 302) << status; // which asks for the book without the form
    }
    // Of the three rounds only the one with 302 reached the other server.
    ASSERT_EQ(heard.size(), 1);
    EXPECT_TRUE(heard[0].parameters.isEmpty());
}

TEST_F(HTTP, EveryEndIsToldOnceOnTheMainThread) {
    // Each case spoils the request or the server in its own way and names the code that the
    // transfer must end with.
    struct Case {
        const char* name;
        std::function<void(HTTPRequest&)> prepare;
        int code;
    };
    QTcpServer rude; // it listens, and says nothing
    rude.listen(QHostAddress::LocalHost);
    // Hangs up as soon as the request comes in, without a byte of answer.
    QObject::connect(&rude, &QTcpServer::newConnection, [&] {
        QTcpSocket* socket = rude.nextPendingConnection();
        QObject::connect(socket, &QTcpSocket::readyRead, socket, &QTcpSocket::disconnectFromHost);
    });
    const Case cases[] = {
        {"refused",
         [&](auto&) {
             // For an answer with an error status, the status itself is the code.
             seller.setRawAnswer({503, {}, "busy"});
         },
         503},
        {"slow", [&](auto& request) { seller.server.delay = 5, request.timeout = 0.05; }, URLError::TimedOut},
        {"mute", [&](auto& request) { seller.server.delay = 5, request.headTimeout = 0.05; },
         URLError::TimedOut},
        {"lost",
         [&](auto&) {
             // The connection breaks after 2 of the 5 bytes.
             seller.setRawAnswer({200, {}, "12345"}), seller.server.breakAfter = 2;
         },
         URLError::ConnectionLost},
        {"lost at once",
         [&](auto& request) { request.url = QUrl(QString("http://127.0.0.1:%1/").arg(rude.serverPort())); },
         URLError::ConnectionLost},
        {"no address", [&](auto& request) { request.url = QUrl("file:///etc/hostname"); },
         URLError::BadAddress},
        {"endless",
         [&](auto&) {
             // 33 << 20 is 34603008 bytes, an answer too long to be accepted by a transfer that
             // isn't a download.
             seller.setRawAnswer({200, {}, QByteArray(33 << 20, 'x')});
         },
         URLError::BadAddress},
        {"absent", [&](auto&) { seller.server.stop(); }, URLError::NoConnection},
    };
    // The order matters: the last case stops the server, and any case after it would find none.
    // Delay and break are set back in each round because the cases share one seller.
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        seller.server.delay = 0;
        seller.server.breakAfter = -1;
        HTTPRequest request = HTTPRequest::get(seller.api(), {{"token", "secret"}});
        each.prepare(request);
        LogCapture log;
        int ends = 0;
        const auto transfer = HTTPTransfer::start(request);
        // Counts how often the end is told, and checks the thread at that moment.
        transfer->task().continueWith(nullptr, [&](const AsyncTask<HTTPResponse>&) {
            ++ends;
            EXPECT_TRUE(onMainThread());
        });
        EXPECT_EQ(ended(transfer).error().code, each.code);
        EXPECT_EQ(ends, 1);
        EXPECT_GT(log.count(), 0);
        // The token is part of the address, so the log must report the failure without the query.
        EXPECT_FALSE(log.has("secret"));
    }
}

TEST_F(HTTP, AHeadWithoutAnEndHoldsUpNoOthers) {
    QTcpServer stranger;
    stranger.listen(QHostAddress::LocalHost);
    qint64 sent = 0;
    QObject::connect(&stranger, &QTcpServer::newConnection, [&] {
        QTcpSocket* socket = stranger.nextPendingConnection();
        // Each report of written bytes brings the next piece, as long as less than 1 MiB is
        // waiting, so the header line goes on without end. The socket is captured by value because
        // the variable is gone when the slot returns.
        const auto sendMore = [&, socket](qint64 bytes) {
            sent += bytes;
            if (socket->bytesToWrite() < 1 << 20) socket->write(QByteArray(1 << 20, 'x'));
        };
        QObject::connect(socket, &QTcpSocket::bytesWritten, sendMore);
        socket->write("HTTP/1.1 200 OK\r\nX: ");
    });
    const QString address = QString("http://127.0.0.1:%1/").arg(stranger.serverPort());
    const auto endless = HTTPTransfer::start(HTTPRequest::get(address));
    // Only after more than 1 MiB has gone out is the client surely busy with the endless head. The
    // other request must then still complete.
    EXPECT_TRUE(waitUntil([&] { return sent > 1 << 20; }));
    ended(HTTPTransfer::start(HTTPRequest::get(seller.address("/x"))));
}

TEST_F(HTTP, AHeadWithoutAnEndIsGivenUpThoughItsServerIsQuick) {
    // Released once the port is stored, so that the main thread reads the port only after that.
    QSemaphore listens;
    quint16 port = 0;
    bool isHeard = true;
    // A thread of its own lets the server write as fast as the client reads, whatever the main
    // loop is doing.
    const std::unique_ptr<QThread> stranger(QThread::create([&] {
        QTcpServer server;
        server.listen(QHostAddress::LocalHost);
        port = server.serverPort();
        listens.release();
        if (!server.waitForNewConnection(10000)) return;
        QTcpSocket* socket = server.nextPendingConnection();
        socket->write("HTTP/1.1 200 OK\r\nX: ");
        // Ends when the client hangs up, which makes the wait for written bytes fail, or after ten
        // seconds at the latest.
        for (const QDeadlineTimer end(10000); isHeard && !end.hasExpired();) {
            socket->write(QByteArray(1 << 20, 'x'));
            while (isHeard && socket->bytesToWrite() > 0)
                isHeard = socket->waitForBytesWritten(5000);
        }
    }));
    stranger->start();
    listens.acquire();
    HTTPRequest request = HTTPRequest::get(QString("http://127.0.0.1:%1/").arg(port));
    request.headTimeout = 0.1;
    EXPECT_EQ(ended(HTTPTransfer::start(request)).error().code, URLError::TimedOut);
    // The thread uses local variables of this test, so it must be over before isHeard is read and
    // before they go.
    stranger->wait();
    EXPECT_FALSE(isHeard);
}

TEST_F(HTTP, TellsWhatARefusalSaid) {
    seller.setRawAnswer({403, {}, "why"});
    // The text of a refusal travels with the error, under URLError::body.
    EXPECT_EQ(
        ended(HTTPTransfer::start(HTTPRequest::get(seller.api()))).error().info[URLError::body].toByteArray(),
        "why");
}

TEST_F(HTTP, StopsWhenCancelled) {
    seller.server.delay = 5;
    const auto transfer = HTTPTransfer::start(HTTPRequest::get(seller.api()));
    EXPECT_TRUE(waitUntil([&] { return !transfer->task().isCompleted(); }));
    transfer->cancel();
    EXPECT_EQ(ended(transfer).error().code, URLError::Cancelled);
}

TEST_F(Downloads, GoOnWhereTheyStopped) {
    // The connection breaks after 1000 of 2380 bytes. They must not show under the final name, yet
    // the next transfer has to ask for the rest alone.
    seller.server.breakAfter = 1000;
    EXPECT_EQ(ended(HTTPTransfer::download(book, file)).error().code, URLError::ConnectionLost);
    EXPECT_FALSE(files().contains("1.epub"));

    seller.server.breakAfter = -1;
    QList<qint64> progress;
    const auto rest = HTTPTransfer::download(book, file, [&](qint64 received, qint64 expected) {
        progress << received;
        // The whole size is expected here, 2380, and not the 1380 bytes still to come.
        EXPECT_EQ(expected, content.size());
    });
    EXPECT_EQ(ended(rest).result().status, 206);
    EXPECT_EQ(seller.requests().last().headers["range"], "bytes=1000-");
    EXPECT_EQ(Files::read(file), content);
    EXPECT_EQ(files(), QStringList("1.epub"));
    ASSERT_FALSE(progress.isEmpty());
    EXPECT_EQ(progress.last(), content.size());
}

TEST_F(Downloads, StartOverWhenTheRestBelongsToSomethingElse) {
    seller.server.breakAfter = 1000;
    ended(HTTPTransfer::download(book, file));
    seller.server.breakAfter = -1;

    HTTPRequest other = book;
    // Same address and file but another body, so the part on disk belongs to a different request.
    // Status 200 in place of 206 shows that all was fetched anew.
    other.body += "&isFull=1";
    EXPECT_EQ(ended(HTTPTransfer::download(other, file)).result().status, 200);
    EXPECT_EQ(Files::read(file), content);

    // More is here than the server has.
    seller.server.breakAfter = 1000;
    ended(HTTPTransfer::download(book, file));
    seller.server.breakAfter = -1;
    QFile part(file + ".part");
    ASSERT_TRUE(part.open(QIODevice::Append));
    // The part grows to 1000 + 2380 = 3380 bytes, which is past the end of what the server has, so
    // there is no rest to ask for.
    part.write(QByteArray(content.size(), 'x'));
    part.close();
    EXPECT_EQ(ended(HTTPTransfer::download(book, file)).result().status, 200);
    EXPECT_EQ(Files::read(file), content);
}

TEST_F(Downloads, KeepARefusalOutOfTheFile) {
    seller.setReply("downloadMediaWhole", {{}, 27010, "已达上限"});
    HTTPRequest request = book;
    // Judges the answer by its head. The error it returns becomes that of the transfer, and the
    // body goes into the error's info instead of the book's file.
    request.check = [](const HTTPResponse& head) {
        return head.header("content-type") == "application/json" ? URLError::make(7) : Error();
    };
    const Error error = ended(HTTPTransfer::download(request, file)).error();
    EXPECT_EQ(error.code, 7);
    const auto answer = QJsonDocument::fromJson(error.info[URLError::body].toByteArray());
    EXPECT_EQ(answer["status"]["code"].toInt(), 27010);
    EXPECT_FALSE(files().contains("1.epub"));
}

TEST_F(Downloads, WaitTheirTurnAndCanBeCancelled) {
    // At this pace 2380 bytes take more than two seconds, which leaves time to cancel.
    seller.server.bytesPerSecond = 1000;
    OperationQueue queue("downloads", 1);
    const auto running = make<DownloadOperation>(book, file);
    const auto waiting = make<DownloadOperation>(book, folder.filePath("books/2.epub"));
    queue.add(running);
    queue.add(waiting);
    EXPECT_TRUE(waitUntil([&] { return seller.requests().size() == 1; }));
    EXPECT_FALSE(waiting->isExecuting());
    // The waiting one is cancelled first. Otherwise the end of the running one could give it its
    // turn, and a second request would be heard.
    waiting->cancel();
    running->cancel();
    EXPECT_TRUE(waitUntil([&] { return waiting->task().isCompleted() && running->task().isCompleted(); }));
    EXPECT_EQ(waiting->task().error().code, URLError::Cancelled);
    EXPECT_EQ(running->task().error().code, URLError::Cancelled);
    queue.waitUntilFinished();
    EXPECT_EQ(seller.requests().size(), 1);
}

namespace {
// The transfer gets a copy of this, which goes as soon as it has begun. That of a bad address is over then.
struct HoldsUpTheOperation {
    Queue& thread;
    // Shared by all copies, so only the first one destroyed on the operation's thread waits.
    std::shared_ptr<std::atomic<bool>> isDone = std::make_shared<std::atomic<bool>>(false);

    void operator()(qint64, qint64) const {}
    ~HoldsUpTheOperation() {
        if (!thread.isCurrent() || isDone->exchange(true)) return;
        QSemaphore hasEnded;
        // Waits until the network thread has run this block and then until the main queue has run
        // an empty one. A transfer that failed at once can thus finish before start() goes on. The
        // main loop must be running meanwhile, or the second wait would not end.
        NetworkThread::run([&] { hasEnded.release(); });
        hasEnded.acquire();
        mainQueueSync(nullptr, [] {});
    }
};
}

TEST_F(Downloads, EndOnTheMainThreadHoweverSoon) {
    Queue thread("download");
    // The empty address makes the transfer fail as early as possible.
    const auto download = make<DownloadOperation>(HTTPRequest::get({}), file, HoldsUpTheOperation{thread});
    // Stays empty until the end is told, which keeps "not yet" apart from "on another thread".
    std::optional<bool> endedThere;
    download->task().continueWith(nullptr, [&](const auto&) { endedThere = onMainThread(); });
    thread.async([download] { download->start(); });
    EXPECT_TRUE(waitUntil([&] { return download->isFinished() && endedThere; }));
    EXPECT_EQ(endedThere, true);
}
