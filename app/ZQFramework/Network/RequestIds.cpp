/*
 * Gives a deed the same id at each try for as long as it counts as unanswered. The open ids lie in
 * the user defaults, in one map from a name or a digest to the id, the time of the first try and
 * whether it was named. withRequestId looks there before it makes a new id; takeAnswer, end and
 * the two forget functions take entries out. setUser has to come before them, since the user's id
 * begins each key.
 */
#include "app/ZQFramework/Network/RequestIds.h"

#include "platform/core/Now.h"
#include "platform/core/UserDefaults.h"

#include <QCryptographicHash>
#include <QJsonDocument>
#include <QJsonObject>
#include <QUuid>

namespace {
const QString requestIdKey = "requestId";
const QString unansweredKey = "unansweredRequests"; // their ids and times, by their names or what they say
constexpr double timeToRepeat = 3600;               // what has no name

QString currentUser;
QString usersOwn(const QString& name) { return currentUser + ' ' + name; }

QString digestOf(const QVariantMap& parameters) {
    // The keys are sorted, so the order in which parameters were added does not change the digest.
    const QByteArray text = QJsonDocument(QJsonObject::fromVariantMap(parameters)).toJson();
    return usersOwn(QCryptographicHash::hash(text, QCryptographicHash::Sha256).toHex());
}

template <typename Condition>
QVariantMap unansweredWithout(Condition isOver) {
    QVariantMap requests = UserDefaults::standard().dictionary(unansweredKey);
    // Works on a copy: nothing is gone from the settings until the caller writes the result back.
    requests.removeIf([&](QVariantMap::iterator each) { return isOver(each->toMap()); });
    return requests;
}

// An answer may also come from a server on the way that has given up waiting. And a refusal is none to an
// earlier try, which may have arrived.
bool isDone(const QByteArray& body) {
    const QJsonValue status = QJsonDocument::fromJson(body)["status"];
    // Going through text lets both the number 0 and the text "0" count as done.
    return status.isObject() && status["code"].toVariant().toString() == "0";
}
}

void RequestIds::setUser(const QString& pubId) { currentUser = pubId; }

QString RequestIds::make() { return QUuid::createUuid().toString(QUuid::Id128); }

QVariantMap withRequestId(QVariantMap parameters, const QString& deed) {
    // The id is taken out before the digest is made. Otherwise the same words with another id
    // would count as another deed.
    const QString draftsId = parameters.take(requestIdKey).toString(), digest = digestOf(parameters);
    const QString name = deed.isEmpty() ? digest : usersOwn(deed);
    const double now = secondsSince1970();
    QVariantMap requests = unansweredWithout([now](const QVariantMap& request) {
        const double age = std::abs(now - request["time"].toDouble()); // the clock may have been set back
        return !request["hasName"].toBool() && age > timeToRepeat;
    });
    const auto known = [&](const QString& name) { return requests.value(name).toMap()["id"].toString(); };
    // The order decides which id wins: the one stored for the same words, the given one, the one
    // stored under the name, a new one. If a text was sent with draft id A and is written again as
    // draft B within the hour, it goes out as A.
    QString id = known(digest); // whoever hears that it has failed may also write the same words once more
    if (id.isEmpty()) id = draftsId;
    if (id.isEmpty()) id = known(name);
    if (id.isEmpty()) id = RequestIds::make();
    // A known entry is left as it is, so the hour counts from the first try and not from the
    // latest.
    if (known(name).isEmpty()) {
        requests[name] = QVariantMap{{"id", id}, {"time", now}, {"hasName", !deed.isEmpty()}};
        UserDefaults::standard().set(unansweredKey, requests);
    }
    parameters[requestIdKey] = id;
    return parameters;
}

void RequestIds::forget(const QVariantMap& parameters) {
    QVariantMap requests = UserDefaults::standard().dictionary(unansweredKey);
    // Wants the parameters as they were before withRequestId added the id, for with it the digest
    // is another. Named deeds are not found this way.
    if (requests.remove(digestOf(parameters))) UserDefaults::standard().set(unansweredKey, requests);
}

void RequestIds::forgetThoseNamed(const QString& beginning) {
    QVariantMap requests = UserDefaults::standard().dictionary(unansweredKey);
    const auto isMeant = [&](QVariantMap::iterator each) {
        return each.key().startsWith(usersOwn(beginning));
    };
    if (requests.removeIf(isMeant)) UserDefaults::standard().set(unansweredKey, requests);
}

void RequestIds::takeAnswer(const QVariantMap& parameters, const QByteArray& body) {
    const QVariant id = parameters.value(requestIdKey);
    if (id.isValid() && isDone(body)) end(id.toString());
}

void RequestIds::end(const QString& id) {
    UserDefaults::standard().set(unansweredKey, unansweredWithout([&](const QVariantMap& request) {
                                     const QString known = request["id"].toString();
                                     // Ending "abc" also ends "abc-2", but not "abcd".
                                     return known == id || known.startsWith(id + '-');
                                 }));
}
