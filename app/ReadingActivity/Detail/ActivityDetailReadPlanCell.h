#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIButton.h"

// The plan on which an activity runs; its model is an ActivityDetailRequest.
class ActivityDetailReadPlanCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, planBGImageView)
    FIELD(Ref<UILabel>, planTitleLabel)
    FIELD(QList<Ref<UILabel>>, bookLabels) // each lies in a view with its dot
    FIELD(Ref<UIButton>, exepetTimeButton)
    FIELD(Ref<UILabel>, planPriceLable)
    FIELD(Ref<UIButton>, checkDetailButton)
public:
    void setModel(const QVariant& model) override;

private:
    void showPicture(const QString& address);
};
