#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UILabel.h"

// Leads to the VIP channel. Its model is a text, which stands out in the title.
class CheckVipChannelCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblTitle)
public:
    void setModel(const QVariant& model) override;
};
