/*
 * Wraps what the application shows as a letter for postLetter: the whole message becomes one
 * compact JSON text under "zqim" in the letter's ext, while its body is only "alert". sendCustom
 * writes from the seller's account and sendChat from a user's, and both end in postMessage.
 */
#include "standin/messaging/Custom.h"

#include "standin/messaging/Letters.h"
#include "standin/users/Sessions.h"
#include "standin/users/Users.h"

#include <QJsonDocument>
#include <QUuid>

namespace standin {
namespace {
QString jsonText(const QJsonValue& value) {
    return (value.isArray() ? QJsonDocument(value.toArray()) : QJsonDocument(value.toObject()))
        .toJson(QJsonDocument::Compact);
}

void postMessage(World& world, const QString& from, qint64 to, const QJsonObject& message) {
    if (isGuest(world, to)) return;
    // postLetter drops a letter whose sender and key it already has. A fresh random key makes each
    // call a new letter, so calling twice posts twice.
    const QString key = QUuid::createUuid().toString(QUuid::Id128);
    postLetter(world, {key, from, imAccountOf(to), "alert", {{"zqim", jsonText(message)}}});
}
}

void sendCustom(World& world, qint64 user, const QString& type, const QJsonObject& fields) {
    QJsonObject custom{{"type", type}};
    for (const QString& name : fields.keys()) {
        const QJsonValue value = fields[name];
        // Nested values become texts here, before postMessage turns the whole into a text again. A
        // field {"barId": 5001} leaves as the string "{\"barId\":5001}", which the receiver has to
        // parse once more.
        custom[name] = value.isObject() || value.isArray() ? QJsonValue(jsonText(value)) : value;
    }
    postMessage(world, sellersImAccount, user, {{"type", "Custom"}, {"content", custom}});
}

void sendChat(World& world, qint64 from, qint64 to, const QJsonValue& content, const QString& kind) {
    const Row sender = world.get("users", from);
    postMessage(world, imAccountOf(from), to,
                {{"type", kind},
                 {"content", content},
                 {"userId", pubId(from)},
                 {"userPic", sender["avatar"]},
                 {"nickName", sender["nickName"]},
                 {"channelowner", sender.text("channelOwner")},
                 {"barlevel", "0"}});
}
}
