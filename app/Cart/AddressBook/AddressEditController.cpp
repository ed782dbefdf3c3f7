/*
 * Runs the form for a new or stored address. What it shows comes from the stored address, the
 * user's typing and the region picker; editedFields and hasChosenRegion mark the user's part,
 * which showing the stored address again leaves alone. draft() and takeDraft() carry that part to
 * and from a kept draft. On saving, typedAddress() merges everything, complaintAbout() checks it,
 * and the saved signal hands it to the opener, which sends it.
 */
#include "app/Cart/AddressBook/AddressEditController.h"

#include "app/Cart/AddressBook/AddressCheck.h"
#include "app/Cart/AddressBook/AddressManagerController.h"
#include "app/Common/SignInFirst.h"
#include "app/Links/OrderPages.h"
#include "app/Services/Posting/Composing.h"
#include "app/Services/Posting/FormDraft.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/NSString/UserInfoSecurity.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(AddressEditController)

namespace {
// Lets loops copy the four levels between an Address and regions. The order must match the enum
// below, regionViews and regionFields, as all are indexed by level.
const struct {
    QString Address::*id, Address::*name;
} regionLevels[] = {{&Address::provinceId, &Address::province},
                    {&Address::cityId, &Address::city},
                    {&Address::townId, &Address::town},
                    {&Address::quarterId, &Address::quarter}};
enum { ProvinceLevel, CityLevel, TownLevel, StreetLevel };
}

void AddressEditController::buildUI() {
    ZQViewController::buildUI();
    if (!address) address = make<Address>();
    const bool isNew = address->shipMan.isEmpty();
    setTitle(isNew ? "新增收货人信息" : "修改收货人信息");
    deleteAddressButton->setHidden(isNew);
    beginsWithName = isNew;
    defaultAddressChecker->setChecked(defaultAddress);
    for (const auto& field : textFields())
        field->addTarget(this, &AddressEditController::showTexts, UIControl::EditingDidEnd);
    for (const auto& field : {detailField, mobileField, phoneField})
        field->addTarget(this, &AddressEditController::noteEdited, UIControl::EditingChanged);
    // The stored address goes in before the draft is hooked up, so that whatever takeDraft()
    // brings back lies on top of it.
    showAddress();
    keepDraft();
    if (addressID.isEmpty()) return;
    // Until this answer comes the regions have names but null ids, so a picker opened early starts
    // at the province. Fields already edited and regions already chosen survive the second
    // showAddress().
    managerBusiness->getAddressDetail(addressID).then(this, [this](const Ref<AddressDetail>& detail) {
        address = detail;
        knowsRegionIds = true;
        showAddress();
    });
}

void AddressEditController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    // The exchange limits this to the first appearance; coming back from the region picker doesn't
    // move the focus.
    if (std::exchange(beginsWithName, false)) nameField->becomeFirstResponder();
}

// An untouched form goes at once. With changes the pop is refused, and leaveComposingPage() takes
// over.
bool AddressEditController::navigationControllerShouldPop(UINavigationController*) {
    if (isChanged()) leaveComposingPage(*this, true);
    return !isChanged();
}

void AddressEditController::keepDraft() {
    // The id is part of the key, so each stored address has its own draft, while new addresses
    // share the bare key.
    const Ref<Draft> kept = Draft::of("addressDraft" + addressID);
    kept->forgetWhenClosed();
    keepChoice = keepForm(
        *this, kept, [this] { return draft(); }, [this](const QVariantMap& draft) { takeDraft(draft); });
}

// Texts are kept by their position in textFields(), with an empty string for an untouched field,
// so that masked texts stay out of the draft. If only the mobile number was typed, the fourth of
// five texts is filled. An unchanged form gives an empty map.
QVariantMap AddressEditController::draft() const {
    if (!isChanged()) return {};
    QStringList texts, ids, names;
    for (const auto& field : textFields())
        texts << (editedFields.contains(field.get()) ? field->text() : QString());
    for (const Region& region : hasChosenRegion ? regions : QList<Region>()) {
        ids << region.id;
        names << region.name;
    }
    return {{"texts", texts}, {"regionIds", ids}, {"regionNames", names}};
}

void AddressEditController::takeDraft(const QVariantMap& draft) {
    const auto fields = textFields();
    editedFields.clear();
    for (qsizetype index = 0; index < fields.size(); ++index) {
        const QString text = draft["texts"].toStringList().value(index);
        // Empty stands for untouched, so the stored text stays in this field.
        if (text.isEmpty()) continue;
        fields[index]->setText(text);
        noteEdited(fields[index].get());
    }
    const QStringList ids = draft["regionIds"].toStringList(), names = draft["regionNames"].toStringList();
    // Regions are taken over only when the province has a name; otherwise showAddress() fills them
    // from the stored address.
    hasChosenRegion = !names.value(ProvinceLevel).isEmpty();
    for (int level = ProvinceLevel; level <= StreetLevel && hasChosenRegion; ++level)
        regions[level] = {ids.value(level), names.value(level)};
    showAddress();
}

// Also runs whenever a field ends editing, which is how an emptied masked field gets its text
// back. The isEditing() test keeps a late detail from writing into the field the user is in.
void AddressEditController::showTexts() {
    const std::pair<UITextField*, QString> texts[] = {
        {nameField.get(), address->shipMan},
        {detailField.get(), securityForAddress(address->addrDetail)},
        {mobileField.get(), securityForMobile(address->shipMb)},
        {phoneField.get(), securityForTel(address->shipTel)},
        {zipcodeField.get(), address->shipZip}};
    for (const auto& [field, text] : texts)
        if (!editedFields.contains(field) && !field->isEditing()) field->setText(text);
}

void AddressEditController::showAddress() {
    showTexts();
    if (hasChosenRegion) return showRegions();
    for (int level = ProvinceLevel; level <= StreetLevel; ++level)
        regions[level] = {knowsRegionIds ? (*address).*regionLevels[level].id : QString(),
                          (*address).*regionLevels[level].name};
    regions[CityLevel].name = cityOf(*address);
    // A street that merely repeats the name of its town is dropped together with its id, and its
    // row collapses.
    if (regions[StreetLevel].name == regions[TownLevel].name) regions[StreetLevel] = {};
    showRegions();
}

void AddressEditController::showRegions() {
    for (int level = ProvinceLevel; level <= StreetLevel; ++level) {
        regionFields[level]->setText(regions[level].name);
        // Province and city stay visible when empty because complaintAbout() demands them; a town
        // or street may not exist.
        if (level >= TownLevel) setCollapsed(regionViews[level].get(), regions[level].name.isEmpty());
    }
}

// What is typed takes the place of the whole masked text, which comes back when nothing was.
void AddressEditController::beginEditingMasked(UITextField* field) {
    if (!editedFields.contains(field)) field->setText("");
}

// The picker begins below the nearest level above that is known.
void AddressEditController::chooseRegion(UIControl* row) {
    view()->endEditing();
    // A tap on the town row gives 2. If the city's id is known, the picker starts below the city;
    // if no ids are known yet, this falls to 0 and it starts below China.
    qsizetype kept = regionViews.indexOf(Ref(row));
    while (kept > 0 && regions[kept - 1].id.isEmpty())
        --kept;
    // This page is the delegate only for the picker's slide in and out. The delegate is reset once
    // the closing slide has ended, and the weak pointer covers a page that is gone by then.
    navigationController()->setDelegate(this);
    animator->completeBlock = [page = QPointer(this)](SlidePickerAnimator* slide) {
        if (page && !slide->push) page->navigationController()->setDelegate(nullptr);
    };
    pickRegion({.from = kept > 0 ? regions[kept - 1].id : Regions::chinaId, .level = int(kept)})
        .then(this, [this, kept](const QList<Ref<Regions>>& chosen) { takeRegions(kept, chosen); });
}

void AddressEditController::takeRegions(qsizetype kept, const QList<Ref<Regions>>& below) {
    hasChosenRegion = true;
    // Keeps the levels above the tapped row, appends the chosen ones and pads to four. With kept
    // at 2 and only a town chosen, the street becomes empty instead of staying behind from the old
    // town.
    regions.resize(kept);
    for (const Ref<Regions>& region : below)
        regions << Region{region->id, region->name};
    regions.resize(StreetLevel + 1);
    showRegions();
    keepChoice();
}

UIViewControllerAnimatedTransitioning*
AddressEditController::animationControllerForOperation(UINavigationController*, Operation operation,
                                                       UIViewController*, UIViewController*) {
    // One animator serves both directions; push also tells completeBlock which slide has ended.
    animator->push = operation == Push;
    return animator.get();
}

Ref<Address> AddressEditController::typedAddress() const {
    // An untouched field shows the mask, so the stored value is taken instead; reading the field
    // would save the mask over the real number or street. Name and zip code are never masked and
    // are read directly.
    const auto unmasked = [this](const Ref<UITextField>& field, const QString& stored) {
        return editedFields.contains(field.get()) ? field->text().trimmed() : stored;
    };
    const auto typed = make<Address>();
    typed->shipMan = nameField->text();
    typed->addrDetail = unmasked(detailField, address->addrDetail);
    typed->shipZip = zipcodeField->text();
    typed->shipMb = unmasked(mobileField, address->shipMb);
    typed->shipTel = unmasked(phoneField, address->shipTel);
    typed->countryId = Regions::chinaId;
    typed->country = Regions::chinaName;
    for (int level = ProvinceLevel; level <= StreetLevel; ++level) {
        (*typed).*regionLevels[level].id = regions[level].id;
        (*typed).*regionLevels[level].name = regions[level].name;
    }
    return typed;
}

void AddressEditController::save() {
    view()->endEditing();
    const Ref<Address> typed = typedAddress();
    if (const QString complaint = complaintAbout(*typed); !complaint.isNull())
        return void(ZQHUD::alertWithMessage(complaint));
    if (!isSignedInOrLogIn()) return; // the login has run out meanwhile
    // The form stays open here; the opener closes it after the address has been saved.
    emit saved(typed, defaultAddressChecker->checked());
}

void AddressEditController::deleteAddress() {
    askToDeleteAddress(this, [this] {
        emit deleted();
        // Unlike after saving, the page closes without waiting for the opener's request.
        ZQRoute::route().popView(this);
    });
}

#include "moc_AddressEditController.cpp"
