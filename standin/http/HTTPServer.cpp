#include "standin/http/HTTPServer.h"

#include "standin/http/RequestReader.h"

#include <QPointer>
#include <QTcpSocket>
#include <QTimer>

struct HTTPServer::Connection {
    QPointer<QTcpSocket> socket;
    QByteArray received;
    QByteArray body; // still to be sent
    qint64 sent = 0;
    bool answered = false;
};

HTTPServer::HTTPServer(Handler handler) : handler(std::move(handler)) {
    connect(&listener, &QTcpServer::newConnection, this, &HTTPServer::accept);
}

bool HTTPServer::start(quint16 port) { return listener.listen(QHostAddress::LocalHost, port); }

void HTTPServer::stop() {
    listener.close();
    for (auto* socket : listener.findChildren<QTcpSocket*>())
        socket->abort();
}

void HTTPServer::accept() {
    while (QTcpSocket* socket = listener.nextPendingConnection()) {
        const auto connection = std::make_shared<Connection>();
        connection->socket = socket;
        connect(socket, &QTcpSocket::readyRead, this, [this, connection] { read(connection); });
        connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
    }
}

void HTTPServer::read(const std::shared_ptr<Connection>& connection) {
    connection->received += connection->socket->readAll();
    if (connection->answered) return;
    const auto request = readRequest(connection->received);
    if (!request) return; // more is to come
    connection->answered = true;
    QTimer::singleShot(int(delay * 1000), connection->socket,
                       [this, connection, request] { answer(connection, *request); });
}

void HTTPServer::answer(const std::shared_ptr<Connection>& connection, const ServerRequest& request) {
    const ServerAnswer answer = handler(request);
    QByteArray head = "HTTP/1.1 " + QByteArray::number(answer.status) + " Answer\r\nConnection: close\r\n";
    head += "Content-Length: " + QByteArray::number(answer.body.size()) + "\r\n";
    for (auto [name, value] : answer.headers.asKeyValueRange())
        head += name + ": " + value + "\r\n";
    connection->socket->write(head + "\r\n");
    connection->body = answer.body;
    send(connection);
}

void HTTPServer::send(const std::shared_ptr<Connection>& connection) {
    constexpr int rhythm = 20; // milliseconds
    QByteArray& rest = connection->body;
    qint64 length = bytesPerSecond ? std::max(1, bytesPerSecond * rhythm / 1000) : rest.size();
    if (breakAfter >= 0) length = std::min(length, breakAfter - connection->sent);
    const QByteArray piece = rest.left(length);
    connection->socket->write(piece);
    connection->sent += piece.size();
    rest.remove(0, piece.size());
    const bool breaks = connection->sent == breakAfter;
    if (breaks && breaksOnce) breakAfter = -1;
    if (rest.isEmpty() || breaks) return connection->socket->disconnectFromHost();
    QTimer::singleShot(rhythm, connection->socket, [this, connection] { send(connection); });
}

#include "moc_HTTPServer.cpp"
