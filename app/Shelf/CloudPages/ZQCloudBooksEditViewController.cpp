/*
 * Lets the user tick cloud books and hide them, either in a flat grid or inside group panels. Both
 * ways change the one selection: flat taps directly, panel taps through the delegate methods. The
 * lists are copies of the shared manager's, taken by reloadBooks when the page is built and again
 * after books were hidden.
 */
#include "app/Shelf/CloudPages/ZQCloudBooksEditViewController.h"

#include "app/Shelf/CloudPages/ZQCloudShelfGroupCell.h"
#include "app/Shelf/Page/ShelfPanel.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQCloudBooksEditViewController)

void ZQCloudBooksEditViewController::buildUI() {
    CloudGridViewController::buildUI();
    ZQCloudBooksManager& manager = ZQCloudBooksManager::sharedManager();
    // The database is read only if the manager holds no books yet.
    if (manager.cloudBooks().isEmpty()) manager.loadDataFormDatabase();
    reloadBooks();
}

void ZQCloudBooksEditViewController::reloadBooks() {
    books = ZQCloudBooksManager::sharedManager().cloudBooks();
    bookGroups = ZQCloudBooksManager::sharedManager().cloudBookGroups();
    // Old ticks are dropped because their books may have just left the list, and the title and
    // button texts count on ticked ids being in books.
    selection = {};
    collectionView->reloadData();
    updateTitle();
    // This also clears an earlier empty prompt when there are books.
    setError(books.isEmpty() ? ZQBusiness::emptyError() : Error());
}

void ZQCloudBooksEditViewController::updateTitle() {
    setTitle(selection.title());
    // With two of five books ticked the title is "已选择2本" and the button "全选"; with all five it is
    // "取消全选".
    navigationItem()->rightBarButtonItem()->setTitle(selection.buttonTitle(idsOf(books)));
}

void ZQCloudBooksEditViewController::selectAll() {
    // A partial selection becomes a full one; only a full one is cleared. It works on all books,
    // also when the grid shows groups.
    selection.toggleAll(idsOf(books));
    updateTitle();
    collectionView->reloadData();
}

void ZQCloudBooksEditViewController::hideButtonClicked() {
    if (selection.bookIds.isEmpty()) return;
    // The lists are fetched again only once the books have been hidden, so the grid doesn't show
    // the old state.
    coverScreenWhile(this, ZQCloudBooksManager::sharedManager().setBooksHidden(selection.bookIds))
        .then(this, [this](Nothing) { reloadBooks(); });
}

int ZQCloudBooksEditViewController::numberOfItemsInSection(UICollectionView*, int) {
    return int(listsGroups() ? bookGroups.size() : books.size());
}

Ref<UICollectionViewCell> ZQCloudBooksEditViewController::cellForItem(UICollectionView*,
                                                                      const NSIndexPath& path) {
    if (listsGroups()) {
        const auto cell = collectionView->dequeueReusableCell(ZQCloudShelfGroupCell::identifier);
        static_cast<ZQCloudShelfGroupCell&>(*cell).showGroup(bookGroups[path.row]);
        return cell;
    }
    const auto cell = boundCell(*books[path.row]);
    cell->setEditing(true);
    // Set for ticked and unticked books alike, since cells are reused.
    cell->setIsSelected(selection.contains(books[path.row]->mediaId));
    return cell;
}

void ZQCloudBooksEditViewController::didTapItem(int item) {
    if (!listsGroups()) {
        // The selection changes first and the cell then follows it, so the mark can't drift from
        // the stored ids.
        didSelectBookWhileEditing(*books[item]);
        return shownCell(item).setIsSelected(selection.contains(books[item]->mediaId));
    }
    const auto panel = ZQCloudBooksGroupViewController::withGroup(bookGroups[item]);
    // Both are set before the panel is shown, as its cells read them to draw the ticks.
    panel->isEditing = true;
    panel->delegate = this;
    showShelfPanel(this, panel);
}

void ZQCloudBooksEditViewController::didSelectBookWhileEditing(const ZQCloudBook& book) {
    selection.toggle(book.mediaId);
    updateTitle();
}

#include "moc_ZQCloudBooksEditViewController.cpp"
