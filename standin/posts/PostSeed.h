#pragma once

#include "standin/core/World.h"

#include <QJsonValue>

// For other seeds whose things are posts.
namespace standin {
qint64 personCalled(const QString& name);                       // "lin", as in People.h
void seedPost(World& world, qint64 id, const QJsonValue& post); // written as those of posts.json
}
