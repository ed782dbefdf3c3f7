#pragma once

#include "app/Reader/Trace/TraceTimeline.h"
#include "app/ZQ50UI/Widgets/ZQBorderView.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UITableViewCell.h"

// A row of the timeline: a node on the line that runs through all of them.
class ZQTraceTimelineCell : public UITableViewCell {
    Q_OBJECT
    FIELD(Ref<UIView>, upperLine)
    FIELD(Ref<UIImageView>, icon)
public:
    virtual void showEntry(const TraceEntry&) {}
};

// A day, with how much was marked on it.
class ZQTraceTimelineHeader : public ZQTraceTimelineCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, dateLabel)
    FIELD(Ref<UILabel>, noteNumberLabel)
    FIELD(Ref<UILabel>, bookmarkNumberLabel)
public:
    void showEntry(const TraceEntry& day) override;
};

class ZQTraceTimelineContentCell : public ZQTraceTimelineCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, contentLabel)
    FIELD(Ref<ZQBorderView>, contentPanel)
public:
    void showEntry(const TraceEntry& record) override;
};

class ZQTraceTimelineBeginEndCell : public ZQTraceTimelineCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, stringLabel)
public:
    void showEntry(const TraceEntry& milestone) override { stringLabel->setText(milestone.text); }
};
