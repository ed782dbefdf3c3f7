#pragma once

#include "app/ZQFramework/Store/AppSettings.h"

// Which host configuration is selected.
class ZQNetworkConfigureStore : public AppSettings {
    Q_OBJECT
    FIELD(QString, mode)
};

// Where the seller's servers are: one of the named configurations in "network-configure.plist". The
// environment variable VELMORA_HOSTS names another such file.
class ZQNetworkConfigure {
public:
    static ZQNetworkConfigure& sharedConfigure();
    ZQNetworkConfigure(); // reads the file; a new selection counts from the next start

    // Complete addresses.
    QString apiHost() const { return entry("api"); } // every action, and downloads of books
    QString logHost() const { return entry("log"); } // everything about logging in
    // Beginnings of addresses.
    QString baseHost() const { return entry("base"); }
    QString htmlHost() const { return entry("html"); }
    QString h5shareHost() const { return entry("h5share"); }
    QString noteSyncHost() const { return entry("noteSync"); }

    // The instant-messaging service as "host:port", and the account there from which the seller writes.
    QString messagingHost() const { return entry("messaging"); }
    QString messagingSender() const { return entry("messagingSender"); }

    QStringList coverHosts() const { return activeConfigure.value("covers").toStringList(); } // up to ten

    QString storeInfoBlock() const {
        return entry("storeInfoBlock");
    } // the block that describes the store front
    bool online() const { return activeConfigure.value("online").toBool(); } // the production servers

    Ref<ZQNetworkConfigureStore> store;
    QVariantMap configure; // by name
    QVariantMap activeConfigure;

private:
    QString entry(const QString& name) const { return activeConfigure.value(name).toString(); }
};
