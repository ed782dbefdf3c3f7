/*
 * Sends the user's id and the push channel's id to the server, with a fixed app id and device
 * type.
 */
#include "app/ZQ50API/PushChannel.h"

AsyncTask<Ref<ZQ50Request>> ZQ50API::getUpdateNotification(const QString& userId, const QString& channelId) {
    const auto param = ZQNetworkParam::paramForAPI(
        "getUpdateNotification",
        {{"extUserId", userId}, {"extChannelId", channelId}, {"appId", "1"}, {"deviceTypeNo", 4}});
    return ZQAPI::loadWithParam<ZQ50Request>(param);
}
