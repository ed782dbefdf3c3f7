#pragma once

#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Widgets/ShareBarView.h"
#include "platform/core/Timer.h"
#include "platform/ui/UIButton.h"

// An activity's creator, title, countdown, completion and reward; its model is the activity's post.
class ActivityDetailOverviewCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, avatorImageView)
    FIELD(Ref<UIImageView>, titleImageView)
    FIELD(Ref<UIImageView>, vImageView)
    FIELD(Ref<UILabel>, nickNameLabel)
    FIELD(Ref<UILabel>, timeLabel)
    FIELD(Ref<UIButton>, reportButton)
    FIELD(Ref<UILabel>, activityTitleLabel)
    FIELD(Ref<UILabel>, activityStatusLabel)
    FIELD(Ref<UIView>, timeContainerView)
    FIELD(Ref<UILabel>, statusLabel)
    FIELD(Ref<UILabel>, dayLabel)
    FIELD(Ref<UILabel>, hourLabel)
    FIELD(Ref<UILabel>, minuteLabel)
    FIELD(Ref<UILabel>, secondLabel)
    FIELD(Ref<ShareBarView>, finishRateContainerView)
    FIELD(Ref<UIImageView>, finishIconImageView)
    FIELD(Ref<UILabel>, finishRateLabel)
    FIELD(Ref<UILabel>, aimLabel)
    FIELD(Ref<UILabel>, giftDescLabel)
    FIELD(Ref<UILabel>, checkAwardLabel)
public:
    enum Event {
        CreatorTapped = 1, // with the public id
        ReportTapped,      // with the post
        RulesTapped,       // with the activity
        RewardTapped,      // with the activity, which has ended well
        CountdownRanOut,   // with the timer
        CountdownStarted,  // with the timer
    };

    void setModel(const QVariant& model) override;

    Q_SLOT void creatorTapped();
    Q_SLOT void badgeTapped();
    Q_SLOT void reportTapped();
    Q_SLOT void awardTapped();

private:
    void showCreator(const Activitylist& activity);
    void showProgress(const Activitylist& activity);
    void setTimeWithEndTime(qint64 target); // in seconds since 1970; 0 stops the countdown
    void countDown();
    void setTimeLabelWithDistenceTime(double seconds);
    double remainingTime() const;

    Ref<BarPostListModel> post;
    qint64 endTime = 0;
    Ref<Timer> timer;
};
