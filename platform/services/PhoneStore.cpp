/*
 * Sells products through Checkout and keeps the paid ones in two property lists that map receipts
 * to product ids. buy enters a transaction in the unfinished ledger, and finish takes it out by
 * its receipt; the completed ledger serves restoring. A change reads the whole ledger and writes
 * it back, so changes must not overlap. Prices alone live in memory and have to be learned again
 * in each run.
 */
#include "platform/services/PhoneStore.h"

#include "platform/core/Files.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Sandbox.h"
#include "platform/services/Checkout.h"

#include <QFile>
#include <QUuid>

namespace PhoneStore {
namespace {
const QString unfinishedLedger = "/StoreUnfinished.plist", completedLedger = "/StoreCompleted.plist";

QHash<QString, QString>& storePrices() {
    static QHash<QString, QString> prices;
    return prices;
}

// Products by their receipts.
QVariantMap readLedger(const QString& name) {
    const QString path = Sandbox::library() + name;
    // Before the first purchase there is no file, which counts as an empty ledger.
    return QFile::exists(path) ? PropertyList::readFile(path).toMap() : QVariantMap();
}

// The store itself lies far away, and keeps nobody waiting for this phone's disk.
bool writeLedger(const QString& name, const QVariantMap& entries) {
    return Files::writeWithoutWaiting(Sandbox::library() + name, *PropertyList::write(entries));
}

QList<Transaction> transactionsIn(const QString& ledger) {
    QList<Transaction> all;
    const QVariantMap entries = readLedger(ledger);
    // The map is sorted by receipt, so the order follows the product ids and not the time of
    // purchase.
    for (const auto& [receipt, product] : entries.asKeyValueRange())
        all << Transaction{product.toString(), receipt};
    return all;
}

AsyncTask<Transaction> record(const QString& ledger, const QString& productId) {
    // The random part gives two purchases of one product separate entries, which are finished one
    // by one.
    const Transaction paid{productId, productId + ':' + QUuid::createUuid().toString(QUuid::Id128)};
    QVariantMap entries = readLedger(ledger);
    entries[paid.receipt] = productId;
    // The buyer hears of success only once writeLedger has reported it.
    if (writeLedger(ledger, entries)) return AsyncTask<Transaction>::withValue(paid);
    return AsyncTask<Transaction>::withError({domain, Failed, "购买失败"});
}
}

void learnPrice(const QString& productId, double yuan) {
    // 6 becomes "6.00"; a later price replaces the earlier one.
    storePrices()[productId] = QString::number(yuan, 'f', 2);
}

AsyncTask<Transaction> buy(const QString& productId) {
    using enum Checkout::Outcome;
    // A product whose price was never learned goes to Checkout with an empty one.
    return Checkout::decide({"应用商店", "应用内购买", storePrices().value(productId)})
        .then(nullptr, [productId](Checkout::Outcome outcome) {
            if (outcome == Paid) return record(unfinishedLedger, productId);
            // Nobody ends this task, so the caller gets neither a result nor an error.
            if (outcome == Silent) return AsyncTask<Transaction>();
            return AsyncTask<Transaction>::withError(outcome == Cancelled
                                                         ? Error{domain, Failure::Cancelled, "取消购买"}
                                                         : Error{domain, Failure::Failed, "购买失败"});
        });
}

QList<Transaction> unfinishedTransactions() { return transactionsIn(unfinishedLedger); }

void finish(const Transaction& transaction) {
    QVariantMap entries = readLedger(unfinishedLedger);
    // Nothing is written for an unknown receipt, so finishing twice does no harm.
    if (entries.remove(transaction.receipt)) writeLedger(unfinishedLedger, entries);
}

AsyncTask<QList<Transaction>> restoreCompletedTransactions() {
    // The ledger is read now and only the answer comes later; a purchase added in between is not
    // in it.
    return AsyncTask<QList<Transaction>>::delay(0, transactionsIn(completedLedger));
}

void addCompletedTransaction(const QString& productId) { record(completedLedger, productId); }
}
