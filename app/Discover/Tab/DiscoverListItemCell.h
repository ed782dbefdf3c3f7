#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/components/BadgeView.h"

// An entry of the discover tab; its model is a DiscoverListItemModel.
class DiscoverListItemCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, name)
    FIELD(Ref<UIImageView>, image)
    FIELD(Ref<UIImageView>, footView) // says that readers nearby can see the user
    FIELD(Ref<UIView>, badgePlace)
public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
    void resetNoReadcount(); // the column counts as seen from now on

private:
    Ref<BadgeView> badge;
};
