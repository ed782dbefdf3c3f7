#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/core/Keychain.h"
#include "platform/core/SecretStore.h"

#include <QVariantMap>

#include <optional>

// The secrets of a home that are in the desktop's store, or on their way there. They are read once a run and
// held here. What the store doesn't take stays here for this run, and is offered again with every change.
// Those that may wait are there in the next run, too.
class StoredKeychain : public std::enable_shared_from_this<StoredKeychain> {
public:
    // Null when this home's secrets are in its own file, and no store is there to take them.
    static std::shared_ptr<StoredKeychain> ofThisHome(const std::shared_ptr<SecretStore>& store,
                                                      const Keychain::Choice& mayWait);

    // True when everything is known. From the first time that it may ask the user, changes may do so, too,
    // until the user or the store has refused once.
    AsyncTask<bool> open(bool mayAsk);
    void finish(); // waits a moment for what is on its way

    // Nothing when the store may have a secret that can't be read now; empty when there is none.
    std::optional<QByteArray> find(const QString& service, const QString& account) const;
    void set(const QString& service, const QString& account, const QByteArray& secret); // empty: removes it

private:
    void meetStore(AsyncTask<bool> opened = {});
    bool readStore(bool mayAsk);
    bool tellStore(bool mayAsk);
    void keepFile();
    QVariantMap contentOfFile() const;

    std::shared_ptr<SecretStore> store;
    Keychain::Choice mayWait;
    QString file, itemFile, label;
    QByteArray item;

    mutable std::mutex mutex; // guards the rest, and is never held while the store is asked
    QVariantMap secrets;      // by service and account; an empty one has been removed
    QVariantMap told;         // those that the store has
    bool isRead = false;      // else the store may have more
    enum { NotYet, Allowed, Refused } asking = NotYet;
    QVariantMap wereInFile; // before the store had any
    bool isWithoutStore = false;
};
