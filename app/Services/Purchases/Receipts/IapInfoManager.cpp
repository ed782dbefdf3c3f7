/*
 * Holds the list of uncredited purchases in memory and mirrors it in a property list. The file is
 * read once, when the single manager is made; after that the list in memory counts, and changes
 * reach the disk only through saveIapInfoList. One mutex guards the list, since adding, removing,
 * copying and saving may come from different threads.
 */
#include "app/Services/Purchases/Receipts/IapInfoManager.h"

#include "platform/core/DateFormat.h"
#include "platform/core/DiskWrites.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Sandbox.h"

#include <QFile>

namespace {
QVariantMap dictionaryOf(const IapInfoModel& entry) {
    return {{"transactionReceipt", entry.transactionReceipt},
            {"productIdentifier", entry.productIdentifier},
            {"lastModeifyDate", DateFormat::text(entry.lastModeifyDate, "yyyy-MM-dd'T'HH:mm:ssZZZ")},
            {"errorDesc", entry.errorDesc.isNull() ? QString("") : entry.errorDesc},
            {"userId", entry.userId.isNull() ? QString("") : entry.userId}};
}

Ref<IapInfoModel> entryOf(const QVariantMap& stored) {
    // An entry without one of these three is dropped on loading. A missing errorDesc or userId is
    // accepted and reads as empty.
    for (const char* key : {"transactionReceipt", "productIdentifier", "lastModeifyDate"})
        if (!stored.contains(key)) return nullptr;
    const auto entry = make<IapInfoModel>();
    entry->transactionReceipt = stored["transactionReceipt"].toString();
    entry->productIdentifier = stored["productIdentifier"].toString();
    entry->lastModeifyDate = QDateTime::fromString(stored["lastModeifyDate"].toString(), Qt::ISODate);
    entry->errorDesc = stored["errorDesc"].toString();
    entry->userId = stored["userId"].toString();
    return entry;
}
}

IapInfoManager& IapInfoManager::shareInstance() {
    // Never deleted, so the mutex and the list can still be used while other statics are being
    // destroyed at exit.
    static auto* manager = new IapInfoManager; // outlives the program
    return *manager;
}

QString IapInfoManager::path() { return Sandbox::caches() + "/IapInfo.plist"; }

IapInfoManager::Entries IapInfoManager::getIapDataFromLocal() {
    if (!QFile::exists(path())) return {};
    Entries loaded;
    for (const QVariant& stored : PropertyList::readFile(path()).toList())
        if (const auto entry = entryOf(stored.toMap())) loaded << entry;
    return loaded;
}

IapInfoManager::Entries IapInfoManager::iapInfoList() const {
    // The caller gets a copy of the list and may add or remove entries while looping over it. The
    // entries in it are the shared ones, so a change to their fields shows here too.
    std::lock_guard lock(mutex);
    return entries;
}

void IapInfoManager::safe_addObject(const Ref<IapInfoModel>& entry) {
    std::lock_guard lock(mutex);
    if (entry && !entries.contains(entry)) entries << entry;
}

void IapInfoManager::safe_removeObject(const Ref<IapInfoModel>& entry) {
    std::lock_guard lock(mutex);
    entries.removeAll(entry);
}

bool IapInfoManager::saveIapInfoList() {
    std::lock_guard lock(mutex);
    QVariantList stored;
    for (const auto& entry : std::as_const(entries))
        stored << dictionaryOf(*entry);
    // The job owns copies of the data and the path, so it needs neither the list nor the lock if
    // it ends after this call.
    return DiskWrites::run([stored, file = path()] { return PropertyList::writeFile(file, stored); }) ==
           DiskWrites::Done;
}

#include "moc_IapInfoManager.cpp"
