#pragma once

#include "app/Cart/AddressBook/AddressManagerBusiness.h"
#include "app/ZQ50UI/Motion/SlidePickerAnimator.h"
#include "app/ZQ50UI/Widgets/ZQCheckbox.h"
#include "app/ZQFramework/Controller/ZQViewController.h"

#include "platform/ui/UINavigationController.h"
#include "platform/ui/UITextField.h"

// sb://AddressManager/AddressEditController: the form of an address. Saving and deleting are the opener's.
// A stored street or number is shown masked, and stays as it is unless the user types into its field. Nothing
// that was typed goes without a question; it outlives a login that runs out, and the end of the application.
class AddressEditController : public ZQViewController, public UINavigationControllerDelegate {
    Q_OBJECT
    FIELD(Ref<Address>, address) // null for a new one
    FIELD(QString, addressID)
    FIELD(Ref<AddressManagerBusiness>, managerBusiness)
    FIELD(bool, defaultAddress)

    FIELD(Ref<UITextField>, nameField)
    FIELD(Ref<UITextField>, detailField)
    FIELD(Ref<UITextField>, zipcodeField)
    FIELD(Ref<UITextField>, mobileField)
    FIELD(Ref<UITextField>, phoneField)
    FIELD(QList<Ref<UIControl>>, regionViews) // province, city, town and street
    FIELD(QList<Ref<UITextField>>, regionFields)
    FIELD(Ref<ZQCheckbox>, defaultAddressChecker)
    FIELD(Ref<UIButton>, deleteAddressButton)
public:
    Q_SIGNAL void saved(const Ref<Address>& typed, bool asDefault);
    Q_SIGNAL void deleted();

    void buildUI() override;
    void viewDidAppear(bool animated) override;
    bool navigationControllerShouldPop(UINavigationController*) override;
    UIViewControllerAnimatedTransitioning* animationControllerForOperation(UINavigationController*,
                                                                           Operation operation,
                                                                           UIViewController*,
                                                                           UIViewController*) override;

private:
    struct Region {
        QString id; // null until it is known
        QString name;
    };

    Q_SLOT void showTexts();
    void showAddress();
    void showRegions();
    void takeRegions(qsizetype kept, const QList<Ref<Regions>>& below);
    Ref<Address> typedAddress() const;
    QList<Ref<UITextField>> textFields() const {
        return {nameField, detailField, zipcodeField, mobileField, phoneField};
    }
    bool isChanged() const { return hasChosenRegion || !editedFields.isEmpty(); }
    void keepDraft();
    QVariantMap draft() const;
    void takeDraft(const QVariantMap& draft);

    Q_SLOT void beginEditingMasked(UITextField* field);
    Q_SLOT void noteEdited(UITextField* field) { editedFields << field; }
    Q_SLOT void chooseRegion(UIControl* row);
    Q_SLOT void save();
    Q_SLOT void deleteAddress();

    QList<Region> regions{4};
    bool hasChosenRegion = false;
    bool knowsRegionIds = false; // of the stored address
    Block keepChoice;
    bool beginsWithName = false;           // when it appears
    QSet<const UITextField*> editedFields; // a detail that comes late leaves these alone
    const Ref<SlidePickerAnimator> animator = SlidePickerAnimator::animatorWithDuration(0.3);
};
