#include "app/ZQFramework/Network/RequestIds.h"

#include "platform/core/Now.h"
#include "platform/core/UserDefaults.h"

#include <QCryptographicHash>
#include <QJsonDocument>
#include <QJsonObject>
#include <QUuid>

namespace {
const QString requestIdKey = "requestId";
const QString unansweredKey = "unansweredRequests"; // their ids and times, by what they say
constexpr double timeToRepeat = 3600;               // later it is meant anew

QString digestOf(const QVariantMap& parameters) {
    const QByteArray text = QJsonDocument(QJsonObject::fromVariantMap(parameters)).toJson();
    return QCryptographicHash::hash(text, QCryptographicHash::Sha256).toHex();
}

template <typename Condition>
QVariantMap unansweredWithout(Condition isOver) {
    QVariantMap requests = UserDefaults::standard().dictionary(unansweredKey);
    requests.removeIf([&](QVariantMap::iterator each) { return isOver(each->toMap()); });
    return requests;
}

// An answer may also come from a server on the way that has given up waiting.
bool isFromSeller(const QByteArray& body) { return QJsonDocument::fromJson(body)["status"].isObject(); }
}

QVariantMap withRequestId(QVariantMap parameters) {
    const double now = secondsSince1970();
    QVariantMap requests = unansweredWithout([now](const QVariantMap& request) {
        return std::abs(now - request["time"].toDouble()) > timeToRepeat; // the clock may have been set back
    });
    const QString digest = digestOf(parameters);
    if (!requests.contains(digest))
        requests[digest] = QVariantMap{{"id", QUuid::createUuid().toString(QUuid::Id128)}, {"time", now}};
    UserDefaults::standard().set(unansweredKey, requests);
    parameters[requestIdKey] = requests[digest].toMap()["id"];
    return parameters;
}

void RequestIds::forget(const QVariantMap& parameters) {
    QVariantMap requests = UserDefaults::standard().dictionary(unansweredKey);
    if (requests.remove(digestOf(parameters))) UserDefaults::standard().set(unansweredKey, requests);
}

void RequestIds::takeAnswer(const QVariantMap& parameters, const QByteArray& body) {
    const QVariant id = parameters.value(requestIdKey);
    if (!id.isValid() || !isFromSeller(body)) return;
    UserDefaults::standard().set(
        unansweredKey, unansweredWithout([&](const QVariantMap& request) { return request["id"] == id; }));
}
