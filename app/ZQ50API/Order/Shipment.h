/*
 * Describes the ways of delivery for an order and the requests that list and save them. Each
 * ShipTypes entry carries its own list of possible days, and both levels can be ticked as options.
 * The choice goes back through saveShipmentWithCartId, as a delivery type with an optional day
 * type and pick-up point.
 */
#pragma once

#include "app/ZQ50API/Order/FurtherFields.h"
#include "app/ZQ50UI/Options/OptionGroup.h"
#include "app/ZQFramework/Network/ZQRequest.h"
#include "platform/core/AsyncTask.h"

// On which days a delivery may come.
class Ship_date : public ZQModel, public ZQCheckableTableViewCellViewModel {
    Q_OBJECT
    OPTION_ITEM
    FIELD(qint64, key)
    FIELD(QString, value)
    Q_PROPERTY(QString title READ title)
public:
    // Names the text for the view; key is the number beside it.
    QString title() const { return value; }
};

// A way of delivery.
class ShipTypes : public FurtherShipTypeFields, public ZQCheckableTableViewCellViewModel {
    Q_OBJECT
    OPTION_ITEM
    FIELD(qint64, ship_type)
    FIELD(QString, type_name)
    FIELD(QString, cod_desc) // about paying on delivery
    JSON_FIELD(QList<Ref<Ship_date>>, ship_date, "?")
    Q_PROPERTY(QString typeName READ typeName)
    Q_PROPERTY(QString codSupportDes READ codSupportDes)
public:
    QString typeName() const { return type_name; }
    // Adds the parentheses only if there is a text, so that an empty description doesn't show as
    // "()".
    QString codSupportDes() const { return cod_desc.isEmpty() ? "" : '(' + cod_desc + ')'; }
};

// The days come within each way of delivery, so changing the way also changes which days can be
// chosen.
class GetShipmentOptionsRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<ShipTypes>>, shipTypes, "data.shipTypes?")
};

namespace ZQ50API {
// The cityId is that of the address's smallest region.
AsyncTask<Ref<GetShipmentOptionsRequest>>
getShipmentOptionsWithCartId(const QString& cartId, const QString& orderSequenceId, qint64 orderItemsType,
                             const QString& cityId, const QString& townId, const QString& shopId,
                             bool isLocalArrive);
// What is null or none is left out.
AsyncTask<> saveShipmentWithCartId(const QString& cartId, const QString& orderSequenceId, qint64 shipType,
                                   std::optional<qint64> shipDateType, const QString& pickUpId,
                                   const QString& pickUpTownId);
}
