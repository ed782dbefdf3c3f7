#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIImageView.h"

// One stop of a parcel's track. Its model is a map: "currentPostion", "dealTime", "status" and "company".
class ZQLogisticsInfoCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, imgStatus)
    FIELD(Ref<UIView>, upSeperateLineView)
    FIELD(Ref<UIView>, downSeparateLineView)
public:
    enum Position { Latest, Between, Earliest, Only };

    void setModel(const QVariant& model) override;
};
