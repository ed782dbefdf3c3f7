/*
 * Fills the delivery row from its model, or shows just a reload button when the model says
 * needReload.
 */
#include "app/BookStore/Detail/Cells/AddressCell.h"

#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(AddressCell)

void AddressCell::setModel(const QVariant& model) {
    ZQ50BindableTableViewCell::setModel(model);
    const bool needReload = valueAtPath(model, "needReload").toBool();
    reloadButton->setHidden(!needReload);
    for (UIView* view : QList<UIView*>{addressLabel.get(), mapView.get(), containerView.get()})
        view->setHidden(needReload);
    const auto show = [&](UILabel* label, const char* key) {
        // While a reload is needed the text is empty, so the same test that collapses a label
        // without data also removes stale times and fees.
        label->setText(needReload ? QString() : valueAtPath(model, key).toString());
        setCollapsed(label, label->text().isEmpty());
    };
    show(shipmentTimeLabel.get(), "shipmentTime");
    show(shipmentFeeLabel.get(), "shipmentFee");
}

#include "moc_AddressCell.cpp"
