/*
 * Turns a chosen path through the region tree into an address, and fetches the regions below a
 * given parent.
 */
#include "app/ZQ50API/Cart/Regions.h"

Ref<Address> addressWithRegions(const QList<Ref<Regions>>& fromProvinceDown) {
    const auto address = make<Address>();
    const auto take = [&](int level, QString& id, QString& name) {
        // value() gives null past the end, so a short path is fine: two regions fill province and
        // city and leave town and quarter untouched.
        const Ref<Regions> region = fromProvinceDown.value(level);
        if (!region) return;
        id = region->id;
        name = region->name;
    };
    address->countryId = Regions::chinaId;
    address->country = Regions::chinaName;
    take(0, address->provinceId, address->province);
    take(1, address->cityId, address->city);
    take(2, address->townId, address->town);
    take(3, address->quarterId, address->quarter);
    return address;
}

AsyncTask<Ref<GetAddressListRequest>> ZQ50API::getAddressListWithParentId(const QString& parentId) {
    // The parent's id is part of the key, so the lists of different parents stay apart.
    return ZQAPI::get<GetAddressListRequest>("getAddressList", {{"parentId", parentId}},
                                             "getAddressList-" + parentId);
}

#include "moc_Regions.cpp"
