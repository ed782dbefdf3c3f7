/*
 * Holds the region tree's records, the address forms that answers use, and helpers that build or
 * shorten addresses. The two detail classes add or rename keys while the fields stay those of
 * Address, so the helpers take any of them. Regions become an address through addressWithRegions,
 * and an address is cut down to its region through addressWithAddress.
 */
#pragma once

#include "app/ZQ50API/CustAddress.h"

// A place in the seller's tree of country, provinces, cities, towns and quarters.
class Regions : public ZQModel {
    Q_OBJECT
    FIELD(QString, id)
    FIELD(QString, is_cod)
    FIELD(QString, is_cod_pos)
    FIELD(QString, is_pick_up)
    FIELD(QString, name)
    FIELD(QString, zip_format)
public:
    // addressWithRegions writes these itself, so its list starts at the province, not at the
    // country.
    static inline const QString chinaId = "9000", chinaName = "中国";
};

class GetAddressListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<Regions>>, regions, "data.regions?")
};

// An address whose names arrive under keys such as "cityName"; the class infos tie them to the
// inherited fields.
class AddressDetail : public Address {
    Q_OBJECT
    Q_CLASSINFO("country", "countryName")
    Q_CLASSINFO("province", "provinceName")
    Q_CLASSINFO("city", "cityName")
    Q_CLASSINFO("town", "townName")
    Q_CLASSINFO("quarter", "quarterName")
    FIELD(bool, isDefault)
    FIELD(bool, isValidAddress)
    FIELD(QString, pickUpId)
    FIELD(QString, pickUpTownId)
    FIELD(qint64, useTimes)
};

// As the answer about a book's stock writes it.
class AddressDetailForStock : public AddressDetail {
    Q_OBJECT
    Q_CLASSINFO("custId", "cust_id")
    Q_CLASSINFO("custAddressId", "addr_id")
    Q_CLASSINFO("country", "country_name")
    Q_CLASSINFO("countryId", "country_id?")
    Q_CLASSINFO("province", "province_name")
    Q_CLASSINFO("provinceId", "province_id?")
    Q_CLASSINFO("city", "city_name")
    Q_CLASSINFO("cityId", "city_id?")
    Q_CLASSINFO("town", "town_name")
    Q_CLASSINFO("townId", "town_id?")
    Q_CLASSINFO("quarter", "quarter_name")
    Q_CLASSINFO("quarterId", "quarter_id?")
    Q_CLASSINFO("shipMan", "ship_name")
    Q_CLASSINFO("shipMb", "ship_mb")
    Q_CLASSINFO("addrDetail", "ship_address")
    Q_CLASSINFO("shipZip", "ship_zip")
    Q_CLASSINFO("pickUpTownId", "?")
    Q_CLASSINFO("pickUpId", "?")
    Q_CLASSINFO("isDefault", "?")
    Q_CLASSINFO("isValidAddress", "?")
    Q_CLASSINFO("useTimes", "?")
};

// A municipality is its own city.
inline QString cityOf(const Address& address) {
    // Falls back on the name only; the city's id is not touched.
    return address.city.isEmpty() ? address.province : address.city;
}

inline QString townWithQuarter(const QString& town, const QString& quarter) {
    // Avoids saying a name twice: town "A" with quarter "A" or none gives "A", with quarter "B" it
    // gives "A B".
    return quarter.isEmpty() || quarter == town ? town : town + ' ' + quarter;
}

// The region alone, without receiver and street.
template <typename Record = Address>
Ref<Record> addressWithAddress(const Address& address) {
    // The members pointed to belong to Address, so Record must derive from it. Fields not listed
    // keep what make gave them.
    const auto region = make<Record>();
    for (const auto part :
         {&Address::country, &Address::countryId, &Address::province, &Address::provinceId, &Address::cityId,
          &Address::town, &Address::townId, &Address::quarter, &Address::quarterId})
        (*region).*part = address.*part;
    // Left out of the list above because an empty city takes the province's name here, while
    // cityId is copied as it is.
    region->city = cityOf(address);
    return region;
}

// The list runs province, city, town, quarter and may stop early.
Ref<Address> addressWithRegions(const QList<Ref<Regions>>& fromProvinceDown);

namespace ZQ50API {
AsyncTask<Ref<GetAddressListRequest>> getAddressListWithParentId(const QString& parentId);
}
