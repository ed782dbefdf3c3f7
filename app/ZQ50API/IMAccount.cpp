#include "app/ZQ50API/IMAccount.h"

AsyncTask<Ref<ZQIMAccountRequest>> ZQ50API::createIMAccountWithCustId(const QString& custId) {
    return ZQAPI::postWithParam<ZQIMAccountRequest>(
        ZQNetworkParam::paramForAPI("getImUser", {}, {{"custId", custId}}));
}

#include "moc_IMAccount.cpp"
