#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

namespace ZQ50API {
// Tells the server where push messages reach this user.
AsyncTask<Ref<ZQ50Request>> getUpdateNotification(const QString& userId, const QString& channelId);
}
