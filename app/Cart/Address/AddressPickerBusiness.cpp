/*
 * Turns the children of one region into table rows; a region without children is reported through
 * lastComponent instead.
 */
#include "app/Cart/Address/AddressPickerBusiness.h"

#include "app/ZQ50API/Cart/Regions.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

AsyncTask<> AddressPickerBusiness::loadAddressInZone(const QString& regionId) {
    return askForContent(ZQ50API::getAddressListWithParentId(regionId))
        .then(this, [this](const Ref<GetAddressListRequest>& answer) {
            CellViewModels rows;
            for (const Ref<Regions>& region : answer->regions)
                rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier("AddressComponentCell", region);
            // Set on each answer, while an empty one leaves the model alone, so it keeps the rows
            // it had.
            setLastComponent(rows.isEmpty());
            if (!rows.isEmpty()) setModel(QVariant::fromValue(rows));
        });
}

#include "moc_AddressPickerBusiness.cpp"
