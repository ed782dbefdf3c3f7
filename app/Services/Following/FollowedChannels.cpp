/*
 * Tells the server that a channel is followed or no longer followed, and announces the change once
 * the server has agreed. Both directions post a short notification with the channel's id;
 * following posts a second one with the channel's details if the answer contains them.
 */
#include "app/Services/Following/FollowedChannels.h"

#include "app/Services/Following/Notifications.h"
#include "app/ZQ50API/Channel/ChannelActions.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Category/NSDictionaryObject.h"
#include "platform/core/NotificationCenter.h"

namespace {
void announceNewChannel(const ChannelList& channel) {
    // The id and the number of followers go out as text, 12 as "12", while source remains a
    // number.
    const QVariantMap news{{"msgId", QString::number(channel.channelId)},
                           {"type", "channel"},
                           {"source", 0},
                           {"title", channel.title},
                           {"subTitle", ""},
                           {"description", channel.descriptionField},
                           {"subDescription", ""},
                           {"icon", channel.icon},
                           {"ownerCustId", channel.ownerCustId},
                           {"contentUrl", ""},
                           {"subId", ""},
                           {"followCount", QString::number(channel.subNumber)}};
    // The reference to the object is a temporary one that ends with this statement, so an observer
    // who wants to keep the object needs a reference of his own.
    NotificationCenter::shared().post(ZQFollowedChannelSuccess,
                                      NSDictionaryObject::objectWithNSDictionary(news).get(), news);
}
}

AsyncTask<> setChannelFollowed(Object& sender, const QString& channelId, bool follows) {
    // The key names the channel but not the direction, so following and unfollowing the same
    // channel share one key.
    return sendOnce(sender, "follow " + channelId,
                    [&] { return ZQ50API::followChannelWithID(channelId, follows ? "sub" : "unsub"); })
        .then(nullptr, [=, self = QPointer(&sender)](const Ref<ChannelSubRequest>& answer) {
            // Once the sender is gone the QPointer yields null, and the notification is posted
            // without an object.
            NotificationCenter::shared().post(follows ? FollowChannelNotification
                                                      : UnfollowChannelNotification,
                                              self.data(), {{"channelID", channelId}});
            if (follows && answer->channel) announceNewChannel(*answer->channel);
        });
}
