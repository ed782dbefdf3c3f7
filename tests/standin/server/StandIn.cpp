/*
 * Decides how a request is answered: by the raw answer if one is set, by a cover or a file when it
 * names no action, by a book's file for a download, and otherwise by JSON. The functions for
 * actions stand in one table for the whole process, filled during static initialization, while
 * replies, state and received requests belong to one StandIn.
 */
#include "tests/standin/server/StandIn.h"

#include "tests/standin/server/Cover.h"
#include "tests/standin/server/FileAnswers.h"

#include <QDateTime>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QJsonArray>
#include <QJsonDocument>

namespace {
const QStringList downloads{"downloadMediaWhole", "downloadMedia", "downloadMediaBatch", "downloadIapMedia"};

// The table is created at its first use, so the registrations in other .cpp files find it whatever
// order their static variables are initialized in.
QMap<QString, StandIn::Action>& actions() {
    static QMap<QString, StandIn::Action> all;
    return all;
}

ServerAnswer answerWithJson(const QJsonObject& object) {
    return {200, {{"Content-Type", "application/json"}}, QJsonDocument(object).toJson()};
}

std::optional<QJsonObject> storedData(const QString& action) {
    QFile file(StandIn::folder() + "/answers/" + QFileInfo(action).fileName() + ".json");
    if (!file.open(QIODevice::ReadOnly)) return {};
    QJsonParseError error;
    const auto document = QJsonDocument::fromJson(file.readAll(), &error);
    // A file that does not parse still counts as an answer, with empty data; the warning is the
    // only sign of it.
    if (error.error) qWarning("%s: %s", qPrintable(file.fileName()), qPrintable(error.errorString()));
    return document.object();
}
}

bool StandIn::add(const QString& action, Action f) {
    actions()[action] = f;
    // The value serves the macro, which needs something to initialize its static variable with;
    // the registration happens as a side effect.
    return true;
}

QString StandIn::folder() { return QStringLiteral(STANDIN_FOLDER); }

// The handler holds this pointer, so a StandIn must stay where it is for as long as the server may
// call it.
StandIn::StandIn() : server([this](const ServerRequest& request) { return answer(request); }) {}

QString StandIn::address(const QString& path) const {
    return "http://127.0.0.1:" + QString::number(server.port()) + path;
}

void StandIn::setReply(const QString& action, const Reply& reply) { replies[action] = reply; }

QList<ServerRequest> StandIn::requests(const QString& action) const {
    QList<ServerRequest> wanted;
    for (const ServerRequest& request : received)
        if (action.isEmpty() || request.parameter("action") == action) wanted << request;
    return wanted;
}

ServerAnswer StandIn::answer(const ServerRequest& request) {
    // Recorded before the answer is chosen, so requests() also knows those that got the raw
    // answer.
    received << request;
    if (rawAnswer) return *rawAnswer;
    const QString action = request.parameter("action");
    if (action.isEmpty() && isCover(request.path)) return drawnCover(request.path);
    if (action.isEmpty())
        return answerWithFile(folder() + "/files" + QDir::cleanPath('/' + request.path), request);
    // A reply set by a test goes before the book's file, which lets a test make a download fail.
    if (!downloads.contains(action) || replies.contains(action))
        return answerWithJson(envelope(action, request));

    const QString file = bookFile(folder() + "/books", request);
    // Without a file, a download is answered like an ordinary action, so the client gets a status
    // in JSON.
    if (file.isEmpty()) return answerWithJson(envelope(action, request));
    ServerAnswer answer = answerWithFile(file, request);
    // Replaces the type that answerWithFile derived from the file; an .epub or .html is sent as
    // plain bytes.
    answer.headers["Content-Type"] = file.endsWith(".zip") ? "application/zip" : "application/octet-stream";
    answer.headers["Content-Disposition"] = "attachment; filename=" + QFileInfo(file).fileName().toUtf8();
    answer.headers["statusCode"] = "0";
    return answer;
}

QJsonObject StandIn::envelope(const QString& action, const ServerRequest& request) {
    // Needs this-> because the variable of the same name already hides the method here.
    const Reply reply = this->reply(action, request);
    return {{"status", QJsonObject{{"code", reply.code}, {"message", reply.message}}},
            {"systemDate", QDateTime::currentMSecsSinceEpoch()},
            {"data", reply.data}};
}

StandIn::Reply StandIn::reply(const QString& action, const ServerRequest& request) {
    // The order is the precedence: what a test has set, then a function, then a stored file. An
    // action with none of them gets 404 and a warning.
    if (replies.contains(action)) return replies[action];
    if (const Action f = actions().value(action)) return f(*this, request);
    if (const auto data = storedData(action)) return {*data};
    qWarning("no answer for the action %s", qPrintable(action));
    return {{}, 404, "没有这个接口"};
}
