/*
 * Finds the public id behind a messaging account by trying three sources in turn: the book
 * friends, the PartnerId table and the sender's id in a stored chat row. The table is created on
 * demand, so either function may be called first.
 */
#include "app/Services/Messages/Store/PartnerIds.h"

#include "app/Services/Messages/DBBookFriendModel.h"
#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/Services/Messages/Store/ZQChatTextModel.h"

namespace {
Database& databaseWithPartnerIds() {
    Database& database = messageDatabase();
    database.execute("CREATE TABLE IF NOT EXISTS PartnerId (account TEXT PRIMARY KEY, publicId TEXT)");
    return database;
}
}

void PartnerIds::remember(const QString& account, const QString& publicId) {
    // An empty id must not replace one that is already known, so callers may pass whatever they
    // have.
    if (account.isEmpty() || publicId.isEmpty()) return;
    databaseWithPartnerIds().execute("INSERT OR REPLACE INTO PartnerId VALUES (?, ?)", {account, publicId});
}

// A message comes last: an old row has whatever id its sender chose to write.
QString PartnerIds::publicIdOf(const QString& account) {
    for (const Ref<DBBookFriendModel>& person : DBBookFriendModel::all())
        if (person->imAccount == account && !person->pubCustId.isEmpty()) return person->pubCustId;
    const QString kept = databaseWithPartnerIds()
                             .value("SELECT publicId FROM PartnerId WHERE account = ?", {account})
                             .toString();
    if (!kept.isEmpty()) return kept;
    // Rows without an id are left out, or one of them could hide a row that has it.
    const auto row =
        messageDatabase().searchSingle<ZQChatTextModel>(Where("mfrom = ? and userId != ''", account));
    return row ? row->userId : "";
}
