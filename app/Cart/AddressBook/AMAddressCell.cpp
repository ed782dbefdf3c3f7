/*
 * Builds the texts of an address row from its record, masking phone and street at each read, and
 * equips the cell.
 */
#include "app/Cart/AddressBook/AMAddressCell.h"

#include "app/ZQFramework/Category/NSString/UserInfoSecurity.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(AMAddressCell)

QString AMAddressCellViewModel::phoneNumber() const {
    // The landline number appears only when there is no mobile number; each kind has its own mask.
    return record->shipMb.isEmpty() ? securityForTel(record->shipTel) : securityForMobile(record->shipMb);
}

QString AMAddressCellViewModel::address() const {
    return QStringList{record->country, record->province, cityOf(*record),
                       townWithQuarter(record->town, record->quarter), securityForAddress(record->addrDetail)}
        .join(' ');
}

void AMAddressCell::awakeFromNib() {
    ZQ50SwipeTableViewCell::awakeFromNib();
    const auto remove = make<UIButton>();
    remove->setTitle("删除");
    remove->setFont(UIFont::fontWithName("FZLTHK--GBK1-0", 14));
    remove->setTitleColor(Qt::white);
    remove->UIView::setBackgroundColor(Look::accent());
    setRightUtilityButtons({remove}, 55);
}

void AMAddressCell::setModel(const QVariant& model) {
    ZQ50SwipeTableViewCell::setModel(model);
    const auto shown = refIn<AMAddressCellViewModel>(model);
    // Set for unselected rows too, since a reused cell still carries the state of its former row.
    if (shown && iconView) iconView->setSelected(shown->selected);
}

#include "moc_AMAddressCell.cpp"
