/*
 * Keeps chat rows in a table named after the current user's digest, and reads a row's JSON content
 * back into its fields.
 */
#include "app/Services/Messages/Store/ZQChatTextModel.h"

#include "app/Services/Messages/Store/MessageDatabase.h"
#include "app/ZQFramework/Category/NSString/DictionaryValue.h"

namespace {
QString currentChatTable() { return "Msg" + currentUsersDigest() + "Chat"; }
}

RECORD(ZQChatTextModel, .key = {"timestamp"}, .currentTable = currentChatTable, .database = messageDatabase)

QVariantMap ZQChatTextModel::contentFields() const { return dictionaryValue(content).toMap(); }

#include "moc_ZQChatTextModel.cpp"
