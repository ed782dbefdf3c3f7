#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/core/Subscription.h"
#include "platform/services/WebServer.h"

// Runs the server through which a browser puts books on the shelf. In the background it runs on for some
// minutes.
class ZQHTTPUploaderManager : public Object {
    Q_OBJECT
public:
    ZQHTTPUploaderManager();

    bool startHTTPServer(); // on port 80, else on 8888, else on any
    void stopHTTPServer() { httpServer.stop(); }
    quint16 httpServerPort() const { return httpServer.port(); } // 0 unless it runs

    static QString currentIPAddress() { return WebServer::outwardAddress(); }
    static QString currentWifiSSID() { return ""; } // this machine doesn't tell
    QString address() const;                        // for a browser; empty without a server or a network

    static Ref<ZQEBook> saveFileToDataBaseWithFilePath(const QString& receivedFile); // null when it can't

private:
    WebServer httpServer;
    Subscription endOfBackgroundTime;
};
