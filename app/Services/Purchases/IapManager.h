#pragma once

#include "app/ZQ50API/Wallet/Purchase.h"

class BellPurchase;
class UIViewController;
class ZQEBook;

// Everything is bought here: books, loans and plans with bells; bells and memberships in the phone's store.
// Each task ends, once. Main thread only.
class IapManager {
public:
    // What errors' codes tell apart. Other refusals keep the server's code.
    enum Failure {
        Owned = 4,
        OffSale = 6,
        TooFewBells = 7,
        Network = 10,
        Busy = 11,
        Declined = 12,
        NotRenewed = 13
    };
    static inline const QString domain = "IapManager";

    // An e-book to buy or to renew. The recharge page lists those for which the bells are too few.
    struct Product {
        QString bookId = {};
        QString title = {};
        QString author = {};
        QString cover = {}; // its address
        qint64 price = 0;   // in bells; 0 when the server is to tell it
    };
    static Product productWithEBook(const ZQEBook& book);

    enum Kind { Bought = 1, Renewed = 2 };
    struct Purchase {
        Kind kind = Bought;
        Ref<PurchaseRequest> answer = {};
        qint64 days = 0; // of a renewal
    };
    using Result = AsyncTask<Purchase>;

    // Tells the user why nothing was bought, unless he knows: an error that nobody takes does so by itself.
    static void tellRefusal(const Error& refusal);
    static QString wordsOf(const Error& refusal); // also where the server has none

    static IapManager& defaultIapManager(); // from then on it hears of the store's transactions

    // With bells: balance, price, confirmation, payment. They show their own loading HUD. Books may be
    // serials, and come from channels. When the bells are too few the recharge page opens, over a reader that
    // buys.
    Result buyBookWithProduct(const QList<Product>& books, const QStringList& channels = {},
                              UIViewController* reader = nullptr);
    Result renewBookWithProductId(const Product& book);               // offers more days or the book itself
    Result buyReadingPlanWithPlanId(qint64 planId, qint64 planPrice); // a free one without a question

    // In the phone's store; they succeed once the server has credited the purchase.
    AsyncTask<> buyVCWithID(const QString& productId); // bells, or a "Reader_VIP_…" membership
    // Charge again what was paid and not credited.
    AsyncTask<> restoreComletedTransactions(); // bells
    AsyncTask<> restoreVIPTransactions();
    // The receipts of the books that the store's account has bought, as one text. They are kept in
    // "IAP.plist" of the Library folder, by product.
    AsyncTask<QString> restoreBookReceipts();

private:
    IapManager();
    Result start(const Ref<BellPurchase>& next, Result (BellPurchase::*way)());

    Ref<BellPurchase> purchase; // the latest
};
