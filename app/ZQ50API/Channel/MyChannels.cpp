/*
 * Both functions ask the same server call, "myChannelList", for one page; they differ in the
 * cursor they send and the record they decode.
 */
#include "app/ZQ50API/Channel/MyChannels.h"

AsyncTask<Ref<MyChannelInfoRequest>> ZQ50API::loadMyChannelWithSubId(const QString& subId) {
    // An empty subId goes out as "0", which stands for the first page.
    return ZQAPI::get<MyChannelInfoRequest>(
        "myChannelList",
        {{"subId", subId.isEmpty() ? "0" : subId}, {"pageSize", QString::number(channelsPerPage)}});
}

AsyncTask<Ref<PersonalChannelListRequest>> ZQ50API::fetchChannelListWithCreateDate(const QString& createDate,
                                                                                   const QString& userPubId) {
    // Here the cursor is a date, and userPubId says whose channels are meant.
    return ZQAPI::get<PersonalChannelListRequest>("myChannelList",
                                                  {{"createDate", createDate.isEmpty() ? "0" : createDate},
                                                   {"pageSize", QString::number(channelsPerPage)},
                                                   {"userPubId", userPubId}});
}

#include "moc_MyChannels.cpp"
