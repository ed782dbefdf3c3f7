#pragma once

#include <QString>

// The user follows a channel, with "msgId" and "followCount". Open web pages show it.
inline const QString ZQFollowedChannelSuccess = "ZQFollowedChannelSuccess";
