#pragma once

#include <QString>

// The user has begun or ceased to follow a channel, with "channelID".
inline const QString FollowChannelNotification = "FollowChannelNotification";
inline const QString UnfollowChannelNotification = "UnfollowChannelNotification";

// The first of the two, with all that a message about the channel needs: "msgId" (its id), "followCount",
// "title", "icon" and more. The object is an NSDictionaryObject of the same.
inline const QString ZQFollowedChannelSuccess = "ZQFollowedChannelSuccess";
