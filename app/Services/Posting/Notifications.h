#pragma once

#include <QString>

// The article page goes, with "digestID", "praise" (it was praised) and "comment" (the count).
inline const QString QuitChapterDetailNotification = "QuitChapterDetailNotification";
// The user has deleted an article, with "digestId" and "channelId".
inline const QString DigestDeleteSuccess = "DigestDeleteSuccess";
