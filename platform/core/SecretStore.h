#pragma once

#include <QByteArray>
#include <QString>

// Where a desktop keeps secrets; the keychain has one item there. Every question may take long, as the store
// may ask the user or hang: off the main thread only.
class SecretStore {
public:
    enum Presence { Absent, Present, Unknown }; // Unknown: no way leads to the desktop's services now
    struct Answer {
        enum Status { Found, NotFound, Refused } status; // Refused: there may be an item
        QByteArray content;
    };
    virtual ~SecretStore() = default;

    virtual Presence presence() = 0;
    // Unless it may ask the user, a store that is locked refuses.
    virtual Answer read(const QByteArray& item, bool mayAsk) = 0;
    virtual bool write(const QByteArray& item, const QString& label, const QByteArray& content,
                       bool mayAsk) = 0;
};
