/*
 * Hands purchases with bells to a BellPurchase and those of the phone's store to Receipts and
 * PhoneStore. A bell purchase is filled in first and then goes through start, which checks the
 * login, turns away a second purchase while the first still holds its place, and gives the caller
 * a task of its own. Errors are put into the codes of IapManager on the way out. Creating the
 * manager installs the payment sheet and has unfinished payments claimed, then and after a login.
 */
#include "app/Services/Purchases/IapManager.h"

#include "app/Common/SignInToBuy.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/Services/Purchases/Pay/OrderBells.h"
#include "app/Services/Purchases/Pay/PaymentSheet.h"
#include "app/Services/Purchases/Purchase/BellPurchase.h"
#include "app/Services/Purchases/Receipts/Receipts.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIAlertViewExtension.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "app/ZQFramework/Network/ZQAPI.h"
#include "app/ZQFramework/Notifications.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/core/Files.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Sandbox.h"

#include <QFile>

namespace {
// In the codes that callers tell apart, and in words for the user.
Error purchaseError(const Error& error) {
    // The domain is tested before any code, for codes of other domains may coincide with ours by
    // number: a foreign code 6 becomes Network, not OffSale.
    if (error.domain != ZQAPI::domain && error.domain != IapManager::domain)
        return {IapManager::domain, IapManager::Network,
                error.message.isEmpty() ? "网络错误" : error.message};
    if (error.code == Refusal::TooFewBells) return {IapManager::domain, IapManager::TooFewBells, "余额不足"};
    if (error.code == IapManager::OffSale)
        return {IapManager::domain, error.code, "抱歉，该图书已经下架，您不能购买。"};
    return error;
}

// Works on what purchaseError has sorted. The listed codes pass unchanged, and a server refusal
// outside the list ends as NotRenewed, which tellRefusal shows under a title.
Error renewalError(const Error& error) {
    const QList<int> known{IapManager::Owned,    IapManager::OffSale, IapManager::TooFewBells,
                           IapManager::Declined, IapManager::Busy,    Refusal::PriceChanged};
    if (!error || known.contains(error.code)) return error;
    if (error.code == IapManager::Network)
        return {IapManager::domain, IapManager::Network, "网络连接失败，请检查您的网络。"};
    return {IapManager::domain, IapManager::NotRenewed, "交易未成功,请重新购买"};
}

// The server knows more than the page that has made the offer.
bool isOfferOutdated(const Error& refusal) {
    const QList<int> others{IapManager::TooFewBells, IapManager::Network, IapManager::Busy,
                            IapManager::Declined};
    return refusal && !others.contains(refusal.code);
}

// By earlier runs, or before the user signed out.
void claimWhatIsPaid() {
    Receipts::chargeUnfinished();
    OrderBells::claimExpected();
}

// Merges into the receipts already on disk, so products absent from this restore keep theirs. Two
// transactions r1 and r2 of one product leave r2 in the file, while the returned text is "r1,r2".
// Without transactions the file stays untouched and the text is empty.
QString keepBookReceipts(const QList<PhoneStore::Transaction>& transactions) {
    const QString path = Sandbox::library() + "/IAP.plist";
    QVariantMap kept = QFile::exists(path) ? PropertyList::readFile(path).toMap() : QVariantMap();
    QStringList receipts;
    for (const PhoneStore::Transaction& transaction : transactions) {
        kept[transaction.productId] = transaction.receipt;
        receipts << transaction.receipt;
    }
    if (!receipts.isEmpty())
        Files::writeWithoutWaiting(path, *PropertyList::write(kept)); // the store has them
    return receipts.join(',');
}
}

IapManager::Product IapManager::productWithEBook(const ZQEBook& book) {
    return {.bookId = book.bookId, .title = book.name, .author = book.author, .cover = book.cover};
}

void IapManager::tellRefusal(const Error& refusal) {
    if (!refusal || refusal.code == Declined) return;
    if (refusal.code == OffSale) {
        showWithTitle("提示", refusal.message, "关闭");
    } else if (refusal.code == NotRenewed) {
        showWithTitle("提示", refusal.message);
    } else {
        ZQHUD::alertWithMessage(wordsOf(refusal)); // also over the recharge page
    }
}

QString IapManager::wordsOf(const Error& refusal) {
    return refusal.message.isEmpty() ? "购买失败！" : refusal.message;
}

IapManager& IapManager::defaultIapManager() {
    static auto* manager = new IapManager; // outlives the program
    return *manager;
}

IapManager::IapManager() {
    PaymentSheet::install();
    mainQueue(nullptr, claimWhatIsPaid); // after the launch, which takes up the user
    // Needed again after a login, because expected orders are kept per owner and claimExpected
    // does nothing while nobody is logged in.
    NotificationCenter::shared().addObserver(nullptr, UserDidLoginNotification,
                                             [](const Notification&) { claimWhatIsPaid(); });
}

// A second tap must not start a second purchase.
IapManager::Result IapManager::start(const Ref<BellPurchase>& next, Result (BellPurchase::*way)()) {
    if (!mayBuyOrLogIn()) return Result::cancelled();
    // makeWay does more than answer: it ends an unconfirmed purchase whose page has been left,
    // which frees the place. A confirmed one holds it until its task has ended.
    if (purchase && !purchase->makeWay()) return Result::withError({domain, Busy, "正在购买，请稍候"});
    purchase = next;
    Result outcome; // of its own, so that no caller can stop a payment half way
    outcome.tellUnlessTaken(tellRefusal);
    // The goods are copied out now, so the handler needs nothing from the purchase later.
    // Observers hear that the offer is outdated before the caller's task fails.
    next->start(way).continueWith(nullptr, [outcome, goods = next->goods()](const Result& ended) mutable {
        if (ended.succeeded()) return void(outcome.complete(ended.result()));
        const Error refusal = purchaseError(ended.takeError());
        if (isOfferOutdated(refusal))
            NotificationCenter::shared().post(OfferOutdatedNotification, nullptr, goods);
        outcome.fail(refusal);
    });
    return outcome;
}

IapManager::Result IapManager::buyBookWithProduct(const QList<Product>& books, const QStringList& channels,
                                                  UIViewController* reader) {
    // The fields are set before start, which reads goods() and runs the first step at once.
    const auto next = make<BellPurchase>();
    next->books = books;
    next->channels = channels;
    next->reader = reader;
    return start(next, &BellPurchase::buyBooks);
}

IapManager::Result IapManager::renewBookWithProductId(const Product& book) {
    const auto next = make<BellPurchase>();
    next->books = {book};
    // start has already run purchaseError, on whose codes renewalError relies. A failure without
    // an error passes as it is.
    return start(next, &BellPurchase::renewLoan).continueWithError(nullptr, [](const Result& failed) {
        return failed.error() ? Result::withError(renewalError(failed.takeError())) : failed;
    });
}

IapManager::Result IapManager::buyReadingPlanWithPlanId(qint64 planId, qint64 planPrice) {
    const auto next = make<BellPurchase>();
    // Must not be 0, for goods() tells a plan from books by it.
    next->planId = planId;
    next->planPrice = planPrice;
    return start(next, &BellPurchase::buyPlan);
}

AsyncTask<> IapManager::buyVCWithID(const QString& productId) { return Receipts::buy(productId); }

AsyncTask<> IapManager::restoreComletedTransactions() { return Receipts::chargeAgain(Receipts::Kind::Bells); }
AsyncTask<> IapManager::restoreVIPTransactions() { return Receipts::chargeAgain(Receipts::Kind::VIP); }

AsyncTask<QString> IapManager::restoreBookReceipts() {
    return PhoneStore::restoreCompletedTransactions().then(nullptr, keepBookReceipts);
}
