#pragma once

#include "platform/core/AsyncTask.h"

// Follows a channel, or ceases to. A success is announced (Notifications.h), also when the sender has gone.
AsyncTask<> setChannelFollowed(Object& sender, const QString& channelId, bool follows);
