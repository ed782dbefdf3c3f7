#include "app/ZQ50API/Book/Stock.h"

#include "app/ZQ50API/CacheKeys.h"

AsyncTask<Ref<GetStockRequest>> ZQ50API::getStockWithProductId(const QString& productId,
                                                               const QString& provinceId,
                                                               const QString& cityId, const QString& townId,
                                                               const QString& quarterId) {
    return getKeyed<GetStockRequest>("getPaperMediaStock",
                                     ZQNetworkParam::onlyGiven({{"productId", productId},
                                                                {"provinceId", provinceId},
                                                                {"cityId", cityId},
                                                                {"townId", townId},
                                                                {"quarterId", quarterId}}));
}

#include "moc_Stock.cpp"
