#pragma once

#include "app/Services/Messages/Store/ZQHomeMsgDBModel.h"
#include "app/ZQFramework/Route/ContentKind.h"

#include <optional>

// Opens the screen that a message is about; nothing happens when it names none. A source is a
// Ref<ZQHomeMsgDBModel>, or a map with "type", "msgId", "subId", "title", "description" and "time".
namespace HomeJumpHandler {
void jumpWithSourceInfo(const QVariant& source);

std::optional<ContentKind> moduleType(const QString& type);
void jumpByRouteWithId(const QString& id, const QString& subId, const QString& pageTitle,
                       std::optional<ContentKind> moduleType);
void goToMySilverBell();

// Of a reply or a praise. The key names the object of its content that knows the article's kind.
void jumpToPost(const ZQHomeMsgDBModel& message);
void jumpToArticle(const ZQHomeMsgDBModel& message, const QString& sourceKey);
}
