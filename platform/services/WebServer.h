#pragma once

#include <QMap>
#include <QString>

#include <atomic>
#include <functional>
#include <memory>

struct MHD_Daemon;

// A small web server for the local network. Each connection has a thread, on which uploads arrive piece by
// piece; answers are made on the main thread, where the server is also started and stopped.
class WebServer {
public:
    struct Request {
        QByteArray method;
        QString path;                 // decoded
        QMap<QString, QString> query; // decoded
        QByteArray host;              // as the client calls this server, with the port
        QByteArray origin;            // of the web page that asks; empty when it need not be told
        QByteArray requestedWith;     // "X-Requested-With", which no page of another origin can send
        qint64 contentLength = 0;
        bool hasForm = false; // its body is "multipart/form-data"
    };
    struct Answer {
        int status = 200;
        QByteArray contentType;
        QByteArray body;
        QString file; // sent in place of the body; one that can't be read gives 404
    };

    // One request from its head to its end, which may come at any time.
    class Exchange {
    public:
        virtual ~Exchange() = default;
        virtual void didReceive(qint64 /*bytesOfBody*/) {}
        virtual void beginFile(const QString& /*nameAsSent*/) {}
        virtual void writeFile(QByteArrayView /*piece*/) {}
        virtual void prepareAnswer(bool /*isFormWhole*/) {} // what takes its time, off the main thread
        virtual Answer answer(bool isFormWhole) = 0;        // on the main thread
    };

    // Both are called on the server's threads.
    std::function<std::shared_ptr<Exchange>(const Request&)> exchangeFor;
    std::function<void()> didConnect;

    WebServer() = default;
    ~WebServer() { stop(); }

    int start(quint16 port); // 0: any free one. Answers 0, or the system's error number.
    void stop();             // also ends what is under way
    bool isRunning() const { return daemon; }
    quint16 port() const { return port_; }

    static QString outwardAddress(); // this machine's first IPv4 address in a network; empty without one

private:
    struct Connection;

    MHD_Daemon* daemon = nullptr;
    quint16 port_ = 0;
    std::atomic<bool> isStopping{false};
};
