#pragma once

#include <QByteArray>
#include <QString>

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

// Moves this home's secrets into the desktop's store for good; false where there is none.
bool moveToDesktopStore();

Answer find(const QString& account, const QString& service);
bool store(const QByteArray& secret, const QString& account, const QString& service); // replaces an older one
bool remove(const QString& account, const QString& service); // true also when there was none
}
