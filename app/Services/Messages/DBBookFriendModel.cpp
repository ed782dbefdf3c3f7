/*
 * Keeps the book friends in a table named after the current user's digest, and in a second table
 * how far each such table is synced. Saving a friend first removes the rows under both possible
 * keys. A friend without a messaging account gets a marked key in the table, which is taken off
 * again on reading, so callers see an empty account.
 */
#include "app/Services/Messages/DBBookFriendModel.h"

#include "app/Services/Messages/Store/MessageDatabase.h"

#include <QMetaProperty>

namespace {
QString bookFriendsTable() { return "BookFriends" + currentUsersDigest() + "Table"; }

// The table's key is the messaging account, which not everybody has. No account begins like this.
const QString noAccountMark = "#";

Database& databaseWithSyncStates() {
    Database& database = messageDatabase();
    database.execute("CREATE TABLE IF NOT EXISTS BookFriendSync (friends TEXT PRIMARY KEY, until TEXT)");
    return database;
}
}

RECORD(DBBookFriendModel, .key = {"imAccount"}, .currentTable = bookFriendsTable, .database = messageDatabase)

Ref<DBBookFriendModel> DBBookFriendModel::recordOf(const Object& reader) {
    const auto record = make<DBBookFriendModel>();
    // Begins after the inherited properties. A field that the reader lacks becomes an empty text.
    for (int index = staticMetaObject.propertyOffset(); index < staticMetaObject.propertyCount(); ++index) {
        const QMetaProperty field = staticMetaObject.property(index);
        field.write(record.get(), reader.property(field.name()).toString());
    }
    return record;
}

BookFriends DBBookFriendModel::all() {
    const BookFriends rows = messageDatabase().search<DBBookFriendModel>({}, "createDateLong DESC");
    for (const auto& row : rows)
        if (row->imAccount.startsWith(noAccountMark)) row->imAccount = {};
    return rows;
}

void DBBookFriendModel::inOneGo(const std::function<void()>& changes) {
    messageDatabase().transaction([&] {
        changes();
        return true;
    });
}

QString DBBookFriendModel::syncedUntil() {
    return databaseWithSyncStates()
        .value("SELECT until FROM BookFriendSync WHERE friends = ?", {bookFriendsTable()})
        .toString();
}

void DBBookFriendModel::setSyncedUntil(const QString& createDateLong) {
    databaseWithSyncStates().execute("INSERT OR REPLACE INTO BookFriendSync VALUES (?, ?)",
                                     {bookFriendsTable(), createDateLong});
}

void DBBookFriendModel::replaceAll(const BookFriends& friends) {
    // Rows and sync state change in one transaction, so the state can't speak of friends that
    // weren't written.
    inOneGo([&] {
        messageDatabase().removeWhere<DBBookFriendModel>({});
        for (const auto& each : friends)
            each->save();
        // The first must be the newest. An empty list stores an empty text, which reads as not yet
        // synced.
        setSyncedUntil(friends.isEmpty() ? "" : friends.first()->createDateLong);
    });
}

QString DBBookFriendModel::keyWithoutAccount() const {
    return noAccountMark + (pubCustId.isEmpty() ? nickName : pubCustId);
}

void DBBookFriendModel::save() const {
    remove(); // the friend may have got an account since
    const auto row = recordOf(*this);
    // Set on the copy, so this object's own account stays empty.
    if (imAccount.isEmpty()) row->imAccount = keyWithoutAccount();
    saveRecord(*row);
}

void DBBookFriendModel::remove() const {
    // A friend saved as "#42" who now has the account "anna" is removed under both keys, and
    // saving leaves one row.
    messageDatabase().removeWhere<DBBookFriendModel>(
        Where("imAccount IN (?, ?)", imAccount, keyWithoutAccount()));
}

#include "moc_DBBookFriendModel.cpp"
