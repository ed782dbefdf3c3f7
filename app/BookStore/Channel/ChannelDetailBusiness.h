#pragma once

#include "app/ZQ50API/Channel/ChannelRecords.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// A channel's page.
class ChannelDetailBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    FIELD(Ref<ChannelDetailRequest>, detail) // of the first page
public:
    // The model becomes the rows: at first the header, the book lists and the newest articles, then older
    // ones.
    AsyncTask<> loadChannelWithID(const QString& channelId, const QVariant& cursor);

    // Takes the news that the channel is followed, or no longer, into the detail; false when it is of another
    // channel, or nothing new.
    bool takeFollowing(const QString& channelId, bool follows);
};
