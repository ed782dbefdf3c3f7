#include "app/ZQ50API/Cart/AddressActions.h"

#include "app/ZQ50API/CacheKeys.h"
#include "app/ZQFramework/Network/RequestIds.h"

namespace {
QString orElse(const QString& text, const QString& otherwise = "") {
    return text.isEmpty() ? otherwise : text;
}

template <typename Answer = ZQ50Request>
auto askAboutAddress(const QString& action, const QVariantMap& parameters) {
    return ZQAPI::get<Answer>(action, parameters, ZQ50API::cacheKeyOf(action, parameters));
}

QVariantMap parametersOfAddress(const Address& address, bool isDefault) {
    return {{"receiverName", orElse(address.shipMan)},
            {"mobile", orElse(address.shipMb)},
            {"tel", orElse(address.shipTel)},
            {"countryId", orElse(address.countryId)},
            {"provinceId", orElse(address.provinceId)},
            {"cityId", orElse(address.cityId, "0")},
            {"regionId", orElse(address.townId, "0")},
            {"quarterId", orElse(address.quarterId, "0")},
            {"addressDetail", orElse(address.addrDetail)},
            {"postcode", orElse(address.shipZip)},
            {"isDefault", isDefault ? "1" : "0"}};
}
}

AsyncTask<Ref<GetCustAddressInfoRequest>> ZQ50API::getAddressInfoWithAddressId(const QString& addressId) {
    return askAboutAddress<GetCustAddressInfoRequest>("getCustAddressInfo", {{"custAddressId", addressId}});
}

AsyncTask<> ZQ50API::addNewAddress(const Address& address, bool defaultAddress) {
    const QVariantMap parameters = parametersOfAddress(address, defaultAddress);
    const QStringList deed{"address", address.shipMan, address.townId, address.addrDetail};
    return askAboutAddress("addCustAddress", withRequestId(parameters, deed.join(' '))).withoutValue();
}

AsyncTask<> ZQ50API::modifyAddress(const Address& address, bool isDefaultAddress,
                                   const QString& custAddressId) {
    QVariantMap parameters = parametersOfAddress(address, isDefaultAddress);
    parameters["custAddressId"] = custAddressId;
    return askAboutAddress("modifyCustAddress", parameters).withoutValue();
}

AsyncTask<> ZQ50API::setDefaultAddressWithAddressId(const QString& addressId) {
    return askAboutAddress("defaultCustAddress", {{"custAddressId", addressId}}).withoutValue();
}

AsyncTask<> ZQ50API::deleteAddressWithAddressId(const QString& addressId) {
    return askAboutAddress("deleteCustAddress", {{"custAddressId", addressId}}).withoutValue();
}

AsyncTask<> ZQ50API::saveShipAddress(const Address& address, const QString& shopId, const QString& cartId,
                                     const QString& orderSequenceId) {
    QVariantMap parameters{{"shipMan", address.shipMan},
                           {"shipTel", orElse(address.shipTel)},
                           {"shipMb", orElse(address.shipMb)},
                           {"shipZip", address.shipZip},
                           {"shopId", orElse(shopId)},
                           {"addrId", orElse(address.custAddressId, "0")},
                           {"countryId", address.countryId},
                           {"provinceId", address.provinceId},
                           {"cityId", orElse(address.cityId, "0")},
                           {"townId", orElse(address.townId, "0")},
                           {"addrDetail", address.addrDetail},
                           {"orderSequenceId", orElse(orderSequenceId)},
                           {"cartId", orElse(cartId)},
                           {"version", "2"}};
    if (orElse(address.quarterId, "0") != "0") parameters["quarterId"] = address.quarterId;
    return askAboutAddress("saveShipAddress", parameters).withoutValue();
}

#include "moc_AddressActions.cpp"
