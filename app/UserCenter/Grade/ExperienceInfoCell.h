/*
 * Declares two row classes with one setModel between them: the model's separateYear decides what
 * is filled in, and the class name chosen in ExperienceBusiness decides the layout.
 */
#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// An ExperienceInfoModel.
class ExperienceInfoCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, timeLabel)
    FIELD(Ref<UILabel>, amountLabel)
    FIELD(Ref<UIImageView>, disclosure)
public:
    // A model of another type leaves the labels as they were.
    void setModel(const QVariant& model) override;
};

// One that only names a year.
class NoneExperienceInfoCell : public ExperienceInfoCell {
    Q_OBJECT
};
