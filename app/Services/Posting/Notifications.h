#pragma once

#include <QString>

inline const QString DiscoverAddTagOnHomePageNotification = "DiscoverAddTagOnHomePageNotification";
inline const QString DiscoverClearTagOnHomePageNotification = "DiscoverClearTagOnHomePageNotification";
// The article page goes, with "digestID", "praise" (it was praised) and "comment" (the count).
inline const QString QuitChapterDetailNotification = "QuitChapterDetailNotification";
// The user has deleted an article, with "digestId" and "channelId".
inline const QString DigestDeleteSuccess = "DigestDeleteSuccess";
