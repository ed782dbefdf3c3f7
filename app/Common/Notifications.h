#pragma once

#include <QString>

// After a login, when the earlier user owns something. With "oldToken" and "newToken" in its user
// information.
inline const QString NeedMergeAuthority = "NeedMergeAuthority";
inline const QString MergeAuthorityComplete = "MergeAuthorityComplete";
