#pragma once

#include "platform/services/WebServer.h"

#include <QFile>
#include <QTemporaryDir>

// One request of a browser to the Wi-Fi import. Each file that it brings is written into a folder of its own
// below uploadFolder(), which goes with the request.
class ZQHTTPConnection : public WebServer::Exchange {
public:
    static QString uploadFolder();

    explicit ZQHTTPConnection(const WebServer::Request& request);
    ~ZQHTTPConnection() override;

    void didReceive(qint64 bytesOfBody) override;
    void beginFile(const QString& nameAsSent) override;
    void writeFile(QByteArrayView piece) override;
    void prepareAnswer(bool isFormWhole) override;
    WebServer::Answer answer(bool isFormWhole) override;

private:
    struct ReceivedFile {
        QTemporaryDir folder{uploadFolder() + "/XXXXXX"};
        QString path;      // empty: it is no book
        QString objection; // to what is in it
    };

    bool isRefused() const;
    bool isUpload() const { return request.method == "POST" && request.path == "/" && !isRefused(); }
    WebServer::Answer finishUpload();

    const WebServer::Request request;
    std::vector<ReceivedFile> files;
    QFile storeFile;
    bool isWritten = true; // all that has come so far
    bool hasTooMany = false;
};
