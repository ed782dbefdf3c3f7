#pragma once

#include "app/ZQ50API/Channel/ChannelRecords.h"
#include "platform/core/AsyncTask.h"

// Screens post it, to tell others of a new guide.
inline const QString PublishGuideSuccessNotification = "PublishGuideSuccessNotification";

namespace ZQ50API {
// From `start` to `end`, both included.
AsyncTask<Ref<ChannelColumnRequest>> fetchChannelColumn(const QString& code, int start, int end);
// With the articles that are older than `createDate`; with the newest when that is 0.
AsyncTask<Ref<ChannelDetailRequest>> fetchChannelDetail(const QString& channelId, qint64 createDate);
AsyncTask<Ref<BookListRequest>> fetchChannelBookList(const QString& bookListId);
// The action is "sub" or "unsub".
AsyncTask<Ref<ChannelSubRequest>> followChannelWithID(const QString& channelId, const QString& action);

// A book guide. Without a channel it goes to the user's own, if there is one.
AsyncTask<Ref<ZQ50Request>> publishStrategy(const QString& title, const QString& content,
                                            const QStringList& mediaIds, const QString& channelId,
                                            const QString& requestId);
}
