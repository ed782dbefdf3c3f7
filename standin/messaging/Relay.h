#pragma once

#include <QJsonObject>
#include <QTcpServer>
#include <QTimer>

#include <map>

class StandIn;

// The instant-messaging service, on a port of its own. Each line is a JSON object whose "op" says what it is:
//
//     the phone                            the relay
//     signIn {account, password}           refused {reason}; or welcome, what has waited, and endOfWaiting
//     send {id, to, body, ext}             sent {id} or notSent {id, reason}
//                                          message {id, from, to, body, ext, time}
//     confirm {id}: it is saved            elsewhere: the account has signed in again, and this line ends
class Relay : public QObject {
    Q_OBJECT
public:
    explicit Relay(StandIn& seller);
    ~Relay() override;

    bool start(quint16 port = 0); // 0: any free one
    void stop();                  // also ends the connections
    quint16 port() const { return listener.serverPort(); }

    void deliver();            // what has been posted since, to those who are here
    void watchOtherStandIns(); // for a world that they keep together

private:
    struct Line {
        QString account; // empty before the sign-in
        qint64 session = 0;
        qint64 lastDelivered = 0;
    };

    void accept();
    void read(QTcpSocket* socket);
    void take(QTcpSocket* socket, const QJsonObject& line);
    void signIn(QTcpSocket* socket, const QString& account, const QString& password);
    void send(QTcpSocket* socket, const QJsonObject& message);
    void deliverTo(QTcpSocket* socket);
    void hangUp(QTcpSocket* socket, const QJsonObject& lastWords = {});

    StandIn& seller;
    QTcpServer listener;
    QTimer watch;
    std::map<QTcpSocket*, Line> lines;
};
