/*
 * Fetches the ways of delivery for one order of a cart and saves the chosen one. Fetching sends a
 * fixed set of parameters; saving starts from the required ones and adds the others only if the
 * caller gave them.
 */
#include "app/ZQ50API/Order/Shipment.h"

#include "app/ZQ50API/CacheKeys.h"

AsyncTask<Ref<GetShipmentOptionsRequest>>
ZQ50API::getShipmentOptionsWithCartId(const QString& cartId, const QString& orderSequenceId,
                                      qint64 orderItemsType, const QString& cityId, const QString& townId,
                                      const QString& shopId, bool isLocalArrive) {
    // Kept in a variable since both the request and its key need it. The flag goes out as 1 or 0.
    const QVariantMap parameters{{"cartId", cartId},
                                 {"orderSequenceId", orderSequenceId},
                                 {"orderItemsType", orderItemsType},
                                 {"cityId", cityId},
                                 {"townId", townId},
                                 {"shopId", shopId},
                                 {"isLocalArrive", int(isLocalArrive)}};
    return ZQAPI::get<GetShipmentOptionsRequest>("getShipmentOptions", parameters,
                                                 cacheKeyOf("getShipmentOptions", parameters));
}

AsyncTask<> ZQ50API::saveShipmentWithCartId(const QString& cartId, const QString& orderSequenceId,
                                            qint64 shipType, std::optional<qint64> shipDateType,
                                            const QString& pickUpId, const QString& pickUpTownId) {
    QVariantMap parameters{
        {"cartId", cartId}, {"orderSequenceId", orderSequenceId}, {"shipType", shipType}, {"version", "2"}};
    // Tests for presence, not for the number, so a day type of 0 is sent too.
    if (shipDateType) parameters["shipDateType"] = *shipDateType;
    // Only a null string is left out. An empty one that isn't null is sent, so pass QString() and
    // not "" to omit a pick-up point.
    if (!pickUpId.isNull()) parameters["pickUpId"] = pickUpId;
    if (!pickUpTownId.isNull()) parameters["pickUpTownId"] = pickUpTownId;
    return getKeyed<ZQ50Request>("saveShipment", parameters).withoutValue();
}

#include "moc_Shipment.cpp"
