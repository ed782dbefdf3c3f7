/*
 * Takes a paid transaction from the phone's store into the local list, sends it to the server and
 * drops it once that is settled. A new purchase goes through keptEntry and chargeNew, leftovers of
 * earlier runs through chargeUntilItWorks, and a restore by hand through chargeAgain; they meet in
 * chargeEntry, whose outcome settleEntry records. An entry's presence in IapInfoManager's list is
 * the shared sign that it is still owed.
 */
#include "app/Services/Purchases/Receipts/Receipts.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/Owner.h"
#include "app/Services/Library/Monthly/MonthlyChannelRecord.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/Services/Purchases/Receipts/IapInfoManager.h"
#include "app/ZQ50API/Wallet/Payments.h"
#include "app/ZQFramework/Network/NetworkReturn.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"

namespace {
const QString buyerKey = "phoneStoreBuyer"; // the store doesn't tell for whom a transaction is

// Finds the entry by its receipt, so a transaction that the store reports again renews the known
// entry instead of adding a second one.
Ref<IapInfoModel> keptEntry(const PhoneStore::Transaction& transaction) {
    IapInfoManager& store = IapInfoManager::shareInstance();
    const IapInfoManager::Entries known = store.iapInfoList();
    const auto found = std::ranges::find(known, transaction.receipt,
                                         [](const auto& kept) { return kept->transactionReceipt; });
    const auto entry = found != known.end() ? *found : make<IapInfoModel>();
    // Noted only for a new entry: a known one keeps its buyer, even if somebody else has begun a
    // purchase since.
    if (found == known.end()) entry->userId = UserDefaults::standard().string(buyerKey);
    entry->transactionReceipt = transaction.receipt;
    entry->productIdentifier = transaction.productId;
    entry->lastModeifyDate = QDateTime::currentDateTime();
    store.safe_addObject(entry);
    // Finished only once the entry is on the disk. Until then the store goes on holding the
    // transaction, and chargeUnfinished can pick it up in a later run.
    if (store.saveIapInfoList()) PhoneStore::finish(transaction);
    return entry;
}

// An entry without a noted buyer counts as belonging to whoever is logged in.
bool isCurrentUsers(const Ref<IapInfoModel>& entry) {
    return entry->userId.isEmpty() || entry->userId == Owner::current();
}

void settleEntry(const Ref<IapInfoModel>& entry, const Error& error) {
    IapInfoManager& store = IapInfoManager::shareInstance();
    // Success and the server's verdict that the receipt is worthless both end the matter. After
    // other errors the entry stays, with the time and the reason of the failure.
    if (!error || (error.domain == ZQAPI::domain && error.code == ZQ50API::worthlessReceipt)) {
        store.safe_removeObject(entry);
        // Needed where keptEntry couldn't save the entry and so left the transaction open in the
        // store.
        PhoneStore::finish({entry->productIdentifier, entry->transactionReceipt});
    } else {
        entry->lastModeifyDate = QDateTime::currentDateTime();
        entry->errorDesc = error.message;
    }
    store.saveIapInfoList();
}

AsyncTask<> chargeEntry(const Ref<IapInfoModel>& entry) {
    if (!isCurrentUsers(entry)) return AsyncTask<>::cancelled(); // it waits for its buyer
    const QString referer = entry->isVIP() ? BuryPoint::modelWrap().referer : QString();
    return ZQ50API::creditReceipt(entry->transactionReceipt, entry->productIdentifier, referer)
        .withoutValue()
        .continueWith(nullptr, [entry](const AsyncTask<>& credit) {
            // A cancelled request says nothing about the receipt, so the entry stays as it was.
            // The credit's own outcome is passed on to the caller either way.
            if (!credit.isCancelled()) settleEntry(entry, credit.takeError());
            return credit;
        });
}

bool isOwed(const Ref<IapInfoModel>& entry) {
    return IapInfoManager::shareInstance().iapInfoList().contains(entry);
}

// Nobody who has paid should have to ask for it, or believe that he must pay again.
void chargeUntilItWorks(const Ref<IapInfoModel>& entry) {
    askUntilItWorks([entry] {
        // Looked up anew at each attempt, because chargeAgain may have settled the entry in the
        // meantime.
        if (!isOwed(entry)) return AsyncTask<>::withValue({}); // it was restored by hand, or is worthless
        if (ZQNetworkParam::token().isEmpty()) return AsyncTask<>::cancelled();
        return chargeEntry(entry).then(nullptr, [entry](Nothing) {
            NotificationCenter::shared().post(refreshBellsNotification);
            if (entry->isVIP()) MonthlyChannelRecord::shareInstance().loadGetUserChannelBookListJSON();
        });
    });
}

// Tries once while the user waits. An answer from the server itself is passed on as it is; after
// another failure, such as a lost network, the attempts go on in the background and the user reads
// that his payment has succeeded and will be credited later.
AsyncTask<> chargeNew(const Ref<IapInfoModel>& entry) {
    return chargeEntry(entry).continueWithError(nullptr, [entry](const AsyncTask<>& failed) {
        const Error& error = failed.takeError();
        if (error.domain == ZQAPI::domain || !isOwed(entry)) return failed;
        chargeUntilItWorks(entry);
        return AsyncTask<>::withError({error.domain, error.code, "付款成功，网络恢复后会自动到账"});
    });
}
}

AsyncTask<> Receipts::buy(const QString& productId) {
    // Must be written before the store is asked: the transaction may turn up only in a later run,
    // where keptEntry reads the buyer from here.
    UserDefaults::standard().set(buyerKey, Owner::current());
    UserDefaults::standard().synchronize();
    return PhoneStore::buy(productId).then(nullptr, [](const PhoneStore::Transaction& transaction) {
        return chargeNew(keptEntry(transaction));
    });
}

void Receipts::chargeUnfinished() {
    // The store's transactions join the list first, so that the loop below charges them together
    // with those loaded from the disk.
    for (const PhoneStore::Transaction& transaction : PhoneStore::unfinishedTransactions())
        keptEntry(transaction);
    for (const auto& entry : IapInfoManager::shareInstance().iapInfoList())
        chargeUntilItWorks(entry);
}

AsyncTask<> Receipts::chargeAgain(Kind kind) {
    const bool isVIP = kind == Kind::VIP;
    IapInfoManager::Entries owed = IapInfoManager::shareInstance().iapInfoList();
    owed.removeIf([=](const auto& entry) { return entry->isVIP() != isVIP || !isCurrentUsers(entry); });
    if (owed.isEmpty())
        return AsyncTask<>::withError({"IapManager", -1, isVIP ? "没有会员可以恢复" : "没有铃铛可以恢复"});

    // Charges the entries one after another and turns each outcome into a bool, so a failure
    // doesn't keep the next from its turn. Failed, credited, failed gives false, true, true, and
    // the whole succeeds.
    auto anyCredited = AsyncTask<bool>::withValue(false);
    for (const auto& entry : std::as_const(owed))
        anyCredited = anyCredited.then(nullptr, [entry](bool before) {
            return chargeEntry(entry).continueWith(
                nullptr, [before](const AsyncTask<>& credit) { return before || credit.succeeded(); });
        });
    return anyCredited.then(nullptr, [isVIP](bool credited) {
        return credited ? AsyncTask<>::withValue({})
                        : AsyncTask<>::withError({"IapManager", -2, isVIP ? "找回会员失败" : "找回铃铛失败"});
    });
}

bool Receipts::hasReceiptsOf(const QString& userPubId) {
    // An empty id would match the entries whose buyer isn't known.
    return !userPubId.isEmpty() &&
           std::ranges::any_of(IapInfoManager::shareInstance().iapInfoList(),
                               [&](const auto& entry) { return entry->userId == userPubId; });
}

void Receipts::takeOverReceiptsOf(const QString& userPubId) {
    if (userPubId.isEmpty()) return;
    // The copied list shares its entries with the manager, so the new owner is set in the
    // manager's own list, which is then saved.
    for (const auto& entry : IapInfoManager::shareInstance().iapInfoList())
        if (entry->userId == userPubId) entry->userId = Owner::current();
    IapInfoManager::shareInstance().saveIapInfoList();
}
