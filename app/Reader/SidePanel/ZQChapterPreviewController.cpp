/*
 * Shows the chapters as a list that keeps the chosen one in the middle, less indented than its
 * neighbours, while the upper and lower thirds fade to black. selectedIndex holds the choice, and
 * targetRow() turns it into a table row. cellForRow() gives new cells their indentation, and
 * setCurSelectedIndex() corrects those already on screen before it scrolls.
 */
#include "app/Reader/SidePanel/ZQChapterPreviewController.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQChapterPreviewController)

namespace {
Ref<CAGradientLayer> addFade(UIView& view, const QColor& top, const QColor& bottom) {
    const auto fade = make<CAGradientLayer>();
    fade->setColors({top, bottom});
    view.layer()->addSublayer(fade);
    return fade;
}

Ref<UITableViewCell> makeCell() {
    const auto cell = make<UITableViewCell>(UITableViewCell::Default, "cell");
    cell->setBackgroundColor(Qt::transparent);
    cell->selectionStyle = UITableViewCell::SelectionNone;
    cell->textLabel()->setFont(UIFont::systemFontOfSize(14));
    cell->textLabel()->setTextColor(Qt::white);
    return cell;
}
}

void ZQChapterPreviewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    tableView->registerCell("cell", makeCell);
    tableView->setDataSource(this);
    const QColor clear(0, 0, 0, 0);
    topGradientLayer = addFade(*overlayView, Qt::black, clear);
    bottomGradientLayer = addFade(*overlayView, clear, Qt::black);
}

void ZQChapterPreviewController::viewWillAppear(bool animated) {
    UIViewController::viewWillAppear(animated);
    tableView->scrollToRow(targetRow(), UITableView::ScrollMiddle, false);
}

void ZQChapterPreviewController::viewDidLayoutSubviews() {
    UIViewController::viewDidLayoutSubviews();
    const double width = view()->width(), third = view()->height() / 3;
    // Layers don't resize with their view, so both frames are set anew at each layout.
    topGradientLayer->setFrame({0, 0, width, third});
    bottomGradientLayer->setFrame({0, 2 * third, width, third});
}

// A blank row before the first chapter and one after the last let these stand in the middle too.
NSIndexPath ZQChapterPreviewController::targetRow() const { return {0, selectedIndex + 1}; }

Ref<UITableViewCell> ZQChapterPreviewController::cellForRow(UITableView* table, const NSIndexPath& path) {
    const auto cell = table->dequeueReusableCell("cell");
    // With 10 chapters there are 12 rows. Row 0 asks for chapter -1 and row 11 for chapter 10;
    // value() gives null for both, and the text stays empty.
    const auto chapter = chapters.value(path.row - 1);
    cell->textLabel()->setText(chapter ? chapter->text : "");
    cell->setIndentationLevel(path == targetRow() ? 0 : 1);
    return cell;
}

void ZQChapterPreviewController::setCurSelectedIndex(int index, bool animated) {
    // BeforeFirst passes and leads to the blank row 0. Other indexes outside the list are ignored.
    if (index == selectedIndex || index < BeforeFirst || index >= chapters.size()) return;
    loadViewIfNeeded();
    // Must run before selectedIndex changes, because targetRow() follows it. A row that is off
    // screen has no cell and gets its indentation in cellForRow().
    if (auto* cell = tableView->cellForRow(targetRow())) cell->setIndentationLevel(1);
    selectedIndex = index;
    if (auto* cell = tableView->cellForRow(targetRow())) cell->setIndentationLevel(0);
    tableView->scrollToRow(targetRow(), UITableView::ScrollMiddle, animated);
}

#include "moc_ZQChapterPreviewController.cpp"
