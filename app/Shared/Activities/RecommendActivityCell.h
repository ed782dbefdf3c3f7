#pragma once

#include "app/Shared/Activities/ActivityStatusButton.h"
#include "app/Shared/Activities/ReadActivityCommonView.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

// Somebody else's activity on a plan's page. Its model is an Activitylist.
class RecommendActivityCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<ReadActivityCommonView>, commonView)
    FIELD(Ref<UIImageView>, headImageView)
    FIELD(Ref<UILabel>, nickNameLabel)
    FIELD(Ref<UILabel>, timeLabel)
    FIELD(Ref<ActivityStatusButton>, statusButotton)
public:
    ~RecommendActivityCell() override;
    void setModel(const QVariant& model) override;
};
