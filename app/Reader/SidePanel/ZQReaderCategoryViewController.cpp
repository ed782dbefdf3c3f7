/*
 * Fills and styles the table of contents of one book: viewDidLoad sets up the table and fits the
 * foot buttons to the kind of book, and viewWillAppear applies the colours, reloads the rows and
 * scrolls to the current entry. The outlines and the current index are shared with the table
 * callbacks, so a new list shows only after refreshData. Taps on rows and foot buttons are passed
 * on to the delegate, if there is one.
 */
#include "app/Reader/SidePanel/ZQReaderCategoryViewController.h"

#include "app/Reader/SidePanel/SidePanelColors.h"
#include "app/Reader/SidePanel/ZQReaderCategoryCell.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIColor.h"

REGISTER_CLASS(ZQReaderCategoryViewController)

void ZQReaderCategoryViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    bookNameLabel->setText(book->name);
    tableView->registerClass<ZQReaderCategoryCell>("cell");
    tableView->setDataSource(this);
    tableView->setDelegate(this);
    prepareFoot();
}

void ZQReaderCategoryViewController::prepareFoot() {
    // A removed button is also set to null, which is how updateViewStyle later knows to leave it
    // out.
    if (book->isComic()) std::exchange(traceButton, nullptr)->removeFromSuperview();
    if (book->imported && book->importType != ZQEBook::Preset) {
        std::exchange(shareButton, nullptr)->removeFromSuperview();
        return;
    }
    if (!book->isOriginalComic()) return;
    shareButton->setTitle("下载管理");
    shareButton->setTitleColor({255, 78, 78});
    shareButton->setImage(UIImage::imageNamed("reader_cartoon_download_r"));
}

void ZQReaderCategoryViewController::updateViewStyle() {
    loadViewIfNeeded();
    tableView->setSeparatorColor(SidePanelColors::separator(nightMode));
    bookNameLabel->setTextColor(SidePanelColors::title(nightMode));
    emptyTipLabel->setTextColor(SidePanelColors::quiet(nightMode));
    // An original comic keeps the title colour and image that prepareFoot gave this button;
    // colouring it here would overwrite them.
    if (shareButton && !book->isOriginalComic())
        colorFootButton(*shareButton, nightMode ? "reader_top_share" : "iPhone_share_bottom");
    if (traceButton) colorFootButton(*traceButton, nightMode ? "iPhone_trace_white" : "iPhone_trace_bottom");
}

void ZQReaderCategoryViewController::colorFootButton(UIButton& button, const QString& image) {
    button.setTitleColor(SidePanelColors::quiet(nightMode));
    button.setHighlightedTitleColor(nightMode ? UIColor::lightGrayColor() : UIColor::darkGrayColor());
    button.setImage(UIImage::imageNamed(image));
}

void ZQReaderCategoryViewController::viewWillAppear(bool animated) {
    UIViewController::viewWillAppear(animated);
    updateViewStyle();
    refreshData();
    // Layout comes before the scroll, since centring a row needs the table's final size.
    view()->layoutIfNeeded();
    scrollToCurrentChapter(false);
}

void ZQReaderCategoryViewController::refreshData() {
    loadViewIfNeeded();
    tableView->reloadData();
    tableView->setHidden(outlines_.isEmpty());
    bookNameLabel->setHidden(outlines_.isEmpty());
    emptyTipLabel->setHidden(!outlines_.isEmpty());
}

void ZQReaderCategoryViewController::setCurChapterIndex(int index) {
    // The exchange stores the new index and yields the old one, so setting the same index again
    // neither reloads nor scrolls.
    if (std::exchange(currentIndex, index) == index) return;
    refreshData();
    scrollToCurrentChapter(true);
}

void ZQReaderCategoryViewController::scrollToCurrentChapter(bool animated) {
    // None (-1) becomes row 0, so the list goes to its top; with an empty list 0 < 0 fails and
    // nothing scrolls.
    const int row = std::max(0, currentIndex);
    if (row < outlines_.size()) tableView->scrollToRow({0, row}, UITableView::ScrollMiddle, animated);
}

// Until refreshData the table may still count the rows of an earlier list.
Ref<UITableViewCell> ZQReaderCategoryViewController::cellForRow(UITableView* table, const NSIndexPath& path) {
    const auto cell = table->dequeueReusableCell("cell");
    if (const auto outline = outlines_.value(path.row))
        static_cast<ZQReaderCategoryCell&>(*cell).show(*outline, *book, path.row == currentIndex, nightMode);
    return cell;
}

void ZQReaderCategoryViewController::didSelectRow(UITableView* table, const NSIndexPath& path) {
    table->deselectRow(path, true);
    const auto outline = outlines_.value(path.row);
    if (delegate && outline) delegate->categoryViewControllerDidSelectedOutline(this, outline);
}

void ZQReaderCategoryViewController::shareButtonClicked() {
    if (delegate) delegate->shareButtonClicked();
}

void ZQReaderCategoryViewController::traceButtonClicked() {
    if (delegate) delegate->traceButtonClicked();
}

#include "moc_ZQReaderCategoryViewController.cpp"
