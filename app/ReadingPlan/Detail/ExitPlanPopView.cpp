/*
 * Shows a popup with reasons to tick and a field for free text, and emits both when the user
 * confirms. Ticks live in tickedIds and not in the cells, so they survive reuse and reloads.
 * Confirming doesn't close the popup; whoever receives confirmed calls hide.
 */
#include "app/ReadingPlan/Detail/ExitPlanPopView.h"

#include "app/ZQ50UI/Widgets/ZQDarkCoverView.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIColorZQ.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ExitPlanReasonCell)
REGISTER_CLASS(ExitPlanPopView)

void ExitPlanPopView::awakeFromNib() {
    tableView->setDataSource(this);
    tableView->setDelegate(this);
    for (const Ref<UIButton>& button : {cancelButton, confirmButton})
        button->setBackgroundColor(UIColor::zqWhitePressColor(), UIControl::Highlighted);
    textView->textViewInputExceedMaxLengthBlock = [](ZQEXTextView*, qint64) {
        ZQHUD::tipWithMessage("最多只能输入200个字");
    };
}

void ExitPlanPopView::show() { showMiddlePopView(ZQHUD::topWindow(), this); }

void ExitPlanPopView::hide() {
    endEditing();
    // Without a window the popup isn't showing, so hide may be called twice.
    if (window()) dismissMiddlePopView(window(), this);
}

Ref<UITableViewCell> ExitPlanPopView::cellForRow(UITableView*, const NSIndexPath& path) {
    const Ref<UITableViewCell> cell = tableView->dequeueReusableCell("ExitPlanReasonCell");
    const auto& row = static_cast<ExitPlanReasonCell&>(*cell);
    row.reasonLabel->setText(reasons[path.row]);
    row.selectedButton->setSelected(tickedIds.contains(QString::number(path.row)));
    return cell;
}

void ExitPlanPopView::didSelectRow(UITableView*, const NSIndexPath& path) {
    const QString id = QString::number(path.row);
    // A second tap takes the tick away. Tapping rows 2, 0, 3 and then 0 again leaves "2,3".
    if (!tickedIds.removeOne(id)) tickedIds << id;
    tableView->reloadData();
}

void ExitPlanPopView::confirm() {
    // One tick or some text is enough. Text of nothing but spaces counts as empty here, yet the
    // text is emitted untrimmed.
    if (tickedIds.isEmpty() && textView->text().trimmed().isEmpty())
        return ZQHUD::tipWithMessage("请选择或填写反馈意见");
    emit confirmed(tickedIds.join(','), textView->text());
}

#include "moc_ExitPlanPopView.cpp"
