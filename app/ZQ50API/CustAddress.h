/*
 * Describes a customer's delivery addresses and the request that lists them. Address is also a
 * database record, so a change to its fields touches what is stored as well as what the server
 * sends.
 */
#pragma once

#include "app/ZQFramework/Network/ZQAPI.h"

// Where a customer's paper books go.
class Address : public ZQModel {
    Q_OBJECT
    FIELD(QString, custId)
    FIELD(QString, custAddressId)
    FIELD(QString, country)
    JSON_FIELD(QString, countryId, "?")
    FIELD(QString, province)
    JSON_FIELD(QString, provinceId, "?")
    FIELD(QString, city)
    JSON_FIELD(QString, cityId, "?")
    FIELD(QString, town)
    JSON_FIELD(QString, townId, "?")
    FIELD(QString, quarter)
    JSON_FIELD(QString, quarterId, "?")
    FIELD(QString, addrDetail)
    FIELD(QString, shipMan)
    FIELD(QString, shipMb)
    FIELD(QString, shipTel)
    FIELD(QString, shipZip)
    FIELD(qint64, status)
    JSON_FIELD(qint64, number, "?")
};

// The default is given only by its id; to find it, compare defaultAddressId with the custAddressId
// of each address.
class GetCustAddressRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<Address>>, address, "data.address?")
    JSON_FIELD(qint64, num, "data.num?")
    JSON_FIELD(QString, defaultAddressId, "data.default.custAddressId?")
};

namespace ZQ50API {
AsyncTask<Ref<GetCustAddressRequest>> getCustAddresses();
}
