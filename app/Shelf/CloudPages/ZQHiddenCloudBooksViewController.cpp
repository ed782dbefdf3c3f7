/*
 * Shows the hidden cloud books in a grid with two modes: in one a tap opens the book's panel, in
 * the other it builds a selection to unhide. The list lives in the business object, whose change
 * signal redraws the grid. slideToEditing() animates the bottom bar and then lets setIsEditing()
 * switch the mode.
 */
#include "app/Shelf/CloudPages/ZQHiddenCloudBooksViewController.h"

#include "app/Shelf/CloudPages/ZQCloudBookDetailViewController.h"
#include "app/Shelf/Page/ShelfPanel.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(ZQHiddenCloudBooksViewController)

void ZQHiddenCloudBooksViewController::buildUI() {
    CloudGridViewController::buildUI();
    setCollapsed(bottomView.get(), true);
    setIsEditing(false);
    // Connected before the first load, which would otherwise fill the list with nobody listening.
    connect(hidden.get(), &ZQHiddenCloudBooksBusiness::hiddenBooksChanged, this, [this] { reloadData(); });
    hidden->reloadData();
}

void ZQHiddenCloudBooksViewController::reloadData() {
    collectionView->reloadData();
    // Sets an empty error when there are books, so that a prompt for the empty list doesn't
    // outlast it.
    setError(books().isEmpty() ? ZQBusiness::emptyError() : Error());
}

void ZQHiddenCloudBooksViewController::slideToEditing(bool editing) {
    const auto slide = [this, editing] {
        setCollapsed(bottomView.get(), !editing);
        // Lays out inside the animation block, so the bar's new height is animated; left to the
        // next layout pass, it would jump.
        view()->layoutIfNeeded();
    };
    // The QPointer turns null when the page is destroyed, so a page that goes away during the
    // slide isn't touched.
    UIView::animate(0.25, slide, [page = QPointer(this), editing](bool) {
        if (page) page->setIsEditing(editing);
    });
}

void ZQHiddenCloudBooksViewController::setIsEditing(bool editing) {
    isEditing = editing;
    // Cleared on entering and on leaving, so no choice carries over from one round of editing to
    // the next.
    selection = {};
    const auto toggle =
        itemWithTitle(editing ? "取消" : "编辑", this, [this](auto*) { slideToEditing(!isEditing); });
    const auto all = itemWithTitle("全选", this, [this](auto*) { selectAllItems(); });
    navigationItem()->setLeftBarButtonItem(editing ? toggle : nullptr);
    navigationItem()->setRightBarButtonItem(editing ? all : toggle);
    setTitle(editing ? selection.title() : "查看隐藏");
    collectionView->reloadData();
}

void ZQHiddenCloudBooksViewController::updateTitle() {
    setTitle(selection.title());
    // Only for use while editing: then the right button is the one for selecting all, otherwise it
    // is the edit button and would get the wrong title.
    navigationItem()->rightBarButtonItem()->setTitle(selection.buttonTitle(idsOf(books())));
}

void ZQHiddenCloudBooksViewController::selectAllItems() {
    selection.toggleAll(idsOf(books()));
    updateTitle();
    collectionView->reloadData();
}

void ZQHiddenCloudBooksViewController::cancelHideBtnClicked() {
    // With nothing chosen no request goes out, and the page stays in editing.
    if (selection.bookIds.isEmpty()) return;
    // The business reloads its list before this task ends, so the list is already up to date when
    // the page slides out of editing.
    coverScreenWhile(this, hidden->setBooksUnHidden(selection.bookIds)).then(this, [this](Nothing) {
        slideToEditing(false);
    });
}

Ref<UICollectionViewCell> ZQHiddenCloudBooksViewController::cellForItem(UICollectionView*,
                                                                        const NSIndexPath& path) {
    const ZQCloudBook& book = *books()[path.row];
    const auto cell = bookCell(book.title, book.coverPic);
    cell->setEditing(isEditing);
    cell->setIsSelected(selection.contains(book.mediaId));
    cell->downloadButton->setHidden(true);
    return cell;
}

void ZQHiddenCloudBooksViewController::didTapItem(int item) {
    const Ref<ZQCloudBook> book = books()[item];
    if (isEditing) {
        selection.toggle(book->mediaId);
        // Only the tapped cell changes, so it is marked in place without a reload of the grid.
        shownCell(item).setIsSelected(selection.contains(book->mediaId));
        return updateTitle();
    }
    const auto panel = make<ZQCloudBookDetailViewController>();
    panel->cloudBook = book;
    showShelfPanel(this, panel);
}

#include "moc_ZQHiddenCloudBooksViewController.cpp"
