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
        QBuffer file;
        QImage picture(size, QImage::Format_RGB32);
        picture.fill(Qt::darkGreen);
        picture.save(&file, "PNG");
        asker->write("HTTP/1.1 200 OK\r\nContent-Type: image/png\r\nConnection: close\r\nContent-Length: " +
                     QByteArray::number(file.size()) + "\r\n\r\n" + file.data());
        asker->disconnectFromHost();
    }

private:
    QTcpServer server;
    QTcpSocket* asker = nullptr;
};
