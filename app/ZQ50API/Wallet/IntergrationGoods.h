#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// Something that points can buy.
class IntergrationGoodsModel : public ZQModel {
    Q_OBJECT
    FIELD(QString, goodsId)
    FIELD(QString, goodsName)
    FIELD(QString, goodsIcon)
    FIELD(QString, goodsCode)
    FIELD(QString, goodsIntegralValue) // its price
    FIELD(qint64, goodsSort)
    FIELD(qint64, goodsValidityDay)
    FIELD(quint64, putawayDate)
    FIELD(QString, goodsBusiness)
    FIELD(QString, promotionTag)
    FIELD(QString, goodsRemark)
    FIELD(QString, bellActivityCode)
};

class IntergrationGoodsRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<IntergrationGoodsModel>>, goodsList, "data.goodsList")
};

namespace ZQ50API {
inline constexpr int tooFewPoints = 34001;

AsyncTask<Ref<IntergrationGoodsRequest>> loadIntergrationGoodsList();
// For the price that was shown; the server refuses another one.
AsyncTask<Ref<ZQ50Request>> buyIntergrationGoodsWithGoodId(const QString& goodId, const QString& price);
}
