/*
 * Lets the user walk down the regions within one page. Each tap adds a region to selectedZones and
 * loads the list below it; once the business reports a last component, the whole path is handed to
 * picked and the page leaves.
 */
#include "app/Cart/Address/AddressComponentPickController.h"

#include "app/ZQ50API/Cart/Regions.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(AddressComponentPickController)

AddressComponentPickController::AddressComponentPickController() = default;
AddressComponentPickController::~AddressComponentPickController() {
    picked.cancel(); // nobody waits for what was given up
}

Schemes AddressComponentPickController::schemes() const {
    return {{"parentID", {Scheme::Required, "NSString"}},
            {"picked", {Scheme::Optional, "id"}},
            {"componentLevel", {Scheme::Required, "NSInteger"}},
            {"componentMaxLabel", {Scheme::Required, "NSInteger"}},
            {"title", {Scheme::Optional, "NSString"}}};
}

void AddressComponentPickController::buildData() {
    business = addressPickerBusiness;
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 48;
    // Connected before buildUI starts the first load, so no report is missed. The value is tested
    // because the signal can also tell that it became null.
    connect(addressPickerBusiness.get(), &AddressPickerBusiness::lastComponentChanged, this, [this] {
        if (addressPickerBusiness->lastComponent()) finish();
    });
}

void AddressComponentPickController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    if (title().isEmpty()) setTitle("选择地区");
    loadData({});
}

void AddressComponentPickController::buildAccessbility() {
    ZQTableContentWithProxyViewController::buildAccessbility();
    tableView->accessibilityLabel = "Region List";
}

void AddressComponentPickController::loadData(const QVariant&) {
    // The new level starts at its top. The old rows go before the request begins, so a second tap
    // cannot add another region of the level just left.
    tableView->setContentOffset({0, 0});
    proxy->cellViewModels.clear();
    tableView->reloadData();
    // The first list lies below parentID; after a tap, the region chosen last takes its place.
    const QString region = selectedZones.isEmpty() ? parentID : selectedZones.last()->id;
    showLoading(addressPickerBusiness->loadAddressInZone(region));
}

void AddressComponentPickController::handleTableCellEvent(const CellEvent& event) {
    const auto row = proxy->viewModelAtIndexPath(event.indexPath);
    if (!row) return;
    // Appending keeps the path in order, from the widest region to the narrowest.
    selectedZones << refIn<Regions>(row->model);
    loadData({});
}

void AddressComponentPickController::finish() {
    // The answer must be given before leaving, because the destructor cancels picked.
    picked.complete(selectedZones);
    ZQRoute::route().popView(this);
}

#include "moc_AddressComponentPickController.cpp"
