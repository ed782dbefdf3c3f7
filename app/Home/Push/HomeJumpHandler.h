#pragma once

#include "app/Services/Messages/Store/ZQHomeMsgDBModel.h"

// Opens the screen that a message is about; nothing happens when it names none. A source is a
// Ref<ZQHomeMsgDBModel>, or a map with "type", "msgId", "subId", "title", "description" and "time".
namespace HomeJumpHandler {
void jumpWithSourceInfo(const QVariant& source);

int moduleType(const QString& type); // a content type of ZQRoute::pushToView; below 0 for none
void jumpByRouteWithId(const QString& id, const QString& subId, const QString& pageTitle, int moduleType);
void goToMySilverBell();

// Of a reply or a praise. The key names the object of its content that knows the article's kind.
void jumpToPost(const ZQHomeMsgDBModel& message);
void jumpToArticle(const ZQHomeMsgDBModel& message, const QString& sourceKey);
}
