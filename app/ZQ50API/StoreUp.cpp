/*
 * Adds things to the user's collection and removes them, in two ways that share the same two
 * action names. The calls for a single string of ids post a form through postStoreUp; the calls
 * for a list join the ids and send them as parameters through loadStoreUp. Both helpers set a
 * cache key made of the action and the targets.
 */
#include "app/ZQ50API/StoreUp.h"

namespace {
const QString storeUpSave = "zQReaderStoreUpSave";
const QString storeUpCancel = "zQReaderStoreUpCancel";

AsyncTask<Ref<StoreUpModel>> postStoreUp(const QString& action, const QVariantMap& form, const QString& key) {
    const auto param = ZQNetworkParam::paramForAPI(action, {}, form);
    // Target 42 of type t is saved under "zQReaderStoreUpSave-t-42" and cancelled under
    // "zQReaderStoreUpCancel-42", so a save and a cancel never share a key.
    param->cacheKey = action + '-' + key;
    return ZQAPI::postWithParam<StoreUpModel>(param);
}

AsyncTask<Ref<CollectOperateRequest>> loadStoreUp(const QString& action, const QVariantMap& parameters,
                                                  const QString& key) {
    const auto param = ZQNetworkParam::paramForAPI(action, parameters);
    param->cacheKey = action + '-' + key;
    return ZQAPI::loadWithParam<CollectOperateRequest>(param);
}
}

AsyncTask<Ref<StoreUpModel>> ZQ50API::storeUpWithType(const QString& type, const QString& targetIds) {
    return postStoreUp(storeUpSave, {{"type", type}, {"targetIds", targetIds}}, type + '-' + targetIds);
}

AsyncTask<Ref<StoreUpModel>> ZQ50API::cancelStoreUpWithTargetIds(const QString& targetIds) {
    return postStoreUp(storeUpCancel, {{"targetIds", targetIds}}, targetIds);
}

AsyncTask<Ref<CollectOperateRequest>> ZQ50API::collect_addWithIDs(const QStringList& ids,
                                                                  const QString& type) {
    // The ids 3 and 7 become "3,7". An empty list becomes an empty string, and the request is
    // still made.
    const QString targetIds = ids.join(',');
    return loadStoreUp(storeUpSave, {{"type", type}, {"targetIds", targetIds}}, type + '-' + targetIds);
}

AsyncTask<Ref<CollectOperateRequest>> ZQ50API::collect_removeWithIDs(const QStringList& ids) {
    // Removing needs no type: the ids alone are sent, and they alone follow the action in the key.
    return loadStoreUp(storeUpCancel, {{"targetIds", ids.join(',')}}, ids.join(','));
}

#include "moc_StoreUp.cpp"
