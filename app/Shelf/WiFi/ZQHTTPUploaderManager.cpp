/*
 * Starts and stops the web server of the import, works out the address to type into a browser, and
 * hands received files to the import. Each request gets a ZQHTTPConnection of its own. Entering
 * the background sets a timer that stops the server, and becoming active cancels it; a server that
 * has been stopped must be started again by the owner.
 */
#include "app/Shelf/WiFi/ZQHTTPUploaderManager.h"

#include "app/Services/Library/Import/ZQImportBookManager.h"
#include "app/Shelf/Notifications.h"
#include "app/Shelf/WiFi/ZQHTTPConnection.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Queue.h"
#include "platform/ui/UIApplication.h"

namespace {
// Seconds.
constexpr double backgroundTime = 180;
constexpr quint16 webPort = 80, unprivilegedPort = 8888, anyPort = 0;
}

ZQHTTPUploaderManager::ZQHTTPUploaderManager() {
    httpServer.exchangeFor = [](const WebServer::Request& request) {
        return std::make_shared<ZQHTTPConnection>(request);
    };
    // Passed on to the main queue because the observers change labels.
    httpServer.didConnect = [] {
        mainQueue(nullptr,
                  [] { NotificationCenter::shared().post(kWiFiTransferSuccessConnectedNotification); });
    };
    NotificationCenter& center = NotificationCenter::shared();
    center.addObserver(this, UIApplicationDidEnterBackgroundNotification, [this](const Notification&) {
        // A timer that is still pending is dropped first, so the full 180 seconds count from the
        // latest move to the background.
        endOfBackgroundTime.cancel();
        endOfBackgroundTime = mainQueueAfter(backgroundTime, this, [this] { stopHTTPServer(); });
    });
    center.addObserver(this, UIApplicationDidBecomeActiveNotification,
                       [this](const Notification&) { endOfBackgroundTime.cancel(); });
}

bool ZQHTTPUploaderManager::startHTTPServer() {
    if (httpServer.isRunning()) return true;
    int error = httpServer.start(webPort);
    // Ports below 1024 may need special rights, which shows as EACCES.
    if (error == EACCES) error = httpServer.start(unprivilegedPort);
    // Tests the error of whichever attempt came last. If 80 is forbidden and 8888 taken, the
    // system picks a port; if 80 itself is taken, 8888 is not tried.
    if (error == EADDRINUSE) error = httpServer.start(anyPort);
    if (error) LogWarning("The Wi-Fi server does not start: %1", qt_error_string(error));
    return !error;
}

QString ZQHTTPUploaderManager::address() const {
    const QString host = currentIPAddress();
    if (host.isEmpty() || !httpServer.isRunning()) return "";
    // Browsers assume port 80 for http, so it is left out. Another one is added, as in ":8888",
    // and is read from the server because the system may have chosen it.
    return "http://" + host + (httpServerPort() == webPort ? "" : ':' + QString::number(httpServerPort()));
}

Ref<ZQEBook> ZQHTTPUploaderManager::saveFileToDataBaseWithFilePath(const QString& receivedFile) {
    return ZQImportBookManager::defaultManager().importFile(receivedFile, ZQSandboxHelper::OverWiFi);
}

#include "moc_ZQHTTPUploaderManager.cpp"
