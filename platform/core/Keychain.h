#pragma once

#include "platform/core/AsyncTask.h"

#include <QByteArray>
#include <QString>

#include <functional>

class SecretStore;

// Secrets by account and service, in a file that only the user can read, or in the desktop's secret store.
// Usable from any thread.
namespace Keychain {
struct Answer {
    enum Status {
        Found,
        NotFound,
        Failed
    }; // Failed: there may be an item, but the keychain can't be read now
    Status status = NotFound;
    QByteArray secret;
};

using Choice = std::function<bool(const QString& account, const QString& service)>;

// Moves this home's secrets into the store for good, or reads those that are there. Before anything else is
// asked of the keychain. Secrets that may wait do so in the file, from one run to the next, until the store
// takes them.
void useStore(const std::shared_ptr<SecretStore>& store, const Choice& mayWait = {});
// Ends on the main thread, and true when the secrets can be read; it may take as long as the user does. He is
// asked only once he may be, and never again when he has refused.
AsyncTask<bool> openStore(bool mayAsk);
void finish(); // gives the store a moment for what is on its way

Answer find(const QString& account, const QString& service);
bool store(const QByteArray& secret, const QString& account, const QString& service); // replaces an older one
bool remove(const QString& account, const QString& service); // true also when there was none
}
