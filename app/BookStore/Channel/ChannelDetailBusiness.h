#pragma once

#include "app/ZQ50API/Channel/ChannelRecords.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// A channel's page, and following a channel from anywhere.
class ChannelDetailBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    FIELD(Ref<ChannelDetailRequest>, detail) // of the first page
public:
    // The model becomes the rows: at first the header, the book lists and the newest articles, then older
    // ones.
    AsyncTask<> loadChannelWithID(const QString& channelId, const QVariant& cursor);

    // Both announce their success (BookStore/Notifications.h), also when the page has gone.
    AsyncTask<> followChannelWithID(const QString& channelId) { return setFollowed(channelId, true); }
    AsyncTask<> unfollowChannelWithID(const QString& channelId) { return setFollowed(channelId, false); }

    // Takes such news into the detail; false when it is of another channel, or nothing new.
    bool takeFollowing(const QString& channelId, bool follows);

private:
    AsyncTask<> setFollowed(const QString& channelId, bool follows);
};
