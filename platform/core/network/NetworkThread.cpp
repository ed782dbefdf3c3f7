#include "platform/core/network/NetworkThread.h"

#include <QCoreApplication>
#include <QNetworkAccessManager>
#include <QThread>

#include <mutex>

namespace {
std::mutex mutex;
bool ended = false;
QThread* thread = nullptr;
QNetworkAccessManager* webAccess = nullptr; // lives on the thread, and ends with it

// Runs when the application object goes: transfers on their way are given up, and those who wait for them go
// on.
void end() {
    {
        std::lock_guard lock(mutex);
        ended = true;
    }
    QMetaObject::invokeMethod(
        webAccess, [] { thread->quit(); }, Qt::QueuedConnection); // after what waits
    thread->wait();
    delete thread;
}

void start() {
    thread = new QThread;
    thread->setObjectName("network");
    webAccess = new QNetworkAccessManager;
    webAccess->moveToThread(thread);
    QObject::connect(thread, &QThread::finished, webAccess, &QObject::deleteLater);
    thread->start();
    qAddPostRoutine(end);
}
}

bool NetworkThread::run(Block f) {
    std::lock_guard lock(mutex);
    if (ended) return false;
    if (!thread) start();
    return QMetaObject::invokeMethod(webAccess, std::move(f), Qt::QueuedConnection);
}

QNetworkAccessManager& NetworkThread::manager() { return *webAccess; }
