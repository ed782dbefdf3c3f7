/*
 * Fetches the books behind the store account's receipt and assigns them to the current user on the
 * server. updateAppStoreBookList has to succeed in restoring a receipt first, because
 * syncAppStoreBooksToCurrentUser sends the receiptData that it left behind. Both go through send,
 * which turns transport failures, empty answers and refusals into the class's own error codes.
 */
#include "app/Shelf/CloudPages/ZQAppStoreBookManager.h"

#include "app/Services/Purchases/IapManager.h"
#include "app/ZQFramework/Network/RawAnswer.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"

namespace {
template <typename T>
AsyncTask<T> storeBooksFailure(ZQAppStoreBookManager::Failure code) {
    return AsyncTask<T>::withError({"ZQAppStoreBookManager", code});
}
}

AsyncTask<QVariantList> ZQAppStoreBookManager::updateAppStoreBookList() {
    return ask(IapManager::defaultIapManager().restoreBookReceipts(), "restore")
        .continueWith(this, [this](const AsyncTask<QString>& restore) {
            // Cancellation is passed on as such, before the error check, so that callers don't see
            // it as RestoreFailed.
            if (restore.isCancelled()) return AsyncTask<QVariantList>::cancelled();
            if (restore.takeError()) return storeBooksFailure<QVariantList>(RestoreFailed);
            // A failed restore returns above and so leaves the receipt of an earlier one in place.
            receiptData = restore.result();
            // Nothing to restore is a valid outcome: the list is empty and the server isn't asked.
            if (receiptData.isEmpty()) return AsyncTask<QVariantList>::withValue({});
            return send("getIAPOrderDetail", {{"isFilterSynced", "NO"}})
                .then(nullptr, [](const QVariantMap& data) { return data["ebookList"].toList(); });
        });
}

AsyncTask<ZQAppStoreBookManager::Synced> ZQAppStoreBookManager::syncAppStoreBooksToCurrentUser() {
    // Without a receipt there is nothing to assign, so this fails at once with NoReceipt and sends
    // no request.
    if (receiptData.isEmpty()) return storeBooksFailure<Synced>(NoReceipt);
    return send("syncIAPBooks", {}).then(nullptr, [](const QVariantMap& data) {
        return Synced{data["successCount"].toLongLong(), data["failCount"].toLongLong()};
    });
}

void ZQAppStoreBookManager::cancelAllNetworkTasks() {
    // These must be the same topics that were given to ask; send uses the action's name as its
    // topic.
    for (const char* topic : {"restore", "getIAPOrderDetail", "syncIAPBooks"})
        stopAsking(topic);
}

AsyncTask<QVariantMap> ZQAppStoreBookManager::send(const QString& action, QVariantMap parameters) {
    // The receipt goes along with each request; parameters is a copy, so the caller's map stays as
    // it was.
    parameters["receiptData"] = receiptData;
    const auto param = ZQNetworkParam::paramWithHost(ZQNetworkConfigure::sharedConfigure().noteSyncHost(),
                                                     action, parameters);
    return ask(ZQAPI::postWithParam<QByteArray>(param), action)
        .continueWith(this, [](const AsyncTask<QByteArray>& request) {
            if (request.isCancelled()) return AsyncTask<QVariantMap>::cancelled();
            if (request.takeError()) return storeBooksFailure<QVariantMap>(RequestFailed);
            const RawAnswer answer(ZQAPI::loadWithJSONData<QVariant>(request.result()));
            if (answer.whole.isEmpty()) return storeBooksFailure<QVariantMap>(SenselessAnswer);
            if (!answer.isAccepted()) return storeBooksFailure<QVariantMap>(Refused);
            return AsyncTask<QVariantMap>::withValue(answer.data);
        });
}

#include "moc_ZQAppStoreBookManager.cpp"
