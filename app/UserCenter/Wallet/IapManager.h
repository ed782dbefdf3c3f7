#pragma once

#include "app/ZQFramework/ComesLater.h"
#include "platform/core/AsyncTask.h"

// Purchases through the phone's own store.
namespace IapManager {
inline void observePurchases() { comesLater("Purchases in the application"); }

// With bells. The result's "code" is 1 for a purchase.
inline AsyncTask<QVariantMap> buyBookWithProduct(const QList<Ref<Object>>&, const QStringList& /*channels*/,
                                                 int /*from*/) {
    comesLater("Buying books");
    return AsyncTask<QVariantMap>::withError({"zqapi", -1, "购买功能即将上线，敬请期待"});
}
inline AsyncTask<QVariantMap> buyOriginalNovelWithProduct(const Ref<Object>& product, const QString& channel,
                                                          int from) {
    return buyBookWithProduct({product}, {channel}, from);
}
}
