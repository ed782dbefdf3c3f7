#pragma once

#include "app/ZQ50API/Cart/Regions.h"

class GetCustAddressInfoRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<AddressDetail>>, addresses, "data.addressInfo.addresses")
};

namespace ZQ50API {
AsyncTask<Ref<GetCustAddressInfoRequest>> getAddressInfoWithAddressId(const QString& addressId);
AsyncTask<> addNewAddress(const Address& address, bool defaultAddress);
AsyncTask<> modifyAddress(const Address& address, bool isDefaultAddress, const QString& custAddressId);
AsyncTask<> setDefaultAddressWithAddressId(const QString& addressId);
AsyncTask<> deleteAddressWithAddressId(const QString& addressId);
// Where the order that is being placed goes.
AsyncTask<> saveShipAddress(const Address& address, const QString& shopId, const QString& cartId,
                            const QString& orderSequenceId);
}
