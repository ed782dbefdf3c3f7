/*
 * Keeps secrets in the place that useStore() has chosen: the secret store, or a file that holds
 * them all. For the file, a change edits a copy of the whole dictionary, which lookups see at
 * once, and a queued job then writes it. The mutex guards this waiting dictionary but not the
 * choice of place, so useStore() must come before other threads ask for secrets.
 */
#include "platform/core/Keychain.h"

#include "platform/core/DiskWrites.h"
#include "platform/core/KeychainFile.h"
#include "platform/core/StoredKeychain.h"

#include <memory>
#include <mutex>

namespace {
std::shared_ptr<StoredKeychain> inStore; // null while the secrets are in the file

std::mutex mutex;                             // guards these two, and is never held while secrets are written
std::shared_ptr<const QVariantMap> unwritten; // newer than what is stored
bool isStored = true;                         // what was last written

// Call with the mutex held. Unwritten secrets go first: a change built on the older file would
// lose the change before it.
std::optional<QVariantMap> items() { return unwritten ? *unwritten : KeychainFile::read(); }

// Another thread's newer secrets may be written by the way, or have been.
bool writeNewest() {
    std::unique_lock lock(mutex);
    const auto newest = unwritten;
    // Two quick changes queue two jobs. If the first has already written both, the second finds
    // nothing left and passes on that result.
    if (!newest) return isStored;
    lock.unlock();
    const bool isWritten = KeychainFile::write(KeychainFile::path(), *newest);
    lock.lock();
    // Compares pointers: a change made during the write has put another dictionary here, which
    // must stay for its own job.
    if (unwritten == newest) unwritten = nullptr;
    return isStored = isWritten;
}

// False also when nothing may be changed, as the stored secrets can't be read.
bool change(const std::function<void(QVariantMap&)>& edit) {
    {
        std::lock_guard lock(mutex);
        auto all = items();
        if (!all) return false;
        edit(*all);
        unwritten = std::make_shared<const QVariantMap>(*all);
    }
    // Behind counts as success, as the write is still queued and lookups already see the change.
    return DiskWrites::run(writeNewest) != DiskWrites::Failed;
}
}

void Keychain::useStore(const std::shared_ptr<SecretStore>& store, const Choice& mayWait) {
    inStore = store ? StoredKeychain::ofThisHome(store, mayWait) : nullptr;
}

AsyncTask<bool> Keychain::openStore(bool mayAsk) {
    return inStore ? inStore->open(mayAsk).onMainThread() : AsyncTask<bool>::withValue(true);
}

void Keychain::finish() {
    if (inStore) inStore->finish();
}

Keychain::Answer Keychain::find(const QString& account, const QString& service) {
    if (inStore) {
        const auto secret = inStore->find(service, account);
        // An empty secret stands for a missing one, which is why remove() sets an empty one in the
        // store.
        return {!secret             ? Answer::Failed
                : secret->isEmpty() ? Answer::NotFound
                                    : Answer::Found,
                secret.value_or("")};
    }
    std::lock_guard lock(mutex);
    const auto all = items();
    if (!all) return {Answer::Failed, {}};
    const QVariantMap accounts = all->value(service).toMap();
    if (!accounts.contains(account)) return {Answer::NotFound, {}};
    return {Answer::Found, accounts[account].toByteArray()};
}

bool Keychain::store(const QByteArray& secret, const QString& account, const QString& service) {
    if (inStore) {
        inStore->set(service, account, secret);
        return true;
    }
    return change([&](QVariantMap& all) {
        QVariantMap accounts = all[service].toMap();
        accounts[account] = secret;
        all[service] = accounts;
    });
}

bool Keychain::remove(const QString& account, const QString& service) {
    // Failed doesn't end here: for the file, change() tries to read again and refuses if it can't.
    if (find(account, service).status == Answer::NotFound) return true;
    if (inStore) {
        inStore->set(service, account, {});
        return true;
    }
    return change([&](QVariantMap& all) {
        QVariantMap accounts = all[service].toMap();
        accounts.remove(account);
        // The last account takes its service along, so no empty dictionaries pile up.
        accounts.isEmpty() ? void(all.remove(service)) : void(all[service] = accounts);
    });
}
