#include "platform/core/network/NetworkThread.h"

#include <QCoreApplication>
#include <QEvent>
#include <QNetworkAccessManager>
#include <QNetworkCookieJar>
#include <QNetworkProxy>
#include <QThread>

#include <algorithm>
#include <deque>
#include <mutex>

namespace {
std::mutex mutex;
bool ended = false;
QThread* thread = nullptr;

bool areDirect(const QList<QNetworkProxy>& ways) {
    return std::ranges::all_of(ways, [](const auto& way) { return way.type() == QNetworkProxy::NoProxy; });
}

// Ways are those of the desktop's settings. A direct one is left to the connection, which takes the same:
// told of no proxy, Qt takes the head of a reply byte by byte, and can't be stopped while a server goes on
// sending one.
class UsualWay : public QNetworkProxyFactory {
    QList<QNetworkProxy> queryProxy(const QNetworkProxyQuery& query) override {
        const QNetworkProxyQuery connection(query.peerHostName(), query.peerPort());
        const QList<QNetworkProxy> ways = proxyForQuery(query);
        if (!areDirect(ways) || !areDirect(proxyForQuery(connection))) return ways;
        return {QNetworkProxy(QNetworkProxy::DefaultProxy)};
    }
};

// Lives on the thread, ends with it, and runs there what it is given.
class Worker : public QObject {
public:
    QNetworkAccessManager& webAccessTo(const QString& server) {
        QNetworkAccessManager*& access = webAccess[server];
        if (!access) {
            access = new QNetworkAccessManager(this);
            access->setProxyFactory(new UsualWay); // which it owns
            access->setCookieJar(&cookies);
            cookies.setParent(this); // they are for all
        }
        return *access;
    }

    void add(Block block) { // while the mutex is held
        waiting.push_back(std::move(block));
        QCoreApplication::postEvent(this, new QEvent(QEvent::User));
    }

protected:
    void customEvent(QEvent*) override { takeNext()(); }

private:
    Block takeNext() {
        std::lock_guard lock(mutex);
        Block next = std::move(waiting.front());
        waiting.pop_front();
        return next;
    }

    std::deque<Block> waiting;
    QNetworkCookieJar cookies{this};
    QHash<QString, QNetworkAccessManager*> webAccess; // by server
};
Worker* worker = nullptr;

// Runs when the application object goes: transfers on their way are given up, and those who wait for them go
// on.
void end() {
    {
        std::lock_guard lock(mutex);
        ended = true;
        worker->add([] { thread->quit(); }); // after what waits
    }
    thread->wait();
    delete thread;
}

void start() {
    thread = new QThread;
    thread->setObjectName("network");
    worker = new Worker;
    worker->moveToThread(thread);
    QObject::connect(thread, &QThread::finished, worker, &QObject::deleteLater);
    thread->start();
    qAddPostRoutine(end);
}
}

bool NetworkThread::run(Block f) {
    std::lock_guard lock(mutex);
    if (ended) return false;
    if (!thread) start();
    worker->add(std::move(f));
    return true;
}

QNetworkAccessManager& NetworkThread::managerFor(const QUrl& address) {
    return worker->webAccessTo(address.authority(QUrl::FullyEncoded));
}
