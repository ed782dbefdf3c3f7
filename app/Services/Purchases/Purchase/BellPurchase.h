#pragma once

#include "app/Links/UserPages.h"
#include "app/Services/Purchases/IapManager.h"

class Account;
class EbookOrderFlowV2Request;
class GetBorrowRenewOptionsRequest;

// One purchase with bells, on the road that all share: balance, price, confirmation, payment.
struct BellPurchase {
    using Result = IapManager::Result;

    QList<IapManager::Product> books = {};
    QStringList channels = {};
    IapManager::Recharge recharge = IapManager::WithRecharge;

    Result buyBooks() const;
    Result renewLoan() const;
    Result buyPlan(qint64 planId, qint64 bells) const;

    // Ends a purchase that still waits for its price though its page has been left; answers whether it did.
    static bool giveUpLeftQuestion();
    // What the latest one that came to nothing for want of bells would have cost.
    static const MissingBells& latestShortage();

private:
    struct Price {
        qint64 bells = 0;
        qint64 inGold = 0; // the part that silver bells can't pay
        qint64 saving = 0;
        bool isPromotion = false;

        static Price bestOf(const EbookOrderFlowV2Request& flow);
        static Price commonOf(const EbookOrderFlowV2Request& flow);
        qint64 missingIn(const Account& account) const;
    };

    Result offerRenewal() const;
    Result offerBooks(const Ref<Account>& account, const Ref<EbookOrderFlowV2Request>& flow) const;
    Result payForBooks(const Account& account, const Price& price) const;
    Result takeRenewalChoice(const GetBorrowRenewOptionsRequest& offer, int choice) const;
    Result sendToRecharge(const Account& account, const Price& price) const;
    QStringList bookIds() const;
};
