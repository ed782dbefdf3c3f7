#pragma once

#include "standin/core/World.h"

namespace standin {
// The seller tells a user of something; the message goes out when the action has succeeded, or waits until
// the user is there. Fields that are objects or lists travel as JSON texts. Guests get nothing.
//     sendCustom(world, host, "bar_host_pass", {{"content", "申请已通过"}, {"bar", QJsonObject{{"barId",
//     5001}}}});
void sendCustom(World& world, qint64 user, const QString& type, const QJsonObject& fields);

// For seeds and tests: a chat message as another user's phone would send it. The kinds are "Text", "Share",
// "Book" and "Notify".
void sendChat(World& world, qint64 from, qint64 to, const QJsonValue& content, const QString& kind = "Text");
}
