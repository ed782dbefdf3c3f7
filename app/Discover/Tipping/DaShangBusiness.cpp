/*
 * Turns the server requests for the offered amounts, the account and the payment into tasks for a
 * page. The balance is not returned by its task but put into yue, so listeners learn of it through
 * yueChanged.
 */
#include "app/Discover/Tipping/DaShangBusiness.h"

#include "app/ZQ50API/Block.h"
#include "app/ZQ50API/Discover/DiscoverActions.h"
#include "app/ZQ50API/Wallet/Account.h"
#include "app/ZQFramework/Business/Sending.h"

AsyncTask<QStringList> DaShangBusiness::getDaShang() {
    return ask(ZQ50API::getDaShangInfo()).then(this, [](const Ref<BlockRequest>& answer) {
        QStringList amounts = answer->block.split(',');
        // An answer of "10, 50" splits into "10" and " 50"; trimming takes off the space that the
        // split leaves.
        for (QString& amount : amounts)
            amount = amount.trimmed();
        return amounts;
    });
}

AsyncTask<> DaShangBusiness::loadBalance() {
    return ask(ZQ50API::getAccount()).then(this, [this](const Ref<AccountRequest>& answer) {
        setYue(answer->account->masterAccountMoney);
    });
}

AsyncTask<> DaShangBusiness::rewardWithDigestId(const QString& digestId, const QString& cId,
                                                const QString& channelType, qint64 cons) {
    // The key "tip" is the same for all articles and amounts.
    return sendOnce(*this, "tip", [&] {
        return ZQ50API::loadRewardWithDigestId(digestId, cId, channelType, cons).withoutValue();
    });
}

#include "moc_DaShangBusiness.cpp"
