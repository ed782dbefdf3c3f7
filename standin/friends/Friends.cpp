#include "standin/Topic.h"
#include "standin/messaging/Notices.h"
#include "standin/users/Users.h"

// Book friends: whoever follows the user or is followed, by the table `follows`.
namespace standin {
// When either of two people last followed or unfollowed the other, once for each side.
STANDIN_TABLE(friendChanges,
              "userId INTEGER, otherId INTEGER, changed INTEGER, PRIMARY KEY (userId, otherId)")
STANDIN_TABLE(whereabouts, "userId INTEGER PRIMARY KEY, phone TEXT, lat REAL, lng REAL")

// Spread over Beijing. lin's number is 13800001001.
STANDIN_SEED(whereabouts, users) {
    for (const qint64 person : People::all)
        world.insert("whereabouts", {{"userId", person},
                                     {"phone", "1380000" + pubId(person)},
                                     {"lat", 39.88 + person * 7 % 12 * 0.005},
                                     {"lng", 116.37 + person * 5 % 13 * 0.005}});
}

namespace {
// A person's id parts the times of the seed, so that no page ends within one moment.
const QString friendsOfUser =
    "SELECT id, max(time) AS time FROM ("
    "SELECT followedId AS id, created - followedId % 1000 AS time FROM follows WHERE userId = ?1 UNION ALL "
    "SELECT userId, created - userId % 1000 FROM follows WHERE followedId = ?1 UNION ALL "
    "SELECT otherId, changed FROM friendChanges WHERE userId = ?1) GROUP BY id ";

QJsonObject friendJson(Call& call, const Row& row) {
    const qint64 id = row.number("id");
    return joined(userJson(call.world, id), {{"imAccount", imAccountOf(id)},
                                             {"relationShip", relationOf(call.world, call.viewer(), id)},
                                             {"createDate", row["time"]},
                                             {"createDateLong", row["time"]}});
}

qint64 personToFollow(Call& call) {
    const Row person = call.row("users", "friendPubId");
    if (person.number("id") == call.member()) refuse(Status::BadParameter, "不能关注自己哦");
    return person.number("id");
}

void noteFriendChange(World& world, qint64 one, qint64 other) {
    const qint64 time = std::max(world.now(), world.number("SELECT max(changed) FROM friendChanges")) + 1;
    world.replace("friendChanges", {{"userId", one}, {"otherId", other}, {"changed", time}});
    world.replace("friendChanges", {{"userId", other}, {"otherId", one}, {"changed", time}});
}
}

// Only the changes since a date tell of friendships that have ended.
STANDIN_ACTION(getMyBookFriendList) {
    const qint64 user = call.member(), date = call.number("createDateLong", 0);
    const bool wantsOlder = call.text("act", "new") == "old";
    Rows rows = world.rows(friendsOfUser + "ORDER BY 2 DESC", {user});
    rows.removeIf([&](const Row& row) {
        if (date && !wantsOlder) return row.number("time") <= date;
        return (date && row.number("time") >= date) || relationOf(world, user, row.number("id")) == -1;
    });
    return {{"bookFriendList", call.list(rows.mid(0, call.number("pageSize", 20)), friendJson)},
            {"systemDate", world.now()}};
}

// By a part of the nickname, or by the whole account name or phone number.
STANDIN_ACTION(webSearchBookFriend) {
    call.member();
    const Rows found = world.rows(
        "SELECT id, created AS time FROM users LEFT JOIN whereabouts ON userId = id WHERE account NOT NULL "
        "AND (instr(lower(nickName), lower(?1)) OR account = ?1 OR phone = ?1) ORDER BY id LIMIT 50",
        {call.text("searchInput").trimmed()});
    return {{"bookFriends", call.list(found, friendJson)}, {"systemDate", world.now()}};
}

STANDIN_ACTION(recommendBookFriendList) {
    const Rows nearest = world.rows(
        "SELECT id, created AS time FROM users JOIN whereabouts ON userId = id WHERE id != ?1 "
        "AND lat NOT NULL ORDER BY (lat - ?2) * (lat - ?2) + (lng - ?3) * (lng - ?3), id LIMIT ?4 OFFSET ?5",
        {call.viewer(), call.text("lat").toDouble(), call.text("lng").toDouble(), call.number("limit", 20),
         call.number("start", 0)});
    return {{"recommendBookFriends", call.list(nearest, friendJson)}};
}

STANDIN_ACTION(addBookFriend) {
    const qint64 user = call.member(), other = personToFollow(call);
    if (!world.run("INSERT OR IGNORE INTO follows VALUES (?, ?, ?)", {user, other, world.now()})) return {};
    noteFriendChange(world, user, other);
    tellOfFollower(world, other, user);
    return {};
}

STANDIN_ACTION(cancelBookFriend) {
    const qint64 user = call.member(), other = personToFollow(call);
    if (world.run("DELETE FROM follows WHERE userId = ? AND followedId = ?", {user, other}))
        noteFriendChange(world, user, other);
    return {};
}
}
