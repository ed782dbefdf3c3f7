/*
 * Shows the reuse identifier as the accessibility label of the content view, and binds the outlet
 * views of cells without code. The label is set at construction, after loading and before reuse.
 */
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

#include "app/ZQ50UI/Bind/ZQ50BindableView.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"

REGISTER_CLASS(ZQ50TableViewCell)
REGISTER_CLASS(ZQ50BindableTableViewCell)

ZQ50TableViewCell::ZQ50TableViewCell(Style style, const QString& reuseIdentifier)
    : UITableViewCell(style, reuseIdentifier), ZQ50TableViewCellProtocol(*this, UITableView::NoAnimation) {
    contentView()->accessibilityLabel = reuseIdentifier;
}

ZQ50TableViewCell::~ZQ50TableViewCell() { LogVerbose("%1(%2)", reuseIdentifier(), static_cast<void*>(this)); }

void ZQ50TableViewCell::awakeFromNib() {
    UITableViewCell::awakeFromNib();
    contentView()->accessibilityLabel = reuseIdentifier();
    // The cell brings its own line, so the table's would be a second one. This switches them off
    // for the whole table, not for this row alone.
    if (sep_visible() && tableView()) tableView()->setSeparatorStyle(UITableView::SeparatorNone);
}

// A cell from a file of its own learns its identifier only from the table.
void ZQ50TableViewCell::prepareForReuse() {
    UITableViewCell::prepareForReuse();
    contentView()->accessibilityLabel = reuseIdentifier();
}

void ZQ50BindableTableViewCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    bindViewsToModel(this, bindViews);
}

#include "moc_ZQ50TableViewCell.cpp"
