#include "app/Services/Purchases/IapManager.h"

#include "app/Services/Purchases/Pay/PaymentSheet.h"
#include "app/Services/Purchases/Purchase/BellPurchase.h"
#include "app/Services/Purchases/Receipts/Receipts.h"
#include "app/ZQFramework/Category/NSDictionaryObject.h"
#include "app/ZQFramework/Network/ZQAPI.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Sandbox.h"

#include <QFile>

namespace {
constexpr int serverLacksBells = 10013;

// In the codes that callers tell apart.
Error purchaseError(const Error& error) {
    if (error.domain != ZQAPI::domain && error.domain != IapManager::domain)
        return {IapManager::domain, IapManager::Network,
                error.message.isEmpty() ? "网络错误" : error.message};
    if (error.code == serverLacksBells) return {IapManager::domain, IapManager::TooFewBells, "余额不足"};
    return error;
}

QString keepBookReceipts(const QList<PhoneStore::Transaction>& transactions) {
    const QString path = Sandbox::library() + "/IAP.plist";
    QVariantMap kept = QFile::exists(path) ? PropertyList::readFile(path).toMap() : QVariantMap();
    QStringList receipts;
    for (const PhoneStore::Transaction& transaction : transactions) {
        kept[transaction.productId] = transaction.receipt;
        receipts << transaction.receipt;
    }
    if (!receipts.isEmpty()) PropertyList::writeFile(path, kept);
    return receipts.join(',');
}
}

IapManager::Product IapManager::productWithEBook(const ZQEBook& book) {
    const auto known = [](const QString& text) { return text.isNull() ? QString("") : text; };
    return NSDictionaryObject::objectWithNSDictionary({{"bookId", book.bookId},
                                                       {"saleId", book.bookId},
                                                       {"imageURL", known(book.cover)},
                                                       {"priceValue", 0},
                                                       {"title", book.name},
                                                       {"author", known(book.author)},
                                                       {"count", 1},
                                                       {"channelId", ""}});
}

IapManager& IapManager::defaultIapManager() {
    static auto* manager = new IapManager; // outlives the program
    return *manager;
}

IapManager::IapManager() {
    PaymentSheet::install();
    mainQueue(nullptr, Receipts::chargeUnfinished); // after the launch, which takes up the user
}

// A second tap must not start a second purchase.
IapManager::Result IapManager::alone(const std::function<Result()>& purchase) {
    if (!current.isCompleted()) return Result::withError({domain, Busy, "正在购买，请稍候"});
    current = purchase();
    Result outcome; // of its own, so that no caller can stop a payment half way
    current.continueWith(nullptr, [outcome](const Result& ended) mutable {
        ended.succeeded() ? outcome.complete(ended.result()) : outcome.fail(purchaseError(ended.error()));
    });
    return outcome;
}

IapManager::Result IapManager::buyBookWithProduct(const QList<Product>& books, const QStringList& channels,
                                                  int from) {
    return alone([&] { return BellPurchase{books, channels, from}.buyBooks(); });
}

IapManager::Result IapManager::buyOriginalNovelWithProduct(const Product& serial, const QString& channel,
                                                           int from) {
    return buyBookWithProduct({serial}, {channel}, from);
}

IapManager::Result IapManager::renewBookWithProductId(const Product& book, int from) {
    return alone([&] { return BellPurchase{{book}, {}, from}.renewLoan(); });
}

IapManager::Result IapManager::buyReadingPlanWithPlanId(qint64 planId, qint64 planPrice, int from) {
    return alone([&] { return BellPurchase{{}, {}, from}.buyPlan(planId, planPrice); });
}

AsyncTask<> IapManager::buyVCWithID(const QString& productId, int) {
    return PhoneStore::buy(productId).then(nullptr, Receipts::charge);
}

AsyncTask<> IapManager::restoreComletedTransactions() { return Receipts::chargeAgain(Receipts::Kind::Bells); }
AsyncTask<> IapManager::restoreVIPTransactions() { return Receipts::chargeAgain(Receipts::Kind::VIP); }

AsyncTask<QString> IapManager::restoreBookReceipts() {
    return PhoneStore::restoreCompletedTransactions().then(nullptr, keepBookReceipts);
}
