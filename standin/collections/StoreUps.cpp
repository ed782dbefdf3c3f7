/*
 * Keeps what users collect: one action adds targets, another takes them out, and isStoredUp tells
 * whether something is there. The unique key over user, type and target stands behind the rule
 * that nothing is collected twice.
 */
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

// Collecting something twice, or taking out what is not there, changes nothing.
STANDIN_ACTION(zQReaderStoreUpSave) {
    const qint64 user = call.user();
    const QString type = call.text("type");
    if (!QStringList{"media", "post", "article"}.contains(type))
        refuse(Status::BadParameter, "不能收藏这类内容");
    for (const qint64 target : call.numbers("targetIds")) {
        // What is already there keeps its old time, and so its place in the lists.
        if (isStoredUp(world, user, type, target)) continue;
        // The time is the lists' cursor, so no two share one.
        const qint64 latest = world.number("SELECT max(created) FROM storeUps WHERE userId = ?", {user});
        // The latest time is read again for each target, as the insert before has moved it: two
        // targets saved at time 1000 get 1000 and 1001.
        world.insert("storeUps", {{"userId", user},
                                  {"type", type},
                                  {"targetId", target},
                                  {"created", std::max(world.now(), latest + 1)}});
    }
    return {};
}

// The type is not asked for: every entry of the user with this target id goes.
STANDIN_ACTION(zQReaderStoreUpCancel) {
    const qint64 user = call.user();
    for (const qint64 target : call.numbers("targetIds"))
        world.run("DELETE FROM storeUps WHERE userId = ? AND targetId = ?", {user, target});
    return {};
}
}
