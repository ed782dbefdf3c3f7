#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

namespace ZQ50API {
// The name and all values, joined by hyphens.
inline QString cacheKeyOf(const QString& name, const QVariantMap& parameters) {
    return name + "-" + QVariant(parameters.values()).toStringList().join('-');
}

// A GET whose cache key is named after the action, unless another name is given.
template <typename T>
auto getKeyed(const QString& action, const QVariantMap& parameters, const QString& keyName = {}) {
    const auto param = ZQNetworkParam::paramForAPI(action, parameters);
    param->cacheKey = cacheKeyOf(keyName.isNull() ? action : keyName, parameters);
    return ZQAPI::loadWithParam<T>(param);
}
}
