#pragma once

#include "app/ZQ50UI/Input/ZQEXTextView.h"
#include "app/ZQ50UI/Widgets/ZQ50TableViewHeaderFooterView.h"
#include "platform/ui/UIButton.h"

class MyReadingPlanListCell;
class PlanDetail;

// The plan and the title of an activity that is being written.
class SelectReadingPlanHeaderView : public ZQ50TableViewHeaderFooterView {
    Q_OBJECT
    FIELD(Ref<ZQEXTextView>, titleTextView)
    FIELD(Ref<UIView>, selectContainerView)
    FIELD(Ref<NSLayoutConstraint>, selectContainerViewHCons)
    FIELD(Ref<NSLayoutConstraint>, textContainerViewHCons)
    FIELD(Ref<UIButton>, selectButton)
public:
    // Told as (the header, the event, the header, the title).
    enum Event { SelectPlan, HeightChanged, TitleEdited };

    SelectReadingPlanHeaderView();
    ~SelectReadingPlanHeaderView() override;

    void awakeFromNib() override;
    void setPlan(const Ref<PlanDetail>& plan); // null when none is chosen
    Q_SLOT void selectTapped() { tell(SelectPlan); }

private:
    void followHeight();
    void tell(Event event);

    Ref<MyReadingPlanListCell> readingPlanListCell;
    double heightWithoutPlan = 0;
};

// One text below a table.
class ActivityAwardedFooterView : public ZQ50TableViewHeaderFooterView {
    Q_OBJECT
    FIELD(Ref<UILabel>, detailLabel)
public:
    void setText(const QString& text, double width); // and takes the size that it needs
};
