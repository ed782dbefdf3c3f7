#pragma once

#include "app/ReadingActivity/Detail/MemberRankView.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

// How often an activity was read, praised and commented, and its bar. The model is an ActivityDetailRequest.
class ActivityCountsCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, rankInfoLabel)
    FIELD(Ref<UILabel>, fromBarLabel)
public:
    void setModel(const QVariant& model) override;
    Q_SLOT void barTapped();

protected:
    explicit ActivityCountsCell(int barEvent) : barEvent(barEvent) {}

    Ref<ActivityDetailRequest> detail;

private:
    const int barEvent;
    Subscription following;
};

// For an activity without members.
class ActivityReadInfoCell : public ActivityCountsCell {
    Q_OBJECT
public:
    enum Event { BarTapped };
    ActivityReadInfoCell() : ActivityCountsCell(BarTapped) {}
};

class ActivityDetailMemberListCell : public ActivityCountsCell {
    Q_OBJECT
    FIELD(Ref<MemberRankView>, rankView)
public:
    enum Event { MemberTapped = 1, RankingTapped, BarTapped };
    ActivityDetailMemberListCell() : ActivityCountsCell(BarTapped) {}

    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
    Q_SLOT void moreTapped();
};
