/*
 * Binds the notification centre's events to a table of the current user or of the guest, and push
 * messages to one fixed table.
 */
#include "app/Services/Messages/Store/ZQHomeMsgDBModel.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Messages/Store/MessageDatabase.h"

namespace {
QString currentHomeTable() {
    // A login without a public id still gets the guest's table.
    const bool hasOwn = UserInfo::isUserLogin() && !UserInfo::sharedInstance().userPubId.isEmpty();
    return hasOwn ? "Msg" + currentUsersDigest() + "Home" : ZQHomeMsgDBModel::guestTable;
}
}

RECORD(ZQHomeMsgDBModel, .key = {"_id"}, .currentTable = currentHomeTable, .database = messageDatabase)
RECORD(ZQPushModel, .table = "ZQPushMsg", .key = {"_id"}, .database = messageDatabase)

#include "moc_ZQHomeMsgDBModel.cpp"
