/*
 * Splits each user between a database row and two keychain secrets, and puts them together again.
 * A lookup goes through userWhere, which fetches the row and has complete fill in the token and
 * the messaging password. A save goes the other way: keep writes the secrets, then saveAs replaces
 * the row or adds one. keyOf and isRowOf identify a user by the same rule, and must go on
 * agreeing, or a row would be joined to another user's token.
 */
#include "app/Common/UserRows.h"

#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/Bundle.h"
#include "platform/core/Keychain.h"

#include <QRandomGenerator>

RECORD(UserInfo, .leftOut = {"token", "imPwd", "personalInfo", "address", "isGotFromLocal"},
       .database = ZQDatabaseManager::getUsingDBHelper)

namespace {
const QString guestPasswordAccount = "com.velmora.ZQReadEbook",
              guestPasswordService = "ZQReaderKeyTouristPwd", guestKey = "tourist";

Database& database() { return ZQDatabaseManager::getUsingDBHelper(); }

// A field that is kept in the keychain instead of in the user's row.
struct Secret {
    // A pointer to the member, so that keep, clearColumn and complete can serve both secrets.
    QString UserInfo::*field;
    QString column; // where early versions kept it
    QString service;
    QString (*account)(const UserInfo& user);
};

// A guest has the same key whatever its ids, so the next guest's token replaces the last one's.
// The prefix keeps the two kinds of id apart: userPubId "42" gives "pub 42", displayId "42" gives
// "42".
QString keyOf(const UserInfo& user) {
    if (user.isTourist) return guestKey;
    return user.displayId.isEmpty() ? "pub " + user.userPubId : user.displayId;
}

const Secret loginToken{&UserInfo::token, "token", "ZQReaderKeyToken", keyOf};
const Secret messagingPassword{&UserInfo::imPwd, "imPwd", "ZQReaderKeyIMPwd",
                               [](const UserInfo& user) { return user.userPubId; }};

// True means that nothing is left to store. An empty value never erases a secret; forgetToken does
// that for the token. An equal value isn't written again.
bool keep(const Secret& secret, const UserInfo& user) {
    const QByteArray value = (user.*secret.field).toUtf8();
    if (value.isEmpty()) return true; // perhaps it could not be read
    const QString account = secret.account(user);
    const auto known = Keychain::find(account, secret.service);
    return (known.status == Keychain::Answer::Found && known.secret == value) ||
           Keychain::store(value, account, secret.service);
}

// A table may lack the column, and an update that names a missing column fails, so the schema is
// asked first.
void clearColumn(const Secret& secret, const UserInfo& row) {
    const int exists =
        database()
            .value("SELECT count(*) FROM pragma_table_info('UserInfo') WHERE name = ?", {secret.column})
            .toInt();
    if (exists)
        database().updateWhere<UserInfo>({{secret.column, ""}}, Where("rowid = ?", Database::rowId(row)));
}

// Works in two directions: an empty field is filled from the keychain, a filled one is moved
// there. The column is cleared only after keep succeeded; otherwise the only copy would be lost.
void complete(const Secret& secret, UserInfo& row) {
    QString& value = row.*secret.field;
    if (value.isEmpty())
        value = QString::fromUtf8(Keychain::find(secret.account(row), secret.service).secret);
    else if (keep(secret, row)) // the row is an early version's
        clearColumn(secret, row);
}

Ref<UserInfo> userWhere(const Where& where, const QString& order = {}) {
    const auto row = database().searchSingle<UserInfo>(where, order);
    if (!row) return nullptr;
    complete(loginToken, *row);
    complete(messagingPassword, *row);
    return row;
}

// The guest is matched by its flag alone, an account by displayId, or by userPubId when it has
// none.
Where isRowOf(const UserInfo& user) {
    if (user.isTourist) return Where("isTourist = 1");
    if (user.displayId.isEmpty()) return Where("isTourist = 0 AND userPubId = ?", user.userPubId);
    return Where("isTourist = 0 AND displayId = ?", user.displayId);
}

// Replaces the row that it belongs to, or makes one.
bool saveAs(Object& record, const Object* known) {
    // The record takes over the id of the row it replaces, whatever id it carried before; 0 stands
    // for a new row.
    Database::setRowId(record, known ? Database::rowId(*known) : 0);
    return known ? database().save(record) : database().insert(record);
}
}

// Tokens of guest and accounts share one service, so the account name has to decide: "tourist" is
// made up, a displayId is not.
bool UserRows::isMadeUp(const QString& account, const QString& service) {
    const bool isGuestsToken = service == loginToken.service && account == guestKey;
    return isGuestsToken || service == guestPasswordService || service == Bundle::identifier();
}

Ref<UserInfo> UserRows::newestAccount() { return userWhere(Where("isTourist = 0"), "loginDate DESC"); }
Ref<UserInfo> UserRows::guest() { return userWhere(Where("isTourist = 1"), "rowid"); }
Ref<UserInfo> UserRows::rowOf(const UserInfo& user) { return userWhere(isRowOf(user), "rowid"); }

void UserRows::forgetToken(const UserInfo& user) {
    Keychain::remove(keyOf(user), loginToken.service);
    // The old column has to be emptied too, or complete would bring the token back at the next
    // read. The row is searched directly because userWhere would move that token into the keychain
    // again.
    if (const auto row = database().searchSingle<UserInfo>(isRowOf(user), "rowid"))
        clearColumn(loginToken, *row);
}

Ref<ZQPersonalInfoModel> UserRows::personalInfo(const QString& userPubId) {
    return database().searchSingle<ZQPersonalInfoModel>(Where("pubCustId = ?", userPubId));
}

Ref<Address> UserRows::address() { return database().searchSingle<Address>(Where("rowid = 1")); }

void UserRows::forgetAddress() { database().removeWhere<Address>(Where("rowid = 1")); }

bool UserInfo::dbSaveUserinfo(UserInfo& user) {
    // This comes before keep: reading an early version's row can write its old token to the
    // keychain, and that would overwrite the new one if it happened afterwards.
    const auto known = UserRows::rowOf(user);
    const bool hasSecrets = keep(loginToken, user) && keep(messagingPassword, user);
    // The row is saved even when a secret could not be kept; the answer is then false. The result
    // of saving personalInfo doesn't count in it.
    const bool isSaved = saveAs(user, known.get());
    if (user.personalInfo) dbSavePersonalInfo(*user.personalInfo);
    return hasSecrets && isSaved;
}

bool UserInfo::dbSavePersonalInfo(ZQPersonalInfoModel& info) {
    // Without an id there is no telling whose row to replace, so nothing is stored.
    return !info.pubCustId.isEmpty() && saveAs(info, UserRows::personalInfo(info.pubCustId).get());
}

bool UserInfo::dbSaveAddress(Address& address) {
    // The fixed id makes each save replace the one address.
    Database::setRowId(address, 1);
    return database().save(address);
}

QString UserInfo::getSecureTouristPwd() {
    const auto known = Keychain::find(guestPasswordAccount, guestPasswordService);
    if (known.status == Keychain::Answer::Found) return QString::fromUtf8(known.secret);
    if (known.status == Keychain::Answer::Failed) return {};
    const QString password = randomPassword();
    // A password that could not be stored is not handed out, since the next call would make a
    // different one.
    return Keychain::store(password.toUtf8(), guestPasswordAccount, guestPasswordService) ? password
                                                                                          : QString();
}

QString UserInfo::randomPassword() {
    // The range is 0 to 99999999; 1234 becomes "00001234".
    return QString::number(QRandomGenerator::system()->bounded(100'000'000)).rightJustified(8, '0');
}

QString UserInfo::getTouristToken() {
    const auto guest = UserRows::guest();
    // A guest's row without a token counts as no guest, here and in getTouristPubId.
    return guest && !guest->token.isEmpty() ? guest->token : "";
}

QString UserInfo::getTouristPubId() {
    const auto guest = UserRows::guest();
    return guest && !guest->token.isEmpty() ? guest->userPubId : "";
}

bool ZQDatabaseManager::createUserInfoTable() { return database().createTable<UserInfo>(); }
bool ZQDatabaseManager::createAddressTable() { return database().createTable<Address>(); }
bool ZQDatabaseManager::createPersonalInfoTable() { return database().createTable<ZQPersonalInfoModel>(); }
