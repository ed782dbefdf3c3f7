/*
 * Declares a table page with a level header, both fed by one ExperienceBusiness that lives as long
 * as the page. Rows are loaded through it, and its header model fills the labels and the bar.
 */
#pragma once

#include "app/UserCenter/Grade/ExperienceBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// sb://UserCenter_Manage/ZQMyGradeViewController: the user's level, and how the experience was gained.
class ZQMyGradeViewController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
    FIELD(Ref<UILabel>, levelLabel)
    FIELD(Ref<UILabel>, experienceLabel)
    FIELD(Ref<UIView>, track)
    FIELD(Ref<NSLayoutConstraint>, progressWidth)
    FIELD(Ref<UILabel>, nextLevelLabel)
    FIELD(Ref<UILabel>, emptyLabel)
public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    // Needs a header model, so it must not run before the first answer has been read.
    void showLevel();

    const Ref<ExperienceBusiness> experienceBusiness = make<ExperienceBusiness>();
};
