#include "platform/core/HomeOwner.h"

#include "platform/core/Log.h"
#include "platform/core/Queue.h"
#include "platform/core/Sandbox.h"

#include <QElapsedTimer>
#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>
#include <QLocalServer>
#include <QLocalSocket>
#include <QPointer>
#include <QThread>

#include <fcntl.h>
#include <sys/file.h>

namespace {
constexpr int ownersPatience = 20'000, connecting = 1000, betweenTries = 50; // milliseconds

QLocalServer* laterStarts = nullptr;

// The system knows sockets by a hundred letters at most, and the path of a home may have more. So the folder
// goes by its number in this process.
QString doorOfHome() {
    static const int folder =
        ::open(QFile::encodeName(Sandbox::library()).constData(), O_PATH | O_DIRECTORY | O_CLOEXEC);
    return QString("/proc/self/fd/%1/Velmora.socket").arg(folder);
}

// The lock goes with the process, however that ends. A home that can't be written to has other troubles.
bool lockHome() {
    static const int file = ::open(QFile::encodeName(Sandbox::library() + "/Velmora.lock").constData(),
                                   O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    return file < 0 || ::flock(file, LOCK_EX | LOCK_NB) == 0;
}

QByteArray lineOf(const QVariantMap& map) {
    return QJsonDocument(QJsonObject::fromVariantMap(map)).toJson(QJsonDocument::Compact) + '\n';
}

QVariantMap mapIn(QLocalSocket& socket) {
    return QJsonDocument::fromJson(socket.readLine()).object().toVariantMap();
}

// Nothing when the owner has ended, or doesn't listen yet.
std::optional<QString> askOwner(const QVariantMap& request) {
    QLocalSocket owner;
    owner.connectToServer(doorOfHome());
    if (!owner.waitForConnected(connecting)) return {};
    owner.write(lineOf(request));
    while (!owner.canReadLine()) {
        if (!owner.waitForReadyRead(ownersPatience)) return {};
    }
    return mapIn(owner).value("objection").toString();
}

void serve(QLocalSocket* later, const HomeOwner::Answer& answer) {
    QObject::connect(later, &QLocalSocket::disconnected, later, &QObject::deleteLater);
    QObject::connect(later, &QLocalSocket::readyRead, later, [later, answer] {
        if (!later->canReadLine()) return;
        mainQueue(nullptr, [later = QPointer(later), request = mapIn(*later), answer] {
            const QString objection = answer(request);
            if (later) later->write(lineOf({{"objection", objection}}));
        });
    });
}
}

std::optional<QString> HomeOwner::takeHomeOrHandOver(const QVariantMap& request) {
    QElapsedTimer time;
    time.start();
    while (!lockHome()) {
        if (const auto objection = askOwner(request)) return objection;
        if (time.elapsed() > ownersPatience)
            return "Velmora is running in " + Sandbox::home() + " already, and doesn't answer";
        QThread::msleep(betweenTries);
    }
    return {};
}

void HomeOwner::answerLaterStarts(const Answer& answer) {
    answerNoMore();
    QLocalServer::removeServer(doorOfHome()); // of an owner that was killed
    laterStarts = new QLocalServer;
    laterStarts->setSocketOptions(QLocalServer::UserAccessOption);
    QObject::connect(laterStarts, &QLocalServer::newConnection, laterStarts, [answer] {
        while (QLocalSocket* later = laterStarts->nextPendingConnection())
            serve(later, answer);
    });
    if (!laterStarts->listen(doorOfHome()))
        LogWarning("Later starts can't hand over what they open: %1", laterStarts->errorString());
}

void HomeOwner::answerNoMore() { delete std::exchange(laterStarts, nullptr); }
