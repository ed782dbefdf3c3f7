/*
 * Fetches the customer's addresses and ties Address to the database in use.
 */
#include "app/ZQ50API/CustAddress.h"

#include "app/ZQFramework/Store/ZQDatabaseManager.h"

RECORD(Address, .database = ZQDatabaseManager::getUsingDBHelper)

AsyncTask<Ref<GetCustAddressRequest>> ZQ50API::getCustAddresses() {
    const auto param = ZQNetworkParam::paramForAPI("getCustAddress");
    // Nothing follows the dash, as the call has no parameters.
    param->cacheKey = "getCustAddress-";
    return ZQAPI::loadWithParam<GetCustAddressRequest>(param);
}

#include "moc_CustAddress.cpp"
