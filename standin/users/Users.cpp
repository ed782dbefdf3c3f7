/*
 * Answers who a user is, both to himself and to others. userJson builds the common part,
 * profileWith adds bells and the number of people he follows, and the action getUser chooses whose
 * profile goes out. The level isn't stored but worked out from `experience` on each reading, so a
 * change of that column shows at once. The account and password for the relay are likewise
 * derived, from the id and the stored digest.
 */
#include "standin/users/Users.h"

#include "standin/Topic.h"
#include "standin/users/Sessions.h"
#include "standin/wallet/Wallet.h"

namespace standin {
// UNIQUE still lets many rows be null, so guests without an account and accounts without a device
// can stand side by side.
STANDIN_TABLE(users, "id INTEGER PRIMARY KEY, account TEXT UNIQUE, device TEXT UNIQUE, password TEXT, "
                     "nickName TEXT, avatar TEXT, gender INTEGER DEFAULT -1, introduction TEXT DEFAULT '', "
                     "honor TEXT DEFAULT '', experience INTEGER DEFAULT 0, barOwnerLevel INTEGER DEFAULT 0, "
                     "channelOwner INTEGER DEFAULT 0, createBar INTEGER DEFAULT 0, created INTEGER")
STANDIN_TABLE(follows,
              "userId INTEGER, followedId INTEGER, created INTEGER, PRIMARY KEY (userId, followedId)")

QString pubId(qint64 user) { return QString::number(user); }

QString imAccountOf(qint64 user) { return "im" + pubId(user); }

// Digests the stored digest once more and keeps the first 16 hex digits, so a new password for the
// user also changes this one.
QString imPasswordOf(World& world, qint64 user) {
    return passwordDigest(world.get("users", user).text("password"), user).left(16);
}

// Level 1 starts at 0, level 2 at 20, level 3 at 60 and level 10 at 900.
qint64 experienceForLevel(int level) { return 10 * level * (level - 1); }

// Climbs as long as the next threshold is reached: 59 is still level 2, 60 is level 3. Whatever is
// below 20 stays at level 1.
int levelOf(qint64 experience) {
    int level = 1;
    while (experience >= experienceForLevel(level + 1))
        ++level;
    return level;
}

bool mayCreateBars(const Row& user) {
    constexpr int neededLevel = 10;
    return user.flag("createBar") || levelOf(user.number("experience")) >= neededLevel;
}

int relationOf(World& world, qint64 viewer, qint64 other) {
    const QString follows = "SELECT 1 FROM follows WHERE userId = ? AND followedId = ?";
    // Each has() counts as 0 or 1: when only the other follows, 0 + 2 - 1 = 1; when both do, 1 + 2
    // - 1 = 2.
    return world.has(follows, {viewer, other}) + 2 * world.has(follows, {other, viewer}) - 1;
}

QJsonObject userJson(World& world, qint64 id) {
    const Row user = world.get("users", id);
    return {{"pubCustId", pubId(id)},
            {"custId", pubId(id)},
            {"displayId", pubId(id)},
            {"nickName", user["nickName"]},
            {"nickNameAll", user["nickName"]},
            {"custImg", user["avatar"]},
            {"gender", user["gender"]},
            {"introduct", user["introduction"]},
            {"honor", user["honor"]},
            {"level", levelOf(user.number("experience"))},
            {"experience", user["experience"]},
            {"integral", pointsOf(world, id)},
            {"barOwnerLevel", user["barOwnerLevel"]},
            {"channelOwner", user["channelOwner"]},
            {"createBar", mayCreateBars(user)}};
}

namespace {
QJsonObject profileWith(World& world, qint64 user, const Bells& bells) {
    return joined(userJson(world, user),
                  {{"goldNum", bells.gold},
                   {"goldNumIos", bells.gold},
                   {"silverNum", bells.silver},
                   {"silverNumIos", bells.silver},
                   {"bookFriend", world.number("SELECT count(*) FROM follows WHERE userId = ?", {user})}});
}

// Nobody learns another's balance.
QJsonObject somebodyElse(World& world, qint64 viewer, qint64 user) {
    const QJsonObject relation{{"imAccount", imAccountOf(user)},
                               {"relationShip", relationOf(world, viewer, user)}};
    // The empty Bells fill the gold and silver fields with 0, so the answer keeps its shape
    // without the real balance.
    return {{"userInfo", profileWith(world, user, {})},
            {"relation", joined(userJson(world, user), relation)}};
}
}

QJsonObject profileJson(World& world, qint64 user) { return profileWith(world, user, bellsOf(world, user)); }

STANDIN_ACTION(getUser) {
    if (call.number("selfType", 0) == 1) return somebodyElse(world, call.viewer(), call.number("pubId"));
    return {{"userInfo", profileJson(world, call.self("pubId"))},
            {"rewardHead", "0"},
            {"rewardNickName", "0"},
            {"rewardIntroduct", "0"}};
}

STANDIN_ACTION(getImUser) {
    call.member(); // guests can't chat
    const qint64 user = call.self("custId");
    return {{"imUser", QJsonObject{{"id", pubId(user)},
                                   {"pubCustId", pubId(user)},
                                   {"imAccount", imAccountOf(user)},
                                   {"imPwd", imPasswordOf(world, user)}}}};
}
}
