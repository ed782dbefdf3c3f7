#pragma once

#include <QString>

// While the account's token still holds: what is kept for it alone is sent now, or put aside.
inline const QString UserWillLogoutNotification = "UserWillLogoutNotification";
// After a login, when the earlier user owns something. With "oldToken" and "newToken" in its user
// information.
inline const QString NeedMergeAuthority = "NeedMergeAuthority";
inline const QString MergeAuthorityComplete = "MergeAuthorityComplete";
inline const QString DidCollectNotification = "DidCollectNotification"; // a book, a post or an article
