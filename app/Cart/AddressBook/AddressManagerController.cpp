/*
 * Lists the addresses to manage them or, as a picker, to return one. Row events arrive in
 * handleTableCellEvent() and lead to picking, deleting or the form. The form only emits what the
 * user wants; save() and remove() send it, load the list again and tell the opener if its own
 * address, the one in addressID, was affected. Picking fetches the full detail first, then
 * announces it and closes the page.
 */
#include "app/Cart/AddressBook/AddressManagerController.h"

#include "app/Cart/AddressBook/AddressEditController.h"
#include "app/Common/UserInfo.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(AddressManagerController)

void askToDeleteAddress(const Context& owner, const Block& remove) {
    askOnSheet(owner, "确定要删除这条收货地址?", {{"确定", remove}, {"取消"}});
}

Schemes AddressManagerController::schemes() const {
    return {{"isPicker", {Scheme::Optional, "BOOL"}}, {"addressID", {Scheme::Optional, "NSString"}}};
}

void AddressManagerController::buildData() {
    business = addressManagerBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 110;
}

void AddressManagerController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    ADoffsetY = 50;
    loadData({});
}

void AddressManagerController::buildAccessbility() {
    ZQTableContentWithProxyViewController::buildAccessbility();
    tableView->accessibilityLabel = "Address List";
}

void AddressManagerController::loadData(const QVariant&) {
    // Rows are marked as selected by comparison with this copy, so it is set before the request
    // goes out.
    addressManagerBusiness->selectedAddressID = addressID;
    showLoading(addressManagerBusiness->loadCustAddress(isPicker));
}

ZQPromptMetadata AddressManagerController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_shouhuodizhi", "还没有添加过收货地址~", {"新增收货地址", [this] { addAddress(); }}};
}

void AddressManagerController::handleTableCellEvent(const CellEvent& event) {
    const auto row = proxy->viewModelAtIndexPath(event.indexPath);
    // The summary row holds a map instead of an address, so shown is null for it and its taps end
    // here.
    const auto shown = row ? refIn<AMAddressCellViewModel>(row->model) : nullptr;
    if (!shown) return;
    // Copied, so that the deletion doesn't depend on the row still being there when the question
    // is answered.
    const QString id = shown->record->custAddressId;
    const bool isRowTapped = event.number == CellEvent::Selected;
    if (event.number == AMAddressCell::IconTapped || (isPicker && isRowTapped)) return pick(id);
    if (event.number == AMAddressCell::DeleteTapped) {
        qobject_cast<AMAddressCell*>(event.cell.get())->hideRightUtility();
        return askToDeleteAddress(this, [this, id] { remove(id); });
    }
    // Reached by ModifyTapped in either mode, and by a tap on the row when the page is no picker.
    edit(shown->record, shown->isDefaultAddress);
}

void AddressManagerController::pick(const QString& id) {
    showLoadingWhile(this, addressManagerBusiness->getAddressDetail(id))
        .then(this, [this](const Ref<AddressDetail>& detail) {
            // The shared address is set before the signal, so a receiver of picked already finds
            // the new one there.
            UserInfo::sharedInstance().setAddress(addressWithAddress(*detail));
            emit picked(detail);
            ZQRoute::route().popView(this);
        });
}

void AddressManagerController::edit(const Ref<Address>& address, bool isDefault) {
    const auto form = make<AddressEditController>();
    form->managerBusiness = addressManagerBusiness;
    form->defaultAddress = isDefault;
    form->address = address;
    // Without an id the form loads no detail, and save() later adds the address instead of
    // changing one.
    if (address) form->addressID = address->custAddressId;
    connect(form.get(), &AddressEditController::saved, this,
            [this, address](const Ref<Address>& typed, bool asDefault) { save(address, typed, asDefault); });
    // address is null for a new one, but the form hides its delete button then, so this isn't
    // reached.
    connect(form.get(), &AddressEditController::deleted, this,
            [this, address] { remove(address->custAddressId); });
    // Held weakly, since the form may be closed while its save is still under way.
    editor = form.get();
    ZQRoute::route().pushView(form);
}

void AddressManagerController::save(const Ref<Address>& before, const Ref<Address>& address, bool asDefault) {
    const QString id = before ? before->custAddressId : QString();
    const AsyncTask<> saving = addressManagerBusiness->modifyAddress(id, *address, asDefault);
    // The form is closed from here and not when the request is sent, so a save that fails leaves
    // it open with what was typed.
    keepWhile(this, coverScreenWhile(editor, saving)).then(this, [=, this](Nothing) {
        ZQHUD::alertWithMessage(before ? "修改地址成功" : "添加地址成功");
        loadData({});
        // The form returns an address without its own ids, so they are copied from the former one
        // before the opener gets it.
        if (before && id == addressID) {
            address->custId = before->custId;
            address->custAddressId = id;
            emit changed(address);
        }
        if (editor) ZQRoute::route().popView(editor);
    });
}

// Works from the id alone, which lets the swiped row and the form's button share it.
void AddressManagerController::remove(const QString& id) {
    const AsyncTask<> deletion = addressManagerBusiness->deleteAddress(id);
    keepWhile(this, deletion).then(this, [this, id](Nothing) {
        loadData({});
        // Tells the opener that the address it holds no longer exists.
        if (id == addressID) emit deleted();
    });
}

#include "moc_AddressManagerController.cpp"
