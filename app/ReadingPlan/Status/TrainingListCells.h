#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

class UserBaseInfo;

// A row about one reader of a training.
class TrainingReaderCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, headImageView)
    FIELD(Ref<UILabel>, nickNameLabel)
    FIELD(Ref<UILabel>, timeLabel)
public:
    enum Event { NewsReaderTapped = 10086, RankedReaderTapped = 10087 };

protected:
    void showReader(const Ref<UserBaseInfo>& reader, qint64 lastModifyTime);
};

// What somebody has read on a day, and written about it. Its model is a Trainingnews.
class ReadPlanStatusCell : public TrainingReaderCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, progressLabel)
    FIELD(Ref<UIImageView>, zanImageView)
    FIELD(Ref<UILabel>, showCompleteLabel)
    FIELD(Ref<UILabel>, commentLabel)
public:
    void setModel(const QVariant& model) override;
    Q_SLOT void readerTapped() { notifyEvent(NewsReaderTapped); }
};

// How much somebody has read this week. Its model is a Trainingtops, or the user's own Mytrainingrank.
class ReadPlanRankCell : public TrainingReaderCell {
    Q_OBJECT
    FIELD(Ref<NSLayoutConstraint>, centerYconstraint)
    FIELD(Ref<UILabel>, rankLabel)
    FIELD(Ref<UILabel>, myRankLabel)
    FIELD(Ref<UILabel>, todayProgressLabel)
    FIELD(Ref<UIView>, progressView)
    FIELD(Ref<NSLayoutConstraint>, progressWidth)
public:
    void setModel(const QVariant& model) override;
    Q_SLOT void readerTapped() { notifyEvent(RankedReaderTapped); }

private:
    void showWeek(double rate, bool withBar);
};
