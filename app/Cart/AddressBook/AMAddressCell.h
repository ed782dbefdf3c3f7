/*
 * Couples the texts of one address row with the cell that shows them. The view model reads its
 * record whenever a property is asked for, and keeps just the default and selected flags itself.
 * The cell decides nothing: taps and the swipe button leave through notifyEvent, and
 * AddressManagerController acts on them.
 */
#pragma once

#include "app/ZQ50API/Cart/Regions.h"
#include "app/ZQ50UI/Table/ZQ50SwipeTableViewCell.h"

// An address as its row shows it: street and number are masked.
class AMAddressCellViewModel : public Object {
    Q_OBJECT
    FIELD(Ref<Address>, record)
    FIELD(bool, isDefaultAddress)
    FIELD(bool, selected)
    Q_PROPERTY(QString name READ name)
    Q_PROPERTY(QString phoneNumber READ phoneNumber)
    Q_PROPERTY(QString address READ address)
    Q_PROPERTY(QString zipcode READ zipcode)
    Q_PROPERTY(QString defaultAddress READ defaultAddress)
public:
    QString name() const { return record->shipMan; }
    QString phoneNumber() const;
    QString address() const;
    QString zipcode() const { return QString(record->shipZip).remove('"'); }
    QString defaultAddress() const { return isDefaultAddress ? "默认地址" : ""; }
};

class AMAddressCell : public ZQ50SwipeTableViewCell {
    Q_OBJECT
    FIELD(Ref<UIButton>, iconView) // only where an address is picked
public:
    enum Event { ModifyTapped, IconTapped, DeleteTapped };

    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
    // The index can be ignored because awakeFromNib() installs a single button.
    void didTriggerRightUtilityButton(int) override { notifyEvent(DeleteTapped); }
    UIEdgeInsets rightButtonViewInsets() const override { return makeInsets(0, 0, 11, 0); }

private:
    Q_SLOT void modify() { notifyEvent(ModifyTapped); }
    Q_SLOT void pick() { notifyEvent(IconTapped); }
};
