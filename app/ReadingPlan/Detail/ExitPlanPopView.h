#pragma once

#include "app/ZQ50UI/Input/ZQEXTextView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UITableView.h"

class ExitPlanReasonCell : public UITableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, reasonLabel)
    FIELD(Ref<UIButton>, selectedButton)
};

// Asks why a plan is quit. It keeps its ticks and its text from one showing to the next.
class ExitPlanPopView : public UIView, public UITableViewDataSource, public UITableViewDelegate {
    Q_OBJECT
    FIELD(Ref<UITableView>, tableView)
    FIELD(Ref<ZQEXTextView>, textView)
    FIELD(Ref<UIButton>, cancelButton)
    FIELD(Ref<UIButton>, confirmButton)
public:
    void awakeFromNib() override;
    void show();
    void hide();
    Q_SIGNAL void confirmed(const QString& reasonIds,
                            const QString& reasonOther); // it stays until it is hidden

    int numberOfRowsInSection(UITableView*, int) override { return int(reasons.size()); }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;

private:
    Q_SLOT void cancel() { hide(); }
    Q_SLOT void confirm();

    // A reason's id is its place.
    const QStringList reasons{"计划里有个别书不喜欢", "加入计划太多，读不完", "计划不好用", "误操作加错计划"};
    QStringList tickedIds; // in the order of ticking
};
