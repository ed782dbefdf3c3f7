#include "platform/services/Push.h"

#include "platform/core/Log.h"

void Push::start(const QString& /*apiKey*/) { LogDebug("no push messages come to this machine"); }

void Push::registerDeviceToken(const QByteArray& /*token*/) {}

AsyncTask<QVariantMap> Push::bindChannel() { return AsyncTask<QVariantMap>::withValue({}); }

void Push::handleNotification(const QVariantMap& /*payload*/) {}
