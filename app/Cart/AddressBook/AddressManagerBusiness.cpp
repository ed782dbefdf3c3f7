/*
 * Fetches the user's addresses and sends changes to them. The list becomes row view models, with a
 * summary on top when it isn't used for picking; the form asks for a single full record. Adding,
 * changing and deleting set no model here, so the caller loads the list again to show their
 * effect.
 */
#include "app/Cart/AddressBook/AddressManagerBusiness.h"

#include "app/Cart/AddressBook/AMAddressCell.h"
#include "app/ZQ50API/Cart/AddressActions.h"
#include "app/ZQFramework/Business/Sending.h"

AsyncTask<> AddressManagerBusiness::loadCustAddress(bool selectMode) {
    using Row = ZQ50TableViewCellViewModel;
    return loadPage({}, ZQ50API::getCustAddresses(), [=, this](const Ref<GetCustAddressRequest>& answer) {
        CellViewModels rows;
        for (const Ref<Address>& address : answer->address) {
            const auto shown = make<AMAddressCellViewModel>();
            shown->record = address;
            shown->isDefaultAddress = address->custAddressId == answer->defaultAddressId;
            // selectedAddressID is read when the answer arrives, not when the request is made.
            shown->selected = selectMode && address->custAddressId == selectedAddressID;
            rows << Row::modelWithReuseIdentifier(selectMode ? "AMAddressCell+Select" : "AMAddressCell",
                                                  shown);
        }
        // Row 0 is then no address, which a handler of row events has to allow for. An empty list
        // gets no summary, so it is still empty when it reaches ListPart.
        if (!selectMode && !rows.isEmpty())
            rows.prepend(
                Row::modelWithReuseIdentifier("AMAddressSummaryCell", QVariantMap{{"total", answer->num}}));
        return ListPart::byNumber(rows, false);
    });
}

AsyncTask<Ref<AddressDetail>> AddressManagerBusiness::getAddressDetail(const QString& addressId) {
    using Detail = AsyncTask<Ref<AddressDetail>>;
    return ask(ZQ50API::getAddressInfoWithAddressId(addressId), "detail")
        .then(nullptr, [](const Ref<GetCustAddressInfoRequest>& answer) {
            // An answer without addresses becomes an error, so whoever waits for the value gets an
            // actual detail.
            if (answer->addresses.isEmpty())
                return Detail::withError({"zqapi", emptyResult, "没有找到这条收货地址"});
            return Detail::withValue(answer->addresses.first());
        });
}

AsyncTask<> AddressManagerBusiness::modifyAddress(const QString& addressId, const Address& address,
                                                  bool asDefault) {
    // Adding and changing share one key, whereas each deletion is keyed by its address.
    return sendOnce(*this, "save", [&] {
        return addressId.isEmpty() ? ZQ50API::addNewAddress(address, asDefault)
                                   : ZQ50API::modifyAddress(address, asDefault, addressId);
    });
}

AsyncTask<> AddressManagerBusiness::deleteAddress(const QString& addressId) {
    return sendOnce(*this, "delete " + addressId,
                    [&] { return ZQ50API::deleteAddressWithAddressId(addressId); });
}

#include "moc_AddressManagerBusiness.cpp"
