#pragma once

#include "app/ZQ50API/Wallet/IntergrationGoods.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The model holds all rows: the points, then the goods in pairs.
class IntergrationStoreBusiness : public ZQBusiness {
    Q_OBJECT
public:
    static qint64 availablePoints();

    AsyncTask<> fetchIntergrationGoodsInfo(); // and before it the user's points
    AsyncTask<> buyIntergratioinGoodsWithGoodId(const QString& goodId, const QString& price);

private:
    AsyncTask<Ref<IntergrationGoodsRequest>> goodsAfterPoints();
    void showGoods(const QList<Ref<IntergrationGoodsModel>>& goods);
};
