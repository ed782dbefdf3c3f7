/*
 * Serves one picture from a local port, but holds back the answer: a connection is merely
 * remembered as the asker until arrive or begin writes to it. Wait for isAskedFor before calling
 * these or breakOff, since they use the asker without checking it.
 */
#pragma once

#include <QBuffer>
#include <QImage>
#include <QTcpServer>
#include <QTcpSocket>

// A picture on a server that sends it only when the test says so.
class LatePicture {
public:
    LatePicture() {
        server.listen(QHostAddress::LocalHost);
        QObject::connect(&server, &QTcpServer::newConnection,
                         [this] { asker = server.nextPendingConnection(); });
    }

    QString address() const { return QString("http://127.0.0.1:%1/late.png").arg(server.serverPort()); }
    bool isAskedFor() const { return asker; }

    void arrive(const QSize& size) {
        send(size, 1);
        breakOff();
    }
    // The header states the full length but half the bytes follow: 500 of 1000, say. breakOff then
    // leaves the picture incomplete.
    void begin(const QSize& size) { send(size, 0.5); }
    void breakOff() { asker->disconnectFromHost(); }

private:
    void send(const QSize& size, double part) {
        QBuffer file;
        QImage picture(size, QImage::Format_RGB32);
        picture.fill(Qt::darkGreen);
        picture.save(&file, "PNG");
        asker->write("HTTP/1.1 200 OK\r\nContent-Type: image/png\r\nConnection: close\r\nContent-Length: " +
                     QByteArray::number(file.size()) + "\r\n\r\n" +
                     file.data().first(qsizetype(double(file.size()) * part)));
    }

    QTcpServer server;
    QTcpSocket* asker = nullptr;
};
