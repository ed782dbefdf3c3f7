#pragma once

#include "app/ZQ50API/Cart/Regions.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// The user's addresses, for their list and their editor.
class AddressManagerBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    FIELD(QString, selectedAddressID)
public:
    AsyncTask<> loadCustAddress(bool selectMode); // the model becomes rows of AMAddressCellViewModel
    AsyncTask<Ref<AddressDetail>> getAddressDetail(const QString& addressId);

    // Adds it when there is no id.
    AsyncTask<> modifyAddress(const QString& addressId, const Address& address, bool asDefault);
    AsyncTask<> deleteAddress(const QString& addressId);
};
