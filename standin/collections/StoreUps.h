#pragma once

#include "standin/core/World.h"

// What users have collected: the table `storeUps` (id, userId, type, targetId, created). The types are
// "media", "post" and "article".
namespace standin {
bool isStoredUp(World& world, qint64 user, const QString& type, qint64 target);
}
