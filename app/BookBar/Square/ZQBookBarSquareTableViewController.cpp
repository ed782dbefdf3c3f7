/*
 * Fills the table of the square from its sections. The business announces new models, the sections
 * are rebuilt from them, and the table then asks this controller for cells, heights and headings.
 * Rows are addressed by section and row in that one list, and one method configures both the cells
 * that are shown and those that are measured.
 */
#include "app/BookBar/Square/ZQBookBarSquareTableViewController.h"

#include "app/BookBar/Square/SquareCell_list.h"
#include "app/BookBar/Square/SquareCells.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(ZQBookBarSquareTableViewController)

void ZQBookBarSquareTableViewController::buildData() {
    SquarePage::buildData();
    tableView->registerNib("TagViewCell", "reuseIdentifier0");
    for (const char* nib :
         {"SquareCell-list", "SquareCell-bigPic", "SquareCell-bigSmallPic", "SquareCell-smallPic"})
        tableView->registerNib(nib, nib);
    tableView->setDataSource(this);
    tableView->setDelegate(this);
    // Connected before the first load, so that its result can't be missed. The sections must be
    // new before reloadData(), which reads them, and before barsChanged(), whose listener asks
    // hasBars().
    connect(squareBusiness.get(), &BarSquareBusiness::squareModelsChanged, this, [this] {
        sections = SquareSection::sectionsOf(squareBusiness->squareModels());
        tableView->reloadData();
        emit barsChanged();
    });
    showLoadingWhile(this, squareBusiness->loadSquare());
}

void ZQBookBarSquareTableViewController::loadData(const QVariant&) {
    // No loading display is tied to this load; the new rows arrive through squareModelsChanged.
    squareBusiness->loadSquare();
    endRefreshing();
}

// The path must lie within the present sections, as nothing is checked here.
ZQ50TableViewCellViewModel& ZQBookBarSquareTableViewController::rowAt(const NSIndexPath& path) const {
    return *sections[path.section].rows[path.row];
}

Ref<UITableViewCell> ZQBookBarSquareTableViewController::cellForRow(UITableView*, const NSIndexPath& path) {
    const auto cell = tableView->dequeueReusableCell(rowAt(path).reuseIdentifier);
    cell->selectionStyle = UITableViewCell::SelectionNone;
    configureCell(*cell, path);
    return cell;
}

void ZQBookBarSquareTableViewController::configureCell(UITableViewCell& cell, const NSIndexPath& path) const {
    // A list cell needs the template of its section as well as its bar, and has both by the time
    // setModel() is called.
    if (auto* listCell = qobject_cast<SquareCell_list*>(&cell)) {
        listCell->type = sections[path.section].module->templateNo;
        listCell->contentWidth->setConstant(-20); // in line with the headings
    }
    if (auto* bound = ZQ50TableViewCellProtocol::of(&cell)) bound->setModel(rowAt(path).model);
}

// Measures a row once and keeps the height in its view model, so later calls return at once. The
// template cell's own cellHeight is tried first. If that is 0, the template is configured like a
// real cell and measured with its content. New sections bring new view models, which are measured
// afresh.
double ZQBookBarSquareTableViewController::heightForRow(UITableView*, const NSIndexPath& path) {
    ZQ50TableViewCellViewModel& row = rowAt(path);
    if (row.height != row.unknownHeight) return row.height;
    row.height = ZQ50TableViewCellProtocol::of(tableView->templateCell(row.reuseIdentifier))->cellHeight;
    if (row.height == 0)
        row.height = tableView->heightOfTemplateCell(
            row.reuseIdentifier, [&](UITableViewCell& cell) { configureCell(cell, path); });
    return row.height;
}

Ref<UIView> ZQBookBarSquareTableViewController::viewForHeaderInSection(UITableView*, int section) {
    const auto header = UINib::view<SquareSectionHeader>("SquareSectionHeader");
    header->show(sections[section].module, sections[section].hasBars);
    return header;
}

// Six bars in one row are tapped each for itself.
bool ZQBookBarSquareTableViewController::shouldHighlightRow(UITableView*, const NSIndexPath& path) {
    return bool(refIn<BarContentModel>(rowAt(path).model));
}

void ZQBookBarSquareTableViewController::didSelectRow(UITableView*, const NSIndexPath& path) {
    if (const auto bar = refIn<BarContentModel>(rowAt(path).model)) openBarFromSquare(*bar);
}

#include "moc_ZQBookBarSquareTableViewController.cpp"
