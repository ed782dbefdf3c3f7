#pragma once

#include "app/ZQFramework/Store/AppSettings.h"

class ZQShareConfigureStore : public AppSettings {
    Q_OBJECT
    FIELD(QString, mode)
};

// The keys with which the application introduces itself to its outside services, from "share-keys.plist".
// A key that the file lacks is null.
class ZQShareConfigure {
public:
    static const ZQShareConfigure& sharedConfigure();
    ZQShareConfigure(); // reads the file

    QString umAppKey() const { return key("UMAppKey"); } // sharing and analytics
    QString weixinAppID() const { return key("WeiXinAppID"); }
    QString weixinAppSecret() const { return key("WeiXinAppSecret"); }
    QString qqAppID() const { return key("QqAppID"); }
    QString qqAppKey() const { return key("QqAppKey"); }
    QString iFlyAppKey() const { return key("iFlyAppKey"); } // speech

    Ref<ZQShareConfigureStore> store;
    QVariantMap activeConfigure;

private:
    QString key(const QString& name) const { return activeConfigure.value(name).toString(); }
};
