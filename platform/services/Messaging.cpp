/*
 * Keeps one socket to the service and exchanges JSON objects with it, one to a line. Signing in or
 * sending opens the socket; "welcome" lets queued messages go out, and "endOfWaiting" completes
 * the sign-in task. `attempt` and `unanswered` hold the tasks that are owed an answer, and while
 * there are some a timer watches for silence. A lost connection fails them and plans another
 * attempt, whereas giving up the account also ends the attempts. Both ways lead through close,
 * which clears the state before it calls anyone back.
 */
#include "platform/services/Messaging.h"

#include <QJsonDocument>
#include <QNetworkProxy>
#include <QTcpSocket>
#include <QUuid>

namespace {
const QString messagingDomain = "Messaging";
constexpr int answerPatience = 30'000; // milliseconds
constexpr int longestPause = 16;       // seconds between two attempts
constexpr int mostAtOnce = 200;        // messages, so that a flood leaves the window its turns

ServiceMessage messageOfLine(const QJsonObject& line) {
    const qint64 time = line["time"].toInteger();
    // A missing time reads as 0 and gives an invalid date rather than 1970.
    return {line["id"].toString(),
            line["from"].toString(),
            line["to"].toString(),
            line["body"].toString(),
            line["ext"].toObject().toVariantMap(),
            time ? QDateTime::fromMSecsSinceEpoch(time) : QDateTime()};
}

Error refusalOfLine(const QJsonObject& line) {
    return {messagingDomain, Messaging::Refused, line["reason"].toString()};
}
}

Error Messaging::notConnected() { return {messagingDomain, NotConnected, "连接失败"}; }

Messaging& Messaging::shared() {
    static auto* client = new Messaging;
    return *client;
}

Messaging::Messaging() {
    patience.setSingleShot(true);
    // Silence for the whole wait counts as a lost connection.
    connect(&patience, &QTimer::timeout, this, &Messaging::loseConnection);
}

Messaging::~Messaging() {
    // Cleared first, for logOff fails the open tasks and would otherwise call the delegate during
    // destruction.
    delegate = nullptr;
    logOff();
}

void Messaging::start(const QString& hostAndPort, const QString& appKey, const QString& pushCertificate) {
    // The slashes make QUrl read host and port; without them "host:80" would have "host" as its
    // scheme. A missing port is -1, which signIn turns down.
    address = QUrl("//" + hostAndPort);
    application = {{"appKey", appKey}, {"pushCertificate", pushCertificate}};
}

void Messaging::applicationWillEnterForeground() {
    // Doesn't sit out the pause before the next planned attempt.
    if (!account_.isEmpty() && !socket) connectNow();
}

AsyncTask<> Messaging::signIn(const QString& account, const QString& password) {
    // The same account and password keep the present connection or attempt; others end it and fail
    // its tasks.
    if (account != account_ || password != this->password) logOff();
    if (address.port() < 0 || account.isEmpty()) return AsyncTask<>::withError(notConnected());
    account_ = account;
    this->password = password;
    if (!socket) connectNow();
    // A call during an attempt shares that attempt's task. With none under way the client is
    // already signed in, and the task is complete at once.
    return attempt.value_or(AsyncTask<>::withValue({}));
}

void Messaging::logOff() { giveUpAccount(notConnected()); }

AsyncTask<> Messaging::send(ServiceMessage message) {
    if (account_.isEmpty()) return AsyncTask<>::withError(notConnected());
    // takeOutcome finds the message by this id, so it can't stay empty.
    if (message.id.isEmpty()) message.id = QUuid::createUuid().toString(QUuid::Id128);
    const AsyncTask<> task;
    unanswered << Outgoing{message, task};
    // Otherwise it waits in `unanswered` until takeWelcome transmits it.
    if (connected) transmit(message);
    if (!socket) connectNow();
    watchPatience();
    return task;
}

void Messaging::confirm(const ServiceMessage& received) {
    if (connected) write({{"op", "confirm"}, {"id", received.id}});
}

void Messaging::connectNow() {
    // A planned attempt that still fired would put a second socket in place of this one.
    nextAttempt.cancel();
    attempt.emplace();
    socket = new QTcpSocket(this);
    socket->setProxy(QNetworkProxy::NoProxy);
    connect(socket, &QTcpSocket::connected, this, [this] {
        socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
        socket->setSocketOption(QAbstractSocket::KeepAliveOption, 1);
        write(
            {{"op", "signIn"}, {"account", account_}, {"password", password}, {"application", application}});
    });
    connect(socket, &QTcpSocket::readyRead, this, &Messaging::read);
    // Later, for a failure can be known before the call that caused it has returned.
    const auto lose = [this, failed = QPointer(socket)] {
        // By now the socket may be closed or replaced, and its late error must not end the new
        // connection.
        if (failed && failed == socket) loseConnection();
    };
    connect(socket, &QTcpSocket::errorOccurred, this, lose, Qt::QueuedConnection);
    socket->connectToHost(address.host(), quint16(address.port()));
    watchPatience();
}

void Messaging::write(const QJsonObject& line) {
    socket->write(QJsonDocument(line).toJson(QJsonDocument::Compact) + '\n');
    socket->flush();
}

void Messaging::transmit(const ServiceMessage& message) {
    write({{"op", "send"},
           {"id", message.id},
           {"to", message.to},
           {"body", message.body},
           {"ext", QJsonObject::fromVariantMap(message.ext)}});
}

void Messaging::read() {
    // take() can close the connection, so the socket is tested before each line. An incomplete
    // line stays in the buffer until its rest arrives.
    while (socket && socket->canReadLine())
        take(QJsonDocument::fromJson(socket->readLine()).object());
    if (!handsOverMore) handOverMessages();
    // Something has come, so whatever is still owed gets the full 30 seconds again.
    patience.stop();
    watchPatience();
}

void Messaging::take(const QJsonObject& line) {
    const QString op = line["op"].toString();
    if (op == "welcome") return takeWelcome();
    if (op == "refused") return giveUpAccount(refusalOfLine(line));
    if (op == "endOfWaiting") return takeEndOfWaiting();
    if (op == "sent") return takeOutcome(line["id"].toString(), {});
    if (op == "notSent") return takeOutcome(line["id"].toString(), refusalOfLine(line));
    if (op == "message") return arrived.append(messageOfLine(line));
    if (op != "elsewhere") return;
    // Before the delegate hears of it, so that a sign-in it starts isn't logged off again.
    logOff();
    if (delegate) delegate->didLoginFromOtherDevice();
}

void Messaging::takeWelcome() {
    signedIn = connected = true;
    failedAttempts = 0;
    for (const Outgoing& outgoing : unanswered)
        transmit(outgoing.message);
}

void Messaging::takeEndOfWaiting() {
    // Emptied first, since handOverMessages holds everything back while an attempt is set. The
    // first batch thus reaches the delegate before the sign-in task completes.
    auto ended = std::exchange(attempt, std::nullopt);
    handOverMessages();
    if (ended) ended->complete();
}

void Messaging::handOverMessages() {
    handsOverMore = false;
    if (attempt || arrived.isEmpty()) return;
    // 450 messages go out as 200, 200 and 50, each batch in its own turn of the main queue, and
    // then the delegate hears that they are finished. Meanwhile `handsOverMore` keeps read() from
    // handing over in between.
    const QList<ServiceMessage> messages = arrived.first(std::min<qsizetype>(arrived.size(), mostAtOnce));
    arrived.remove(0, messages.size());
    if (delegate) delegate->didReceiveMessages(messages);
    handsOverMore = !arrived.isEmpty();
    if (handsOverMore) return mainQueue(this, [this] { handOverMessages(); });
    if (delegate) delegate->didFinishReceivingMessages();
}

void Messaging::takeOutcome(const QString& id, const Error& error) {
    for (qsizetype i = 0; i < unanswered.size(); ++i)
        if (unanswered[i].message.id == id) return end(unanswered.takeAt(i), error);
}

void Messaging::loseConnection() {
    // The pauses are 1, 2, 4, 8 and then 16 seconds. The inner limit keeps the shift within an
    // int.
    const int pause = std::min(1 << std::min(failedAttempts++, 8), longestPause);
    // Planned before close, whose callbacks may log off or connect and must find it there to
    // cancel.
    nextAttempt = mainQueueAfter(pause, this, [this] { connectNow(); });
    close(notConnected());
}

void Messaging::giveUpAccount(const Error& error) {
    account_.clear();
    password.clear();
    signedIn = false;
    failedAttempts = 0;
    nextAttempt.cancel();
    close(error);
}

void Messaging::close(const Error& error) {
    if (QTcpSocket* closed = std::exchange(socket, nullptr)) {
        // Disconnected before the abort, whose signals would otherwise come back here. Deletion
        // waits because the socket may be the one calling.
        closed->disconnect(this);
        closed->abort();
        closed->deleteLater();
    }
    connected = false;
    arrived.clear();
    // Both are moved out before any callback, so that a sign-in or message started from one isn't
    // failed along with the old ones.
    auto failed = std::exchange(attempt, std::nullopt);
    const QList<Outgoing> unsent = std::exchange(unanswered, {});
    watchPatience();
    if (failed) failed->fail(error);
    for (const Outgoing& outgoing : unsent)
        end(outgoing, error);
}

void Messaging::end(Outgoing outgoing, const Error& error) {
    if (delegate) delegate->didSendMessage(outgoing.message, error);
    error ? outgoing.task.fail(error) : outgoing.task.complete();
}

// Only a connection that owes an answer is work under way.
void Messaging::watchPatience() {
    if (!attempt && unanswered.isEmpty()) {
        activity.reset();
        return patience.stop();
    }
    if (!activity) activity.emplace();
    // A running timer isn't restarted, so further messages don't prolong the wait for an earlier
    // one.
    if (!patience.isActive()) patience.start(answerPatience);
}

#include "moc_Messaging.cpp"
