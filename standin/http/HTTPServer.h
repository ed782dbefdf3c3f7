#pragma once

#include "standin/http/Messages.h"

#include <QTcpServer>

#include <functional>

class QTcpSocket;

// A small web server on the loopback interface. One request a connection.
class HTTPServer : public QObject {
    Q_OBJECT
public:
    using Handler = std::function<ServerAnswer(const ServerRequest&)>;

    explicit HTTPServer(Handler handler);

    bool start(quint16 port = 0); // 0: any free one
    void stop();                  // also ends what is under way
    quint16 port() const { return listener.serverPort(); }

    double delay = 0;        // seconds before each answer
    int bytesPerSecond = 0;  // how fast bodies travel; 0: at once
    qint64 breakAfter = -1;  // loses the connection after so many bytes of a body; -1: never
    bool breaksOnce = false; // and then no more

private:
    struct Connection;
    void accept();
    void read(const std::shared_ptr<Connection>& connection);
    void answer(const std::shared_ptr<Connection>& connection, const ServerRequest& request);
    void send(const std::shared_ptr<Connection>& connection);

    Handler handler;
    QTcpServer listener;
};
