/*
 * Fills the table of contents and reports the entry that is tapped. showOutlines takes the
 * kernel's list and the current chapter and then reloads the table; the rows are afterwards looked
 * up in that same list, so it may not change without a reload.
 */
#include "app/Reader/PDF/ZQPDFOutlinesViewController.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQOutlineCell)
REGISTER_CLASS(ZQPDFOutlinesViewController)

void ZQOutlineCell::setOutline(const ZQOutline& outline, bool isCurrent) {
    const QColor current(16, 160, 139);
    outlineTextLabel->setText(outline.text);
    outlineTextLabel->setTextColor(isCurrent ? current : QColor(50, 50, 50));
    // Pages count from 0 inside, so an entry for page 0 reads 1.
    pageNumberLabel->setText(QString::number(outline.startPageCount + 1));
    pageNumberLabel->setTextColor(isCurrent ? current : QColor(100, 100, 100));
}

void ZQPDFOutlinesViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    tableView->setDataSource(this);
    tableView->setDelegate(this);
}

void ZQPDFOutlinesViewController::showOutlines(ZQPdfKernel& kernel, const ZQReadBook& book) {
    // The labels and the table are used right below, and the view has to be loaded for that.
    loadViewIfNeeded();
    outlines = kernel.outlines();
    selectedIdx = book.currentChapterNo();
    titleLabel->setText(book.name);
    emptyView->setHidden(!outlines.isEmpty());
    tableView->setHidden(outlines.isEmpty());
    tableView->reloadData();
    view()->layoutIfNeeded();
    // An index outside the list gives null here, and the table stays where it is.
    if (outlines.value(selectedIdx))
        tableView->scrollToRow({0, selectedIdx}, UITableView::ScrollMiddle, false);
}

Ref<UITableViewCell> ZQPDFOutlinesViewController::cellForRow(UITableView* table, const NSIndexPath& path) {
    const auto cell = table->dequeueReusableCell("outlines");
    static_cast<ZQOutlineCell&>(*cell).setOutline(*outlines[path.row], path.row == selectedIdx);
    return cell;
}

void ZQPDFOutlinesViewController::didSelectRow(UITableView* table, const NSIndexPath& path) {
    table->deselectRow(path, true);
    emit gotoOutline(outlines[path.row].get());
}

#include "moc_ZQPDFOutlinesViewController.cpp"
