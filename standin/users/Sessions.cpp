/*
 * Turns a device or an account with its password into a session token, and a token back into a
 * user id. Both logins find a row of `users`, compare digests in hasPassword and end in
 * openSession, whose token ownerOfToken looks up later. The table `sessions` holds only the
 * SHA-256 of a token, so the token can't be read back from it. Guests and accounts share the table
 * `users`; a guest is a row whose account is null.
 */
#include "standin/users/Sessions.h"

#include "standin/Topic.h"
#include "standin/users/Users.h"

#include <QPasswordDigestor>
#include <QUuid>

namespace standin {
STANDIN_TABLE(sessions, "digest TEXT PRIMARY KEY, userId INTEGER, expires INTEGER")

namespace {
QString tokenDigest(const QString& token) {
    return QCryptographicHash::hash(token.toUtf8(), QCryptographicHash::Sha256).toHex();
}

// A missing row counts as a wrong password, so login gives one answer for both. The id serves as
// the salt, so two users with the same password have different digests.
bool hasPassword(const Row& user, const QString& password) {
    return user && user.text("password") == passwordDigest(password, user.number("id"));
}

Row newGuest(World& world, const QString& device, const QString& password) {
    // The id has to come first, because the digest and the nickname are made from it: 12345 gives
    // 读者2345.
    const qint64 id = world.newId();
    world.insert("users", {{"id", id},
                           {"device", device},
                           {"password", passwordDigest(password, id)},
                           {"nickName", "读者" + pubId(id).right(4)},
                           {"avatar", served("/avatars/guest.png")}});
    return world.get("users", id);
}
}

QString openSession(World& world, qint64 user) {
    const QString token = QUuid::createUuid().toString(QUuid::Id128);
    world.insert(
        "sessions",
        {{"digest", tokenDigest(token)}, {"userId", user}, {"expires", world.inDays(daysOfASession)}});
    return token;
}

qint64 ownerOfToken(World& world, const QString& token) {
    // A session that ends at this very moment is already refused.
    const qint64 user = world.number("SELECT userId FROM sessions WHERE digest = ? AND expires > ?",
                                     {tokenDigest(token), world.now()});
    if (!user) refuse(Status::TokenInvalid, "请重新登录");
    return user;
}

bool isGuest(World& world, qint64 user) {
    return world.has("SELECT 1 FROM users WHERE id = ? AND account IS NULL", {user});
}

// Other rounds, another hash or another length would make the stored digests useless, and would
// change the passwords of imPasswordOf too.
QString passwordDigest(const QString& password, qint64 user) {
    constexpr int rounds = 100; // few: every test pays for them
    return QPasswordDigestor::deriveKeyPbkdf2(QCryptographicHash::Sha256, password.toUtf8(),
                                              QByteArray::number(user), rounds, 32)
        .toHex();
}

// A device always gets the same guest account, for the password that it came with first.
STANDIN_ACTION(touristsLogin) {
    const QString device = call.text("deviceSerialNo"), password = call.text("passWord");
    Row guest = world.row("SELECT * FROM users WHERE device = ?", {device});
    // A new guest passes the check below with the password just stored.
    if (!guest) guest = newGuest(world, device, password);
    if (!hasPassword(guest, password)) refuse(Status::WrongPassword, "密码错误");
    const qint64 id = guest.number("id");
    return {{"token", openSession(world, id)}, {"userPubId", pubId(id)}, {"isTourst", "1"}};
}

STANDIN_ACTION(login) {
    // Only the typed name is lowered, so an account has to be stored in small letters to be found.
    // Guests don't match, as null equals nothing in SQL.
    const Row user = world.row("SELECT * FROM users WHERE account = lower(?)", {call.text("userName")});
    if (!hasPassword(user, call.text("passWord"))) refuse(Status::WrongPassword, "账号或密码不正确");
    const qint64 id = user.number("id");
    const QJsonObject about{{"displayId", pubId(id)},
                            {"userName", user["account"]},
                            {"nickName", user["nickName"]},
                            {"headportrait", user["avatar"]},
                            {"email", user["account"]},
                            {"phone", ""},
                            {"vipType", "0"},
                            {"registerDate", user.text("created")}};
    return {{"token", openSession(world, id)},
            {"userPubId", pubId(id)},
            {"uniqueKey", pubId(id)},
            {"unbindNum", "0"},
            {"user", about}};
}
}
