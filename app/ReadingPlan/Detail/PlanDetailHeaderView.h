#pragma once

#include "app/ZQ50API/Plan/PlanRecords.h"
#include "app/ZQ50UI/Widgets/ProgressArc.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UITapGestureRecognizer.h"

// The ring with the share of a plan that is read.
class PlanDetailProgressView : public UIView {
    Q_OBJECT
    FIELD(Ref<UILabel>, progressLabel)
    FIELD(Ref<UILabel>, surplusLabel)
public:
    Ref<ProgressArc> progressLayer;

    void awakeFromNib() override;
    void setPlanDetailModel(const PlanDetail& plan);
};

// A plan's name, dates and ring; below them, while it runs, the stepper for the day that the rows show.
class PlanDetailHeaderView : public UIView {
    Q_OBJECT
    FIELD(Ref<UIView>, topView)
    FIELD(Ref<UITapGestureRecognizer>, pictureTap)
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, startTimeLabel)
    FIELD(Ref<UILabel>, introductionLabel)
    FIELD(Ref<PlanDetailProgressView>, progressView)
    FIELD(Ref<UIView>, rewardSuperView)
    FIELD(Ref<NSLayoutConstraint>, bottomHeightConstraint)
    FIELD(Ref<UIButton>, leftButton)
    FIELD(Ref<UILabel>, timeLabel)
    FIELD(Ref<UIButton>, rightButton)
public:
    static constexpr double pictureHeight = 250;
    static constexpr double stepperHeight = 35;

    ~PlanDetailHeaderView() override;
    void awakeFromNib() override { setPlanDetail(nullptr); }

    void setPlanDetail(const PlanDetail* plan); // none leaves only the stepper, within the last plan's days
    void setShowsStepper(bool shows);
    void setIncomeClickDate(const QDate& date); // or the nearest day of the plan
    qint64 clickCount() const { return daysFromToday; }
    QDate clickDate() const;

    Q_SIGNAL void dayStepped();
    Q_SIGNAL void pictureTapped(); // by the plan's owner
    Q_SIGNAL void rewardTapped();

private:
    void showDay(qint64 days);
    void step(int days);
    Q_SLOT void topTapped() { emit pictureTapped(); }
    Q_SLOT void rewardsTapped() { emit rewardTapped(); }
    Q_SLOT void previousDay() { step(-1); }
    Q_SLOT void nextDay() { step(1); }

    qint64 daysFromToday = 0;
    qint64 lastDay = 0;
};

// The plan's picture behind the header and the navigation bar.
class PlanDetailBackdrop : public UIView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, pictureView)
    FIELD(Ref<UIImageView>, overlayView)
public:
    void showPicture(const QString& address, const QString& placeholder = "planHeaderPlaceholder");
    void showBlurred(const QString& address);
    void stretchBy(double distance);
};
