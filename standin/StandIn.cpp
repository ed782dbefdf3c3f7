/*
 * Answers requests from the handlers that topics have registered, from a world that holds the
 * state, and from replies that tests have set. Network requests enter at answer(), which passes
 * them to answerAction() when they name an action and else to answerPath(); ask() goes straight to
 * reply(). Handlers run inside inOneTransaction() and refuse by throwing a Refusal, which these
 * functions catch and turn into an answer. The relay delivers its messages after that, when the
 * transactions are over.
 */
#include "standin/StandIn.h"

#include "platform/core/Log.h"
#include "standin/core/Registry.h"
#include "standin/core/Repetitions.h"
#include "standin/users/Sessions.h"

#include <QCoreApplication>
#include <QDir>
#include <QJsonDocument>

using standin::Call;
using standin::Refusal;
using standin::Registry;

namespace {
// Tells which bodies may have addresses replaced. In a picture or an archive, a change of length
// would spoil the content.
bool isText(const ServerAnswer& answer) {
    const QByteArray type = answer.headers.value("Content-Type");
    return answer.status == 200 && (type.startsWith("text/") || type == "application/json");
}

// The longest one that fits.
QString beginningOf(const QString& path) {
    QString best;
    // The last fit wins. That is the longest as long as the keys come sorted: "/a/" stands before
    // "/a/b/".
    for (const QString& beginning : Registry::shared().paths.keys())
        if (path.startsWith(beginning)) best = beginning;
    return best;
}

// "/topic/name" is the file "topic/files/name".
ServerAnswer answerWithTopicFile(const ServerRequest& request) {
    // Cleaning turns "/a/../b" into "/b"; a path that still climbs above the root gets a 404.
    // "/books/covers/1.png" leads to "books/files/covers/1.png".
    const QString path = QDir::cleanPath('/' + request.path);
    if (path.contains("/..")) return {404, {}, "no such file"};
    const QString name = path.section('/', 1, 1) + "/files/" + path.section('/', 2);
    return standin::answerWithFile(standin::topicPath(name), request);
}

template <typename Answer>
Answer inOneTransaction(Answer (*handler)(standin::World&, Call&), Call& call) {
    call.world.transaction([&] { // of its own: it holds though the request is refused
        for (const auto deadline : Registry::shared().deadlines)
            deadline(call.world);
    });
    Answer answer;
    call.world.transaction([&] { answer = handler(call.world, call); });
    return answer;
}
}

QString StandIn::folder() { return QCoreApplication::applicationDirPath() + "/topics"; }

StandIn::StandIn(const QString& stateFolder)
    : server([this](const ServerRequest& request) { return answer(request); }), stateFolder(stateFolder) {}

// Stands here because the header just declares World, and the unique_ptr needs the whole class to
// delete it.
StandIn::~StandIn() = default;

QString StandIn::address(const QString& path) const {
    return "http://127.0.0.1:" + QString::number(server.port()) + path;
}

standin::World& StandIn::world() {
    if (!madeWorld) madeWorld = std::make_unique<standin::World>(stateFolder);
    return *madeWorld;
}

QString StandIn::tokenOf(qint64 user) { return standin::openSession(world(), user); }

// Takes a shorter way than a network request: it isn't recorded, `rawAnswer` and `distort` have no
// effect, and addresses stay as the world has them. Replies from setReply() do count. With a user,
// each call opens another session.
StandIn::Reply StandIn::ask(const QString& action, QVariantMap parameters, qint64 user) {
    parameters["action"] = action;
    if (user) parameters["token"] = tokenOf(user);
    const Reply answer = reply({.method = "POST", .path = "/api", .parameters = parameters});
    relay.deliver();
    return answer;
}

QList<ServerRequest> StandIn::requests(const QString& action) const {
    QList<ServerRequest> wanted;
    for (const ServerRequest& request : received)
        if (action.isEmpty() || request.parameter("action") == action) wanted << request;
    return wanted;
}

ServerAnswer StandIn::answer(const ServerRequest& sent) {
    // Recorded before the addresses are replaced, so tests see what was really sent.
    if (recordsRequests) received << sent;
    if (rawAnswer) return *rawAnswer;

    // The world knows the stand-in by an address without a port.
    const QString inside = standin::served("/"), outside = address("/");
    // Both forms end in a slash, so the port has to match as a whole: 80 isn't found in 8080.
    ServerRequest request = sent;
    for (QVariant& value : request.parameters)
        if (value.typeId() == QMetaType::QString) value = value.toString().replace(outside, inside);
    // The action decides and not the path, so a request that names one is never taken for a file.
    const QString action = request.parameter("action"); // "none" when the application asks for a web page
    ServerAnswer answer = action.isEmpty() || action == "none" ? answerPath(request) : answerAction(request);
    relay.deliver();
    if (isText(answer)) answer.body.replace(inside.toUtf8(), outside.toUtf8());
    for (QByteArray& value : answer.headers)
        value.replace(inside.toUtf8(), outside.toUtf8());
    return answer;
}

ServerAnswer StandIn::answerPath(const ServerRequest& request) try {
    const QString beginning = beginningOf(request.path);
    if (beginning.isEmpty()) return answerWithTopicFile(request);
    Call call(world(), request);
    call.rest = request.path.mid(beginning.size());
    return inOneTransaction(Registry::shared().paths[beginning], call);
} catch (const Refusal& refusal) {
    using namespace standin::Status;
    // A page gets the refusal as an HTTP status. Refused actions differ: they answer 200, with the
    // code inside the JSON.
    const int status = refusal.code == Fault                              ? 500
                       : refusal.code == Gone || refusal.code == NotFound ? 404
                                                                          : 403;
    return {status, {{"Content-Type", "text/plain; charset=utf-8"}}, refusal.message.toUtf8()};
}

ServerAnswer StandIn::answerAction(const ServerRequest& request) try {
    const QString action = request.parameter("action");
    // What a test has set goes first: a reply, then a file, and then the registered download. All
    // other names go on to reply(), so `download` isn't null when it is called below.
    if (replies.contains(action)) return answerWith(replies[action]);
    const auto download = Registry::shared().downloads.value(action);
    if (!download && !files.contains(action)) return answerWith(reply(request));

    Call call(world(), request);
    ServerAnswer answer = files.contains(action)
                              ? standin::answerWithBytes(files[action], "application/octet-stream", request)
                              : inOneTransaction(download, call);
    // A file has no JSON around it that could hold a status, so a header tells of the success.
    if (!answer.headers.contains("statusCode")) answer.headers["statusCode"] = "0";
    return answer;
} catch (const Refusal& refusal) {
    return answerWith({refusal.data, refusal.code, refusal.message});
}

StandIn::Reply StandIn::reply(const ServerRequest& request) try {
    const Registry& registry = Registry::shared();
    const QString name = request.parameter("action");
    // Needed here too, since ask() and replyToEach() don't pass through answerAction().
    if (replies.contains(name)) return replies[name];
    if (name == "multiAction") return replyToEach(request);
    if (!registry.actions.contains(name)) {
        LogError("the stand-in has no action %1", name);
        return {{}, standin::Status::NotFound, "没有这个接口"};
    }
    Call call(world(), request);
    const QJsonObject data = inOneTransaction(standin::answerOnce, call);
    return {.data = data, .beside = call.beside};
} catch (const Refusal& refusal) {
    return {refusal.data, refusal.code, refusal.message};
}

// Several actions in one request; each one's answer stands below its name.
StandIn::Reply StandIn::replyToEach(const ServerRequest& request) {
    const QJsonArray entries = Call(world(), request).json("field")["noDependActions"].toArray();
    QJsonObject results;
    for (const QJsonValue entry : entries) {
        const QString action = entry["action"].toString();
        // Each entry starts from the shared parameters, such as the token, and its own replace
        // them. The batch's "field" has to go before these are added, as an entry may bring a
        // "field" itself. The action is set last, so that no parameter can change it.
        ServerRequest single = request;
        single.parameters.remove("field");
        single.parameters.insert(entry["params"].toObject().toVariantMap());
        single.parameters["action"] = action;
        // Each entry has its own transaction and status, so a refused one doesn't undo the others.
        // A batch within the batch is left out. When a name comes twice, both run and the later
        // answer stays.
        if (action != "multiAction") results[action] = envelope(reply(single));
    }
    return {{{"result", results}}};
}

QJsonObject StandIn::envelope(const Reply& reply) {
    return standin::joined({{"status", QJsonObject{{"code", reply.code}, {"message", reply.message}}},
                            {"systemDate", world().now()},
                            {"data", reply.data}},
                           reply.beside);
}

ServerAnswer StandIn::answerWith(const Reply& reply) {
    QJsonObject answer = envelope(reply);
    // Called once for the whole answer, so for a batch it sees all results together.
    if (distort) distort(answer);
    const QByteArray text = QJsonDocument(answer).toJson(QJsonDocument::Compact);
    return {200, {{"Content-Type", "application/json"}}, text};
}
