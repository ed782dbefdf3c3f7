#pragma once

#include "app/ZQ50API/Cart/Regions.h"

// A paper book can be ordered before it is out; nobody has it in stock then.
constexpr qint64 copiesToOrder(qint64 stock, bool isPresale) {
    constexpr qint64 mostPreordered = 99;
    return isPresale && stock <= 0 ? mostPreordered : stock;
}

// A promise of delivery.
class ShipmentInfo : public ZQModel {
    Q_OBJECT
    FIELD(QString, overOrderTime) // how long it holds, in the server's words
    FIELD(quint64, sendDate)      // milliseconds since 1970
    FIELD(QString, shipType)
    FIELD(QString, shipTypeName)
};

// How a paper book comes to one region.
class GetStockRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<AddressDetailForStock>, address, "data.defaultAddress?")
    JSON_FIELD(qint64, displayStatus, "data.displayStatus?")
    JSON_FIELD(qint64, isPresale, "data.isPresale?")
    JSON_FIELD(qint64, isSend, "data.isSend?")
    JSON_FIELD(QString, postage, "data.postageDes?")
    JSON_FIELD(QList<Ref<ShipmentInfo>>, shipments, "data.sendDateList?")
    JSON_FIELD(qint64, stockQuantity, "data.stockQuantity?")
    JSON_FIELD(quint64, presaleSendTime, "data.presaleSendTime?")
};

namespace ZQ50API {
// Without a region's ids the server takes the user's default address.
AsyncTask<Ref<GetStockRequest>> getStockWithProductId(const QString& productId,
                                                      const QString& provinceId = {},
                                                      const QString& cityId = {}, const QString& townId = {},
                                                      const QString& quarterId = {});
}
