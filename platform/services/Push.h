#pragma once

#include "platform/core/AsyncTask.h"

#include <QVariantMap>

// The service that sends push messages to this device. On this machine none come, unless the command line
// brings one.
namespace Push {
void start(const QString& apiKey);
QByteArray deviceToken(); // the same as long as the application is installed
void registerDeviceToken(const QByteArray& token);
AsyncTask<QVariantMap> bindChannel(); // its "user_id" and "channel_id"
void handleNotification(const QVariantMap& payload);
}
