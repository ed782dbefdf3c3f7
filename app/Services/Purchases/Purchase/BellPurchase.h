#pragma once

#include "app/Services/Purchases/IapManager.h"
#include "app/Services/Purchases/Purchase/AlertBuyInfoManageController.h"

class GetBorrowRenewOptionsRequest;

// One purchase with bells, from the tap to its end, on the road that all share: balance, price, confirmation,
// payment. Who leaves the page from which it came before he has confirmed buys nothing.
class BellPurchase : public Actor {
    Q_OBJECT
public:
    using Result = IapManager::Result;
    using Way = Result (BellPurchase::*)();

    QList<IapManager::Product> books;
    QStringList channels;
    QPointer<UIViewController> reader; // which gets the recharge page over itself
    qint64 planId = 0, planPrice = 0;

    BellPurchase();
    Result start(Way way); // one of these, once
    Result buyBooks();
    Result renewLoan();
    Result buyPlan();

    QVariantMap goods() const; // as notifications name them
    bool makeWay();            // whether another may begin; ends this one if it has been left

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
    using Question = std::function<Ref<AlertPopupController>(const PriceChosen& chosen)>;

    bool isWanted(); // ends it as declined, before it is confirmed, if its page has been left
    template <typename T>
    AsyncTask<T> askForPrice(const AsyncTask<T>& request);
    AsyncTask<int> askUser(const Question& question);

    Result offerRenewal();
    Result offerBooks(const Ref<Account>& account, const Ref<EbookOrderFlowV2Request>& flow);
    Result payForBooks(const Account& account, const Price& price);
    Result payForPlan();
    Result takeRenewalChoice(const GetBorrowRenewOptionsRequest& offer, int choice);
    Result sendToRecharge(const Account& account, const Price& price);
    QStringList bookIds() const;

    const QPointer<UIViewController> page; // where it began
    const QVariantMap cameBy;              // what led there, as the server counts it
    Result course;
    bool isConfirmed = false;
};
