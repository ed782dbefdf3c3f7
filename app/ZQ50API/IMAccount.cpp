#include "app/ZQ50API/IMAccount.h"

AsyncTask<Ref<ZQIMAccountRequest>> ZQ50API::createIMAccountWithCustId(const QString& custId,
                                                                      const QString& token) {
    const auto param = ZQNetworkParam::paramForAPI("getImUser", {}, {{"custId", custId}});
    if (!token.isEmpty()) param->parameters["token"] = token;
    return ZQAPI::postWithParam<ZQIMAccountRequest>(param);
}

#include "moc_IMAccount.cpp"
