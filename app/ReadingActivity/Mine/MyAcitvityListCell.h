#pragma once

#include "app/Shared/Activities/ActivityDisplayView.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

// The card of an activity, an Activitylist.
class MyAcitvityListCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, backImageView) // its shadow
    FIELD(Ref<ActivityDisplayView>, activityDisplayView)

public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
};
