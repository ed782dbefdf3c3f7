/*
 * Fetches the user's balance, the details of gold and silver bells and the recharge offers, and
 * works out what the models show. Both bell calls use the one action getAccountInfo through
 * fetchBellInfo and differ in the account type, "master" for gold and "attach" for silver, and in
 * the answer type.
 */
#include "app/ZQ50API/Wallet/Account.h"

#include "app/ZQFramework/Network/ZQAppMode.h"

namespace {
template <typename Answer>
AsyncTask<Ref<Answer>> fetchBellInfo(const QString& accountType) {
    // Device type and token are put into the form itself, read afresh for each request.
    const QVariantMap form{{"deviceType", ZQNetworkParam::commonParameters().value("deviceType").toString()},
                           {"accountType", accountType},
                           {"token", ZQNetworkParam::token()}};
    return ZQAPI::postWithParam<Answer>(ZQNetworkParam::paramForAPI("getAccountInfo", {}, form));
}
}

QString Account::balance() const {
    // With 12 gold and 5 silver bells this gives "铃铛余额：12金铃铛 5银铃铛".
    return QString("铃铛余额：%1金铃铛 %2银铃铛").arg(masterAccountMoney).arg(attachAccountMoney);
}

SilverBellDetailModel::Kind SilverBellDetailModel::kind() const {
    // This test must come first: with a surplus of "0" and status "2" the bells are UsedUp, not
    // Expired. toLongLong also yields 0 for text that isn't a whole number.
    if (surplusMoney.toLongLong() == 0) return UsedUp;
    return status == "2" ? Expired : Available;
}

AsyncTask<Ref<AccountRequest>> ZQ50API::getAccount() { return ZQAPI::get<AccountRequest>("getAccount"); }

AsyncTask<Ref<GoldenBellRequest>> ZQ50API::fetchGoldenBellInfo() {
    return fetchBellInfo<GoldenBellRequest>("master");
}

AsyncTask<Ref<SilverBellRequest>> ZQ50API::fetchSilverBellInfo() {
    return fetchBellInfo<SilverBellRequest>("attach");
}

AsyncTask<Ref<RechargeRequest>> ZQ50API::loadGetDepositShowView() {
    // Mode 1 asks for payment 1015, every other mode for 1014.
    return ZQAPI::get<RechargeRequest>(
        "getDepositShowView",
        {{"paymentId", ZQAppMode::mode() == 1 ? 1015 : 1014}, {"fromPaltform", "rd_ios"}},
        "getDepositShowView");
}

#include "moc_Account.cpp"
