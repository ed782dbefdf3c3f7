/*
 * Serves HTTP through libmicrohttpd, with one thread for each connection. The library calls
 * handle() first with the head of a request, then with each piece of its body, then once with no
 * data, which is when the answer is made. A Connection carries the state between these calls, and
 * ended() frees it. The Exchange prepares its answer on the background queue and gives it on the
 * main queue, while the connection's thread waits. The isStopping flag ends those waits, so that
 * stop() can join the threads from the main thread.
 */
#include "platform/services/WebServer.h"

#include "platform/core/AsyncTask.h"

#include <QFile>
#include <QNetworkInterface>
#include <QSemaphore>

#include <fcntl.h>
#include <microhttpd.h>
#include <netinet/in.h>
#include <sys/stat.h>
#include <unistd.h>

namespace {
constexpr size_t formBufferSize = 64 * 1024;
// The silence is in seconds; a connection that is idle for longer is closed.
constexpr unsigned longestSilence = 120, mostConnections = 64, mostOfOneAddress = 16;

WebServer::Request requestOn(MHD_Connection* connection, const char* path, const char* method) {
    const auto header = [&](const char* name) {
        // A header that wasn't sent comes as a null pointer and becomes an empty array, so a
        // missing "Content-Length" reads as 0.
        return QByteArray(MHD_lookup_connection_value(connection, MHD_HEADER_KIND, name));
    };
    WebServer::Request request{method,
                               QString::fromUtf8(path),
                               {},
                               header("Host"),
                               header("Origin"),
                               header("X-Requested-With"),
                               header("Content-Length").toLongLong(),
                               header("Content-Type").startsWith("multipart/form-data")};
    const auto note = [](void* query, MHD_ValueKind, const char* name, const char* value) {
        // When a name occurs twice in the query, the last value wins. A name without "=" has a
        // null value, which becomes an empty string.
        static_cast<QMap<QString, QString>*>(query)->insert(QString::fromUtf8(name),
                                                            QString::fromUtf8(value));
        return MHD_YES;
    };
    MHD_get_connection_values(connection, MHD_GET_ARGUMENT_KIND, note, &request.query);
    return request;
}

// Only regular files are sent; a folder or a pipe gives null, like a file that can't be opened.
// The response takes over the descriptor and closes it when it is itself destroyed.
MHD_Response* responseWithFile(const QString& path) {
    const int file = open(QFile::encodeName(path), O_RDONLY | O_CLOEXEC);
    if (file < 0) return nullptr;
    struct stat facts {};
    if (fstat(file, &facts) == 0 && S_ISREG(facts.st_mode))
        return MHD_create_response_from_fd64(uint64_t(facts.st_size), file);
    close(file);
    return nullptr;
}

MHD_Result sendAnswer(MHD_Connection* connection, WebServer::Answer answer) {
    MHD_Response* response = answer.file.isEmpty() ? nullptr : responseWithFile(answer.file);
    // The whole answer is replaced, so the 404 carries neither the content type nor the body that
    // were meant to go with the file.
    if (!answer.file.isEmpty() && !response) answer = {404};
    // The body is copied because the library may still be sending it after this function's answer
    // is gone.
    if (!response)
        response = MHD_create_response_from_buffer(size_t(answer.body.size()), answer.body.data(),
                                                   MHD_RESPMEM_MUST_COPY);
    if (!answer.contentType.isEmpty()) MHD_add_response_header(response, "Content-Type", answer.contentType);
    MHD_add_response_header(response, "Cache-Control", "no-store");
    // Or any page in the same browser could find out what there is to load.
    MHD_add_response_header(response, "Cross-Origin-Resource-Policy", "same-origin");
    MHD_add_response_header(response, "X-Frame-Options", "DENY");
    const MHD_Result result = MHD_queue_response(connection, unsigned(answer.status), response);
    // This gives up only our own reference; a queued response lives on until it is sent.
    MHD_destroy_response(response);
    return result;
}

// The socket, or the negative error number.
int listeningSocket(quint16& port) {
    const int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0), yes = 1;
    if (socket < 0) return -errno;
    // Otherwise a restart on the same port could fail while old connections linger in the system.
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    // The address is left at zero, which means all of this machine's IPv4 interfaces.
    sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(port)};
    socklen_t size = sizeof address;
    auto* general = reinterpret_cast<sockaddr*>(&address);
    if (bind(socket, general, size) || listen(socket, SOMAXCONN) || getsockname(socket, general, &size)) {
        // close() may overwrite errno, so it is kept first.
        const int error = errno;
        close(socket);
        return -error;
    }
    // With port 0 the system has chosen one. getsockname() wrote it into the address, and the
    // caller gets it through the reference.
    port = ntohs(address.sin_port);
    return socket;
}
}

// What the server's library keeps for one request.
struct WebServer::Connection {
    std::shared_ptr<Exchange> exchange;
    MHD_PostProcessor* form = nullptr;
    // Starts as true only if there is a form parser, and once false it never becomes true again.
    bool isFormWhole = false;
    qint64 received = 0;
    QByteArray fileName;
    // Bytes of the current file so far; takePart() also tells by it whether a new file begins.
    uint64_t fileSize = 0;

    // Destroying the parser also tells whether the form was complete, so this must run before
    // isFormWhole is passed on. The pointer is cleared first, which makes a second call harmless.
    void closeForm() {
        if (form && MHD_destroy_post_processor(std::exchange(form, nullptr)) != MHD_YES) isFormWhole = false;
    }

    // Called by the form parser for each piece of a part. Parts without a file name are ordinary
    // fields and are skipped.
    static MHD_Result takePart(void* self, MHD_ValueKind, const char*, const char* name, const char*,
                               const char*, const char* data, uint64_t offset, size_t size) {
        auto& connection = *static_cast<Connection*>(self);
        if (!name || !*name) return MHD_YES;
        // A piece at offset 0 doesn't always begin a file, since an empty one may come before the
        // first bytes. For "a.pdf", pieces at 0 with no bytes, at 0 with 500 and at 500 begin it
        // once. Another "a.pdf" at 0 then begins a new file, because fileSize is above 0.
        if (offset == 0 && (connection.fileSize > 0 || connection.fileName != name))
            connection.exchange->beginFile(QString::fromUtf8(connection.fileName = name));
        connection.fileSize = offset + size;
        connection.exchange->writeFile({data, qsizetype(size)});
        return MHD_YES;
    }

    // The main thread may itself be waiting for this one, to stop the server.
    MHD_Result answer(MHD_Connection* peer, const WebServer& server) {
        closeForm();
        // The semaphore is shared with the task, which may still release it after this thread has
        // given up waiting. The task holds the exchange in the same way.
        const auto prepared = std::make_shared<QSemaphore>();
        Queue::background().async([prepared, exchange = exchange, isWhole = isFormWhole] {
            exchange->prepareAnswer(isWhole);
            prepared->release();
        });
        // It wakes every 20 ms to look at isStopping. MHD_NO makes the library close the
        // connection.
        while (!prepared->tryAcquire(1, 20))
            if (server.isStopping) return MHD_NO;
        AsyncTask<Answer> answer;
        const auto made = std::make_shared<QSemaphore>();
        mainQueue(nullptr, [answer, made, exchange = exchange, isWhole = isFormWhole]() mutable {
            if (!answer.isCompleted()) answer.complete(exchange->answer(isWhole));
            made->release();
        });
        // The thread leaves only if cancel() succeeds. Otherwise the answer is already being
        // settled, and it waits for that.
        while (!made->tryAcquire(1, 20))
            if (server.isStopping && answer.cancel()) return MHD_NO;
        return sendAnswer(peer, answer.result());
    }

    // The connection made in the first call is kept by the library in *kept and handed back in the
    // later ones. No answer may be queued before the body has been read.
    static MHD_Result handle(void* owner, MHD_Connection* peer, const char* path, const char* method,
                             const char*, const char* data, size_t* size, void** kept) {
        const auto& server = *static_cast<WebServer*>(owner);
        if (!*kept) {
            const Request request = requestOn(peer, path, method);
            auto* connection = new Connection{server.exchangeFor(request)};
            if (request.hasForm)
                connection->form = MHD_create_post_processor(peer, formBufferSize, takePart, connection);
            // False without a form, and also when the library could not make a parser for it.
            connection->isFormWhole = connection->form;
            *kept = connection;
            return MHD_YES;
        }
        auto& connection = *static_cast<Connection*>(*kept);
        if (*size == 0) return connection.answer(peer, server);
        // After the first error no more is parsed, but the body is still read to its end and
        // counted, so the client gets a proper answer.
        if (connection.isFormWhole)
            connection.isFormWhole = MHD_post_process(connection.form, data, *size) == MHD_YES;
        // Setting *size to 0 tells the library that the whole piece was used; it would offer the
        // rest again.
        connection.exchange->didReceive(connection.received += qint64(std::exchange(*size, 0)));
        return MHD_YES;
    }

    // Called however the request ended, also when it broke off halfway. *kept is null if handle()
    // never got to set it.
    static void ended(void*, MHD_Connection*, void** kept, MHD_RequestTerminationCode) {
        const std::unique_ptr<Connection> connection(static_cast<Connection*>(std::exchange(*kept, nullptr)));
        if (connection) connection->closeForm();
    }

    // The library asks here whether to accept a client. All are accepted, and didConnect may be
    // unset.
    static MHD_Result opened(void* owner, const sockaddr*, socklen_t) {
        if (const auto& tell = static_cast<WebServer*>(owner)->didConnect) tell();
        return MHD_YES;
    }
};

int WebServer::start(quint16 port) {
    // A running server is stopped first, so start() also serves to change the port.
    stop();
    const int socket = listeningSocket(port);
    if (socket < 0) return -socket;
    isStopping = false;
    daemon = MHD_start_daemon(MHD_USE_AUTO_INTERNAL_THREAD | MHD_USE_THREAD_PER_CONNECTION | MHD_USE_ITC, 0,
                              Connection::opened, this, Connection::handle, this, MHD_OPTION_LISTEN_SOCKET,
                              socket, MHD_OPTION_NOTIFY_COMPLETED, Connection::ended, nullptr,
                              MHD_OPTION_CONNECTION_TIMEOUT, longestSilence, MHD_OPTION_CONNECTION_LIMIT,
                              mostConnections, MHD_OPTION_PER_IP_CONNECTION_LIMIT, mostOfOneAddress,
                              MHD_OPTION_END);
    if (!daemon) return EIO;
    port_ = port;
    return 0;
}

void WebServer::stop() {
    // The flag must be set before the daemon is stopped: that call waits for the connection
    // threads, and these may be waiting for the main thread, which is here. Calling stop() twice
    // does no harm.
    isStopping = true;
    if (daemon) MHD_stop_daemon(std::exchange(daemon, nullptr));
    port_ = 0;
}

QString WebServer::outwardAddress() {
    for (const QHostAddress& address : QNetworkInterface::allAddresses())
        if (address.protocol() == QAbstractSocket::IPv4Protocol && !address.isLoopback())
            return address.toString();
    return "";
}
