#pragma once

#include "app/Services/Messages/Store/ZQChatTextModel.h"

#include <QDateTime>

#include <optional>

struct ServiceMessage;

// How a message travels: as JSON under "zqim" in the extension of the service's message.
namespace MessageFormat {
inline const QString timeFormat = "yyyy-MM-dd HH:mm";
inline const QString mediaUpdateType = "customer_subscription_media_update";

QString nameOfKind(ChatKind kind);
std::optional<ChatKind> kindNamed(const QString& name);

QString convertContentToJSON(const QVariant& content);                // a text stays as it is
QString convertContentToJSON(const QVariant& content, ChatKind kind); // with who the user is
QVariantMap decode(const ServiceMessage& message);                    // empty when it is none of ours
QVariantMap objectOf(const QVariant& objectOrItsJSON);

// What a custom message of the seller's shows in the notification centre: "type", "title", "msgId",
// "description", "icon", "subTitle", "userId", "source", "contentIcon" and "subId".
QVariantMap convertMsgJsonContentToDictWithContent(const QVariantMap& custom, const QString& type);

QDateTime now(); // by the servers' clock, as the messages of others tell their time
QString convertDateToString(const QDateTime& date);
inline qint64 convertDateToLongValue(const QDateTime& date) { return date.toMSecsSinceEpoch(); }
}
