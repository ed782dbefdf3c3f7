#include "app/ZQ50API/Authority.h"

AsyncTask<Ref<ZQ50Request>> ZQ50API::mergAuthority(const QString& oldToken, const QString& newToken) {
    const auto param =
        ZQNetworkParam::paramForAPI("mergeAuthority", {}, {{"oldToken", oldToken}, {"token", newToken}});
    return ZQAPI::postWithParam<ZQ50Request>(param);
}
