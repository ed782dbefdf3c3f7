/*
 * Lists the goods that points can buy and exchanges points for one of them.
 */
#include "app/ZQ50API/Wallet/IntergrationGoods.h"

#include "app/ZQFramework/Network/RequestIds.h"

AsyncTask<Ref<IntergrationGoodsRequest>> ZQ50API::loadIntergrationGoodsList() {
    return ZQAPI::get<IntergrationGoodsRequest>("getGoodsList");
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::buyIntergrationGoodsWithGoodId(const QString& goodId,
                                                                    const QString& price) {
    const QVariantMap goods{{"goodId", goodId}, {"price", price}};
    // The request id is asked for under the goods alone, "exchange 7" for goods 7; the price is
    // sent but isn't part of that text.
    return ZQAPI::post<ZQ50Request>("integralBuyGoods", withRequestId(goods, "exchange " + goodId));
}

#include "moc_IntergrationGoods.cpp"
