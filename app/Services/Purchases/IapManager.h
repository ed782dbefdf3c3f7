#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/core/Object.h"

class ZQEBook;

// Everything is bought here: books, loans and plans with bells; bells and memberships in the phone's store.
// Each task ends, once. Main thread only.
class IapManager {
public:
    // What errors' codes tell apart. Other refusals keep the server's code.
    enum Failure { Owned = 4, OffSale = 6, TooFewBells = 7, Network = 10, Busy = 11, Declined = 12 };
    enum ResultCode { Bought = 1, Renewed = 2 }; // a result's "code"
    static constexpr int withoutRecharge = 5;    // the origin whose callers open the recharge page themselves
    static inline const QString domain = "IapManager";

    // A product answers "bookId", and for the recharge page "imageURL", "title", "author" and "priceValue".
    using Product = Ref<Object>;
    using Result = AsyncTask<QVariantMap>;
    static Product productWithEBook(const ZQEBook& book);

    static IapManager& defaultIapManager(); // from then on it hears of the store's transactions

    // With bells: balance, price, confirmation, payment. They show their own loading HUD, and open the
    // recharge page when the bells are too few. "result" is a Ref<PurchaseRequest>.
    Result buyBookWithProduct(const QList<Product>& books, const QStringList& channels, int from);
    Result buyOriginalNovelWithProduct(const Product& serial, const QString& channel, int from);
    // Offers more days or the book itself. A renewal also has the days as "number".
    Result renewBookWithProductId(const Product& book, int from);
    // A free plan is taken without a question. "result" is a Ref<ZQ50Request>.
    Result buyReadingPlanWithPlanId(qint64 planId, qint64 planPrice, int from);

    // In the phone's store; they succeed once the server has credited the purchase.
    AsyncTask<> buyVCWithID(const QString& productId, int from); // bells, or a "Reader_VIP_…" membership
    // Charge again what was paid and not credited.
    AsyncTask<> restoreComletedTransactions(); // bells
    AsyncTask<> restoreVIPTransactions();
    // The receipts of the books that the store's account has bought, as one text. They are kept in
    // "IAP.plist" of the Library folder, by product.
    AsyncTask<QString> restoreBookReceipts();

private:
    IapManager();
    Result alone(const std::function<Result()>& purchase);

    Result current = Result::cancelled();
};
