/*
 * Keeps each letter in a table from its posting to its confirmation. A receiver's unconfirmed
 * letters are read in the order of their ids, and confirming one empties its row instead of
 * deleting it.
 */
#include "standin/messaging/Letters.h"

#include "standin/Topic.h"
#include "standin/users/Users.h"

#include <QJsonDocument>

namespace standin {
STANDIN_TABLE(letters, "id INTEGER PRIMARY KEY, name TEXT UNIQUE, sender TEXT, receiver TEXT, body TEXT, "
                       "ext TEXT, isConfirmed INTEGER DEFAULT 0, created INTEGER")

void postLetter(World& world, const Letter& letter) {
    // The sender is part of the name, so two senders may use the same key without one losing a
    // letter.
    const QString name = letter.from + ':' + letter.key;
    if (world.has("SELECT 1 FROM letters WHERE name = ?", {name})) return;
    const QString ext = QJsonDocument(letter.ext).toJson(QJsonDocument::Compact);
    world.insert("letters", {{"name", name},
                             {"sender", letter.from},
                             {"receiver", letter.to},
                             {"body", letter.body},
                             {"ext", ext}});
}

Rows waitingLetters(World& world, const QString& account, qint64 after) {
    // The caller passes the id of the last letter it has handed over; 0 gives everything
    // unconfirmed.
    return world.rows("SELECT * FROM letters WHERE receiver = ? AND id > ? AND NOT isConfirmed ORDER BY id",
                      {account, after});
}

// Its name stays, by which a repetition is known.
void confirmLetter(World& world, const QString& account, const QString& name) {
    world.run("UPDATE letters SET isConfirmed = 1, body = NULL, ext = NULL WHERE receiver = ? AND name = ?",
              {account, name});
}

qint64 ownerOfImAccount(World& world, const QString& account) {
    // Text that is no number gives 0. Building the account again from the number and comparing
    // turns down any other spelling of it.
    const qint64 user = account.mid(2).toLongLong();
    if (imAccountOf(user) != account) return 0;
    return world.number("SELECT id FROM users WHERE id = ? AND account IS NOT NULL", {user});
}
}
