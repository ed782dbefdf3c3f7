#include "app/ZQ50API/Login.h"

#include "app/ZQFramework/Network/ZQNetworkConfigure.h"

AsyncTask<Ref<ZQLoginRequest>> ZQ50API::login(const QString& account, const QString& password) {
    const QString host = ZQNetworkConfigure::sharedConfigure().logHost();
    return ZQAPI::postWithParam<ZQLoginRequest>(
        ZQNetworkParam::paramWithHost(host, "login", {}, {{"userName", account}, {"passWord", password}}));
}

#include "moc_Login.cpp"
