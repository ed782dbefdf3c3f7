#pragma once

#include "app/ZQ50API/Plan/Celebration.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UILabel.h"

// The parts of a reward that are above 0, such as " +5银铃铛".
QStringList activityGains(const TrainingFinishRewardModel& reward);

// An activity's name with the user's reward and place; its model is a TrainingFinishCelebrateRequest.
class ReadActivityFinishHeaderCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, cheerLabel)
    FIELD(Ref<UILabel>, activityNameLabel)
    FIELD(Ref<UILabel>, rewardDescLabel)
    FIELD(Ref<UILabel>, joinCountDescLabel)
    FIELD(Ref<UILabel>, myRankDescLabel)
    FIELD(Ref<NSLayoutConstraint>, contentViewHeightConstraint)
public:
    void setModel(const QVariant& model) override;
};
