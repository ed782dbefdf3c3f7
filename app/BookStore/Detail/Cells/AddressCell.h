#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIButton.h"

// Where a paper book would go, when, and for how much. Its model answers "address", "stockStatus",
// "shipmentTime", "shipmentFee" and "needReload".
class AddressCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UIView>, containerView)
    FIELD(Ref<UIButton>, reloadButton)
    FIELD(Ref<UIView>, mapView)
    FIELD(Ref<UILabel>, addressLabel)
    FIELD(Ref<UILabel>, shipmentTimeLabel)
    FIELD(Ref<UILabel>, shipmentFeeLabel)
public:
    enum Event { Reload };

    void setModel(const QVariant& model) override;
    Q_SLOT void reloadAddress() { notifyEvent(Reload, reloadButton); }
};
