/*
 * Reports this installation to two advertising services. Both reports identify the device by its
 * advertising identifier and go through activate, which sets the cache key and posts. The second
 * also sends the app's store id and a digest computed over three joined values.
 */
#include "app/ZQ50API/Start/Activation.h"

#include "app/ZQFramework/Category/NSString/Digest.h"
#include "app/ZQFramework/Network/ZQAPI.h"
#include "platform/core/Bundle.h"
#include "platform/core/UIDevice.h"

namespace {
AsyncTask<Ref<ZQ50Request>> activate(const QString& action, const QVariantMap& parameters) {
    const auto param = ZQNetworkParam::paramForAPI(action, parameters);
    // The action is part of the key, so the two reports for one device never share a key.
    param->cacheKey = action + '-' + UIDevice::advertisingIdentifier();
    return ZQAPI::postWithParam<ZQ50Request>(param);
}
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::gdtActive() {
    return activate("gdtActive", {{"muid", UIDevice::advertisingIdentifier()}});
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::shikeeActive() {
    const QVariantMap keys = Bundle::propertyList("service-keys").toMap();
    const QString device = UIDevice::advertisingIdentifier(),
                  application = keys["StoreIdentifier"].toString();
    // The digest depends on the order of the parts: device, then application, then AttributionKey.
    // The last one goes only into the digest and isn't sent as a field.
    const QString key = md5Digest(device + application + keys["AttributionKey"].toString());
    return activate("storeIdfa", {{"idfa", device}, {"itunesId", application}, {"key", key}});
}
