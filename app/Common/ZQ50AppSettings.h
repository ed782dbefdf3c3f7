#pragma once

#include "app/ZQFramework/Store/AppSettings.h"

// Settings that belong to the user who is signed in; each user of the device has their own.
class ZQ50AppSettings : public AppSettings {
    Q_OBJECT
    FIELD(QString, paperCartID)
    FIELD(QString, cartID)              // of the cart with e-books
    FIELD(QStringList, uncheckedEBooks) // which stay in it when the others are paid
    // When the two feeds of the discover tab were last read.
    FIELD(QString, qxdTime)
    FIELD(QString, fpTime)
    FIELD(bool, bHasLocation) // it may be used
    // The server's switches, the same for everybody.
    FIELD(bool, giveBookEnabled)
    FIELD(bool, ipadListeningBook)
    FIELD(bool, iphoneListeningBook)
    FIELD(bool, loginVerify)
    FIELD(bool, adSwitch)
public:
    // Those of the current user; they change with the user, so don't keep them.
    static ZQ50AppSettings& settings();
    static QString userBasedMainKey();

    QString keyForSave() const override { return key.isNull() ? userBasedMainKey() : key; }
    void reset(); // forgets the carts

private:
    void readFor(const QString& key);
    void goOnFromGuest(); // in the feeds

    QString key;
};
