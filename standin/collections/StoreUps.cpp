#include "standin/collections/StoreUps.h"

#include "standin/Topic.h"

namespace standin {
STANDIN_TABLE(storeUps,
              "id INTEGER PRIMARY KEY, userId INTEGER, type TEXT, targetId INTEGER, created INTEGER, "
              "UNIQUE (userId, type, targetId)")
STANDIN_POSSESSION(storeUps)

bool isStoredUp(World& world, qint64 user, const QString& type, qint64 target) {
    return world.has("SELECT 1 FROM storeUps WHERE userId = ? AND type = ? AND targetId = ?",
                     {user, type, target});
}
}
