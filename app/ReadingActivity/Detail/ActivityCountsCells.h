#pragma once

#include "app/ReadingActivity/Detail/MemberRankView.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

// How often an activity was read, praised and commented, and its bar. The model is an ActivityDetailRequest.
// A cell tells of itself with each model, so that the page can keep its counts true.
class ActivityCountsCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, rankInfoLabel)
    FIELD(Ref<UILabel>, fromBarLabel)
public:
    void setModel(const QVariant& model) override;
    void setPraiseCount(qint64 praiseCount, qint64 commentCount);
    Q_SLOT void barTapped();

protected:
    ActivityCountsCell(int shownEvent, int barEvent) : shownEvent(shownEvent), barEvent(barEvent) {}

    Ref<ActivityDetailRequest> detail;

private:
    const int shownEvent, barEvent;
};

// For an activity without members.
class ActivityReadInfoCell : public ActivityCountsCell {
    Q_OBJECT
public:
    enum Event { BarTapped, Shown };
    ActivityReadInfoCell() : ActivityCountsCell(Shown, BarTapped) {}
};

class ActivityDetailMemberListCell : public ActivityCountsCell {
    Q_OBJECT
    FIELD(Ref<MemberRankView>, rankView)
public:
    enum Event { MemberTapped = 1, RankingTapped, BarTapped, Shown };
    ActivityDetailMemberListCell() : ActivityCountsCell(Shown, BarTapped) {}

    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
    Q_SLOT void moreTapped();
};
