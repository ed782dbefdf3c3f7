/*
 * Carries letters between the table and the phones' TCP connections. Each open socket has an entry
 * in `lines`; what arrives goes through read and take to signIn, send or confirmLetter. deliver
 * then gives each signed-in line the unconfirmed letters it has not had yet. Hanging up removes
 * the entry at once, so code that goes through `lines` must expect entries to vanish.
 */
#include "standin/messaging/Relay.h"

#include "standin/StandIn.h"
#include "standin/Topic.h"
#include "standin/messaging/Letters.h"
#include "standin/users/Users.h"

#include <QJsonDocument>
#include <QTcpSocket>

namespace standin {
STANDIN_TABLE(relaySessions, "account TEXT PRIMARY KEY, id INTEGER")
}

namespace {
// 1 << 20 is 1048576 bytes: the most that may be left unread once the complete lines have been
// taken.
constexpr qint64 longestLine = 1 << 20;

QByteArray lineOf(const QJsonObject& object) {
    return QJsonDocument(object).toJson(QJsonDocument::Compact) + '\n';
}

// The world knows the stand-in by an address without a port.
QByteArray addressInside() { return standin::served("/").toUtf8(); }
}

Relay::Relay(StandIn& seller) : seller(seller) {
    connect(&listener, &QTcpServer::newConnection, this, &Relay::accept);
    connect(&watch, &QTimer::timeout, this, &Relay::deliver);
}

Relay::~Relay() { stop(); }

bool Relay::start(quint16 port) { return listener.listen(QHostAddress::LocalHost, port); }

void Relay::stop() {
    listener.close();
    // hangUp erases the entry, so taking the first one again and again comes to an end.
    while (!lines.empty())
        hangUp(lines.begin()->first);
}

void Relay::watchOtherStandIns() { watch.start(200); }

void Relay::accept() {
    while (QTcpSocket* socket = listener.nextPendingConnection()) {
        lines[socket] = {};
        socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
        connect(socket, &QTcpSocket::readyRead, this, [this, socket] { read(socket); });
        connect(socket, &QTcpSocket::disconnected, socket, &QObject::deleteLater);
        // The pointer serves only as a key here; the socket is already being destroyed.
        connect(socket, &QObject::destroyed, this, [this, socket] { lines.erase(socket); });
    }
}

void Relay::read(QTcpSocket* socket) try {
    // take may hang up, so the entry is looked for again before each line. A line that has only
    // partly arrived stays in the socket until its end comes.
    while (lines.contains(socket) && socket->canReadLine()) {
        // Letters are stored with the address that has no port, so that they hold for a relay
        // whose seller has another one. deliverTo puts this seller's address back in.
        const QByteArray line = socket->readLine().replace(seller.address("/").toUtf8(), addressInside());
        take(socket, QJsonDocument::fromJson(line).object());
    }
    if (socket->bytesAvailable() > longestLine) hangUp(socket);
} catch (const standin::Refusal&) {
    hangUp(socket);
}

void Relay::take(QTcpSocket* socket, const QJsonObject& line) {
    const QString op = line["op"].toString(), account = lines[socket].account;
    if (account.isEmpty() && op == "signIn")
        return signIn(socket, line["account"].toString(), line["password"].toString());
    // Before the sign-in any other op ends the connection; after it, an unknown op is ignored. A
    // confirmation counts only for letters to the line's own account.
    if (account.isEmpty()) return hangUp(socket, {{"op", "refused"}, {"reason", "请先登录"}});
    if (op == "send") return send(socket, line);
    if (op == "confirm") standin::confirmLetter(seller.world(), account, line["id"].toString());
}

void Relay::signIn(QTcpSocket* socket, const QString& account, const QString& password) {
    standin::World& world = seller.world();
    const qint64 user = standin::ownerOfImAccount(world, account);
    if (!user || password != standin::imPasswordOf(world, user))
        return hangUp(socket, {{"op", "refused"}, {"reason", "账号或密码不正确"}});
    // The session must be in both places before deliver runs, or deliverTo would end this new line
    // too. lastDelivered starts at 0, so whatever was never confirmed comes again.
    lines[socket] = {account, world.newId()};
    world.replace("relaySessions", {{"account", account}, {"id", lines[socket].session}});
    socket->write(lineOf({{"op", "welcome"}}));
    // This serves all lines, and so also ends an older one of the same account.
    deliver();
    socket->write(lineOf({{"op", "endOfWaiting"}}));
    socket->flush();
}

void Relay::send(QTcpSocket* socket, const QJsonObject& message) {
    standin::World& world = seller.world();
    const standin::Letter letter{message["id"].toString(), lines[socket].account, message["to"].toString(),
                                 message["body"].toString(), message["ext"].toObject()};
    if (letter.key.isEmpty() || !standin::ownerOfImAccount(world, letter.to)) {
        socket->write(lineOf({{"op", "notSent"}, {"id", letter.key}, {"reason", "对方的账号不存在"}}));
    } else {
        // The search for an earlier letter and the insertion form one transaction. A phone that
        // repeats an id gets "sent" again, but no second letter is stored.
        world.transaction([&] { standin::postLetter(world, letter); });
        socket->write(lineOf({{"op", "sent"}, {"id", letter.key}}));
    }
    deliver();
}

void Relay::deliver() {
    // The loop runs over a copy, because hangUp erases from `lines`. A refusal ends only the line
    // it concerns.
    for (const auto& [socket, line] : std::map(lines))
        try {
            if (!line.account.isEmpty()) deliverTo(socket);
        } catch (const standin::Refusal&) {
            hangUp(socket);
        }
}

void Relay::deliverTo(QTcpSocket* socket) {
    standin::World& world = seller.world();
    Line& line = lines[socket];
    if (world.number("SELECT id FROM relaySessions WHERE account = ?", {line.account}) != line.session)
        return hangUp(socket, {{"op", "elsewhere"}});
    for (const standin::Row& letter : standin::waitingLetters(world, line.account, line.lastDelivered)) {
        // This moves on when a letter is written, not when it is confirmed: after letters 5 and 8
        // the next call asks for ids above 8.
        line.lastDelivered = letter.number("id");
        QByteArray text = lineOf({{"op", "message"},
                                  {"id", letter["name"]},
                                  {"from", letter["sender"]},
                                  {"to", letter["receiver"]},
                                  {"body", letter["body"]},
                                  {"ext", letter.parsed("ext")},
                                  {"time", letter["created"]}});
        socket->write(text.replace(addressInside(), seller.address("/").toUtf8()));
    }
    socket->flush();
}

void Relay::hangUp(QTcpSocket* socket, const QJsonObject& lastWords) {
    lines.erase(socket);
    // This cuts only the connections to the relay; the socket's own deleteLater stays and frees
    // it. Without last words it is aborted at once, otherwise disconnectFromHost first lets them
    // go out.
    socket->disconnect(this);
    if (lastWords.isEmpty()) return socket->abort();
    socket->write(lineOf(lastWords));
    socket->flush();
    socket->disconnectFromHost();
}

#include "moc_Relay.cpp"
