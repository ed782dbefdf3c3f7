/*
 * Puts the message database into the Chat folder of the sandbox's library, and derives from the
 * current user's public id the digest used in per-user names.
 */
#include "app/Services/Messages/Store/MessageDatabase.h"

#include "app/Common/UserInfo.h"
#include "app/ZQFramework/Category/NSString/Digest.h"
#include "platform/core/Sandbox.h"

Database& messageDatabase() { return Database::at(chatDatabaseFolder() + "/HomeAndChatMsg.db"); }

QString chatDatabaseFolder() { return Sandbox::library() + "/Chat"; }

QString currentUsersDigest() { return md5Digest(UserInfo::sharedInstance().userPubId); }
