#pragma once

#include "app/ZQ50API/Plan/Celebration.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// The rows of CelebrateRows. Their models' `type` chooses their texts.

// A thin bar for a share of a book or a plan.
class PlanCelebrateProgressView : public UIView {
    Q_OBJECT
public:
    explicit PlanCelebrateProgressView(const QRectF& frame = {});

    void setPercentValue(double share); // the least progress is seen
    double strokeEnd() const { return shown; }
    void layoutSubviews() override;

private:
    const Ref<UIView> bar = make<UIView>();
    double shown = 0;
};

class CelebrateMemberCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, avatarImageView)
    FIELD(Ref<UILabel>, nickNameLabel)
    FIELD(Ref<UILabel>, timeCostLabel)
public:
    enum Event { AvatarTapped }; // only in the ranking of an activity
    Q_SLOT void avatarTapped();

protected:
    void showMember(const Ref<TrainingFinishTopsUserInfoModel>& member, qint64 days, double rate,
                    quint64 kind);
};

// One of the first three, a TrainingFinishTopsModel, or the user's own MyTrainingRankModel.
class ReadPlanCelebrateTopThreeCell : public CelebrateMemberCell {
    Q_OBJECT
    FIELD(Ref<UIButton>, rankBtn)
    FIELD(Ref<PlanCelebrateProgressView>, progressView)
    FIELD(Ref<UILabel>, finishRateLabel)
    FIELD(Ref<UIView>, topSeperatorView)
    FIELD(Ref<UIView>, bottomSeperatorView)
    FIELD(Ref<NSLayoutConstraint>, progressViewTopConstraint)
public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;

private:
    void showResult(qint64 place, double rate, quint64 kind);
};

class ReadPlanCelebrateAfterThirdCell : public CelebrateMemberCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, rankLabel)
public:
    void setModel(const QVariant& model) override;
};

// One book of a finished plan, a TrainingFinishTrainingModel.
class ReadPlanFinishCelebrateTrainCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, coverImageView)
    FIELD(Ref<UILabel>, trainNameLabel)
    FIELD(Ref<UILabel>, timeCostLabel)
    FIELD(Ref<PlanCelebrateProgressView>, progressView)
    FIELD(Ref<UILabel>, finishRateLabel)
public:
    void setModel(const QVariant& model) override;
};
