/*
 * Makes up a lasting device token and derives the channel's ids from the token registered last.
 * That one is held in memory, so each run must register it before bindChannel can answer with ids.
 */
#include "platform/services/Push.h"

#include "platform/core/Log.h"
#include "platform/core/UserDefaults.h"

#include <QUuid>

namespace {
QByteArray registeredPushToken;
}

void Push::start(const QString& /*apiKey*/) { LogDebug("no push messages come to this machine"); }

QByteArray Push::deviceToken() {
    const QString key = "PushDeviceToken";
    UserDefaults& defaults = UserDefaults::standard();
    // Made on the first call and stored; later calls find it.
    if (!defaults.contains(key)) defaults.set(key, QUuid::createUuid().toString(QUuid::Id128));
    return defaults.object(key).toByteArray();
}

void Push::registerDeviceToken(const QByteArray& token) { registeredPushToken = token; }

AsyncTask<QVariantMap> Push::bindChannel() {
    // Succeeds with an empty map, so callers have to look whether the ids are there.
    if (registeredPushToken.isEmpty()) return AsyncTask<QVariantMap>::withValue({});
    const QString token = QString::fromLatin1(registeredPushToken);
    return AsyncTask<QVariantMap>::withValue(
        {{"user_id", "user-" + token}, {"channel_id", "channel-" + token}});
}

void Push::handleNotification(const QVariantMap& /*payload*/) {}
