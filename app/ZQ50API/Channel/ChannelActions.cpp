/*
 * Sends the channel pages' requests: columns, a channel's details and its book list are fetched
 * with get, while following a channel and publishing a strategy go out with post. Each call only
 * packs its arguments and returns the whole request record, from which the caller reads the
 * answer.
 */
#include "app/ZQ50API/Channel/ChannelActions.h"

#include "app/ZQFramework/Network/RequestIds.h"
#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<ChannelColumnRequest>> ZQ50API::fetchChannelColumn(const QString& code, int start, int end) {
    // start and end go out unchanged, with no check here that they are in order.
    return ZQAPI::get<ChannelColumnRequest>(
        "column", {{"columnType", code}, {"isFull", "1"}, {"start", start}, {"end", end}});
}

AsyncTask<Ref<ChannelDetailRequest>> ZQ50API::fetchChannelDetail(const QString& channelId,
                                                                 qint64 createDate) {
    return ZQAPI::get<ChannelDetailRequest>("getChannelDetail",
                                            {{"cId", channelId}, {"createDate", createDate}});
}

AsyncTask<Ref<BookListRequest>> ZQ50API::fetchChannelBookList(const QString& bookListId) {
    return ZQAPI::get<BookListRequest>("getChannelBookList", {{"bookListId", bookListId}});
}

AsyncTask<Ref<ChannelSubRequest>> ZQ50API::followChannelWithID(const QString& channelId,
                                                               const QString& action) {
    // The action is passed on as "op" without translation, so callers must use the server's own
    // words.
    return ZQAPI::post<ChannelSubRequest>("channelSub", {{"cId", channelId}, {"op", action}});
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::publishStrategy(const QString& title, const QString& content,
                                                     const QStringList& mediaIds, const QString& channelId,
                                                     const QString& requestId) {
    // The media ids travel as one text: "3" and "8" become "3,8".
    const QVariantMap parameters{{"title", title},
                                 {"content", content},
                                 {"mediaIds", mediaIds.join(',')},
                                 {"cId", channelId},
                                 {"requestId", requestId}};
    // The map already holds the caller's requestId when withRequestId receives it.
    return ZQAPI::post<ZQ50Request>("publishStrategy", withRequestId(parameters));
}

#include "moc_ChannelRecords.cpp"
