/*
 * Asks for the advert of the start page without any parameters. The request goes to the note sync
 * host, which is read from the shared configuration anew at each call, hence paramWithHost.
 */
#include "app/ZQ50API/Start/LaunchInfo.h"

#include "app/ZQFramework/Network/ZQAPI.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"

AsyncTask<Ref<LaunchInfoRequest>> ZQ50API::fetchLaunchInfo() {
    const QString host = ZQNetworkConfigure::sharedConfigure().noteSyncHost();
    return ZQAPI::loadWithParam<LaunchInfoRequest>(
        ZQNetworkParam::paramWithHost(host, "getDeviceStartPageInfo", {}));
}

#include "moc_LaunchInfo.cpp"
