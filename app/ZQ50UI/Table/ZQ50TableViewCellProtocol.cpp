/*
 * Gives a cell its separator line, passes its events to the page's command, and has its row
 * measured again on request. The line is built hidden; each separator setter stores its value and
 * runs updateSeparator, so they may be called in any order.
 */
#include "app/ZQ50UI/Table/ZQ50TableViewCellProtocol.h"

#include "app/ZQFramework/Category/NSString/Insets.h"
#include "platform/ui/Look.h"

ZQ50TableViewCellProtocol::ZQ50TableViewCellProtocol(UITableViewCell& cell,
                                                     UITableView::RowAnimation reloadAnimation)
    : cell(cell), reloadAnimation(reloadAnimation) {
    separatorLine->layer()->setZPosition(10);
    separatorLine->setHidden(true);
    cell.addSubview(separatorLine);
    separatorLeft = separatorLine->leftAnchor() == cell.leftAnchor();
    separatorRight = separatorLine->rightAnchor() == cell.rightAnchor();
    NSLayoutConstraint::activate({
        separatorLeft,
        separatorRight,
        separatorLine->bottomAnchor() == cell.bottomAnchor(),
        separatorLine->heightAnchor() == Look::hairline,
    });
}

void ZQ50TableViewCellProtocol::notifyEvent(const Tuple& event) {
    if (selectedCommand) selectedCommand->execute(QVariant::fromValue(event));
}

void ZQ50TableViewCellProtocol::reloadSelf() {
    // Comes before the reload, in which the table asks for the height again. A cell that has no
    // path now still leaves its row marked for measuring.
    if (viewModel) viewModel->setDirty();
    UITableView* table = cell.tableView();
    const NSIndexPath path = table ? table->indexPathForCell(&cell) : NSIndexPath();
    if (path) table->reloadRows({path}, reloadAnimation);
}

void ZQ50TableViewCellProtocol::setSep_visible(bool visible) {
    isSeparated = visible;
    updateSeparator();
}

void ZQ50TableViewCellProtocol::setSep_color(const QColor& color) {
    separatorColor = color;
    updateSeparator();
}

void ZQ50TableViewCellProtocol::setSep_insets(const QString& insets) {
    separatorInsets = insets;
    updateSeparator();
}

void ZQ50TableViewCellProtocol::updateSeparator() {
    // A row that wants a separator shows none until the cell has a valid colour.
    separatorLine->setHidden(!isSeparated || !separatorColor.isValid());
    if (separatorLine->isHidden()) return;
    const UIEdgeInsets insets = insetsValue(separatorInsets);
    separatorLeft->setConstant(insets.left());
    // Negative, as a positive constant would push the line past the right edge: insets "15,20"
    // give 15 and -20.
    separatorRight->setConstant(-insets.right());
    separatorLine->setBackgroundColor(separatorColor);
}
