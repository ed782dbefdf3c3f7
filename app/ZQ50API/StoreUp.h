#pragma once

#include "app/ZQ50API/Deeds.h"
#include "app/ZQFramework/Network/ZQAPI.h"

class StoreUpModel : public ZQ50Request {
    Q_OBJECT
};

class CollectOperateRequest : public ZQ50Request {
    Q_OBJECT
};

namespace ZQ50API {
// A second call for the same thing cancels the first.
AsyncTask<Ref<StoreUpModel>> storeUpWithType(const QString& type, const QString& targetIds);
AsyncTask<Ref<StoreUpModel>> cancelStoreUpWithTargetIds(const QString& targetIds);

// The same for several things; these calls never cancel each other.
AsyncTask<Ref<CollectOperateRequest>> collect_addWithIDs(const QStringList& ids, const QString& type);
AsyncTask<Ref<CollectOperateRequest>> collect_removeWithIDs(const QStringList& ids);
}
