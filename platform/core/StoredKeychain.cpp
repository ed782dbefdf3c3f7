/*
 * Serves a home's secrets from memory and brings them in step with the desktop's store on a queue
 * of its own. The map secrets is what callers see, told is what the store is known to hold, and
 * while they differ there is something to write. set() changes the map, rewrites the waiting file
 * and queues meetStore(), which reads the store once, lets newer values here win, and then writes
 * until both maps are equal. The lock is given up around the calls to the store, so find() doesn't
 * wait for them.
 */
#include "platform/core/StoredKeychain.h"

#include "platform/core/DiskWrites.h"
#include "platform/core/Files.h"
#include "platform/core/KeychainFile.h"
#include "platform/core/Log.h"
#include "platform/core/PropertyList.h"
#include "platform/core/Sandbox.h"

#include <QFile>
#include <QUuid>

#include <future>

namespace {
constexpr std::chrono::seconds patienceAtTheEnd(2);

// A store that hangs holds up nothing else.
Queue& storeQueue() {
    static auto& queue = *new Queue("secret store");
    return queue;
}

template <typename Use>
void forEachSecret(const QVariantMap& secrets, Use use) {
    for (const auto& [service, accounts] : secrets.asKeyValueRange()) {
        for (const auto& [account, secret] : accounts.toMap().asKeyValueRange())
            use(service, account, secret.toByteArray());
    }
}

void put(QVariantMap& secrets, const QString& service, const QString& account, const QByteArray& secret) {
    QVariantMap accounts = secrets[service].toMap();
    accounts[account] = secret;
    secrets[service] = accounts;
}

QByteArray secretIn(const QVariantMap& secrets, const QString& service, const QString& account) {
    return secrets.value(service).toMap().value(account).toByteArray();
}

template <typename Condition>
QVariantMap thoseThat(const QVariantMap& secrets, Condition areMeant) {
    QVariantMap some;
    forEachSecret(secrets, [&](const QString& service, const QString& account, const QByteArray& secret) {
        if (areMeant(service, account, secret)) put(some, service, account, secret);
    });
    return some;
}

bool isThere(const QString&, const QString&, const QByteArray& secret) { return !secret.isEmpty(); }
}

std::shared_ptr<StoredKeychain> StoredKeychain::ofThisHome(const std::shared_ptr<SecretStore>& store,
                                                           const Keychain::Choice& mayWait) {
    const auto keychain = std::make_shared<StoredKeychain>();
    keychain->store = store;
    keychain->mayWait = mayWait;
    keychain->file = KeychainFile::path();
    keychain->itemFile = Sandbox::library() + "/Keychain/desktop-item";
    keychain->label = "Velmora (" + Sandbox::home() + ')';
    keychain->item = Files::read(keychain->itemFile).value_or("");

    // An item name on disk means that a former run stored its secrets, so the store must be read
    // before a missing secret counts as absent. Without one, the store must be present now, and
    // all there is to know is in the file.
    const bool wasInStore = !keychain->item.isEmpty();
    const SecretStore::Presence presence = store->presence();
    if (!wasInStore && presence != SecretStore::Present) return nullptr;
    const auto inFile = KeychainFile::read();
    if (!inFile) return nullptr; // and the user is told
    keychain->secrets = keychain->wereInFile = *inFile;
    keychain->isRead = !wasInStore;
    keychain->isWithoutStore = presence == SecretStore::Absent;
    if (!wasInStore) keychain->item = QUuid::createUuid().toByteArray(QUuid::Id128);
    return keychain;
}

AsyncTask<bool> StoredKeychain::open(bool mayAsk) {
    AsyncTask<bool> opened;
    {
        std::lock_guard lock(mutex);
        if (mayAsk && asking == NotYet) asking = Allowed;
        if (isRead) opened.complete(true);
    }
    storeQueue().async([self = shared_from_this(), opened] { self->meetStore(opened); });
    return opened;
}

void StoredKeychain::finish() {
    {
        std::lock_guard lock(mutex);
        if (secrets == told) return;
    }
    // Shared, since the queue may set it after the wait has run out and this function has
    // returned.
    const auto done = std::make_shared<std::promise<void>>();
    storeQueue().async([self = shared_from_this(), done] {
        self->meetStore();
        done->set_value();
    });
    done->get_future().wait_for(patienceAtTheEnd);
}

std::optional<QByteArray> StoredKeychain::find(const QString& service, const QString& account) const {
    std::lock_guard lock(mutex);
    const QVariantMap accounts = secrets.value(service).toMap();
    if (const auto secret = accounts.find(account); secret != accounts.end()) return secret->toByteArray();
    return isRead ? std::optional(QByteArray()) : std::nullopt;
}

void StoredKeychain::set(const QString& service, const QString& account, const QByteArray& secret) {
    {
        std::lock_guard lock(mutex);
        // An empty secret stays as an entry, so that readStore() doesn't bring the old one back
        // from the store.
        put(secrets, service, account, secret);
    }
    keepFile();
    storeQueue().async([self = shared_from_this()] { self->meetStore(); });
}

void StoredKeychain::meetStore(AsyncTask<bool> opened) {
    std::unique_lock lock(mutex);
    const bool mayAsk = asking == Allowed;
    lock.unlock();
    const bool isOpen = readStore(mayAsk);
    opened.complete(isOpen);
    // A failure that wasn't allowed to ask proves nothing; only one that was turns off asking for
    // the rest of the run.
    if ((isOpen && tellStore(mayAsk)) || !mayAsk) return;
    lock.lock();
    asking = Refused;
    LogWarning("the desktop's secret store doesn't open; to begin without it, remove %1", itemFile);
}

bool StoredKeychain::readStore(bool mayAsk) {
    std::unique_lock lock(mutex);
    if (isRead) return true;
    lock.unlock();
    const SecretStore::Answer answer = store->read(item, mayAsk);
    const bool isThere = store->presence() != SecretStore::Absent; // reading may have started it
    if (answer.status == SecretStore::Answer::NotFound)
        LogWarning("the desktop's secret store has lost the secrets of this home, which begins anew");
    lock.lock();
    if (isThere) isWithoutStore = false;
    if (answer.status == SecretStore::Answer::Refused) return false;
    told = PropertyList::parse(answer.content).toMap();
    // Where both have a secret, the one here wins: A=1, B=2 in the store and B=3 here give A=1,
    // B=3, which differs from told and so gets written.
    QVariantMap all = told;
    forEachSecret(secrets, [&](const QString& service, const QString& account, const QByteArray& newer) {
        put(all, service, account, newer);
    });
    secrets = all;
    return isRead = true;
}

bool StoredKeychain::tellStore(bool mayAsk) {
    std::unique_lock lock(mutex);
    // set() may change the secrets during the write, so the loop compares again. told takes the
    // whole snapshot, removed entries included, although the store gets only those that aren't
    // empty; otherwise the two maps would not become equal after a removal.
    while (secrets != told) {
        const QVariantMap newest = secrets;
        lock.unlock();
        const auto xml = PropertyList::write(thoseThat(newest, isThere));
        if (!xml || !store->write(item, label, *xml, mayAsk)) return false;
        if (!QFile::exists(itemFile)) {
            // The item's name goes to disk only after the content has been read back, because the
            // next start takes that file as the sign that the store has the secrets.
            if (store->read(item, false).content != *xml) return false;
            if (!Files::writeAtomically(itemFile, item, Files::Readers::Owner)) return false;
        }
        lock.lock();
        told = newest;
        wereInFile.clear();
        isWithoutStore = false;
    }
    lock.unlock();
    keepFile();
    return true;
}

// What the next start has to tell the store. Where there is one, no secret comes into a plain file, unless it
// may wait there.
QVariantMap StoredKeychain::contentOfFile() const {
    std::lock_guard lock(mutex);
    if (secrets == told) return {};
    return thoseThat(secrets,
                     [this](const QString& service, const QString& account, const QByteArray& secret) {
                         // With a store, three kinds may still go into the file: those unchanged
                         // since they were read from it, removals, which hold no secret, and those
                         // that may wait. mayWait takes the account first, unlike the other calls
                         // here.
                         return isWithoutStore || secret == secretIn(wereInFile, service, account) ||
                                secret.isEmpty() || (mayWait && mayWait(account, service));
                     });
}

void StoredKeychain::keepFile() {
    DiskWrites::run([self = shared_from_this()] {
        // Put together when the write runs, so it has the newest secrets. With nothing left to
        // tell, the file goes, and one already missing counts as success.
        const QVariantMap content = self->contentOfFile();
        if (!content.isEmpty()) return KeychainFile::write(self->file, content);
        return !QFile::exists(self->file) || QFile::remove(self->file);
    });
}
