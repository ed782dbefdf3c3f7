/*
 * Supplies what the cloud shelf's grids have in common: cell registration, binding a cloud book to
 * its row on the shelf, and the handling of taps. A tap runs from didSelectItem to the subclass's
 * didTapItem, which can hand a book to tapCloudBook. From there the cell decides between the shelf
 * row, a new record and opening the book. Subclasses supply the number of items and the cells.
 */
#include "app/Shelf/CloudPages/CloudGridViewController.h"

#include "app/Links/StoreAnswer.h"
#include "app/Services/Library/Cloud/ZQCloudShelfHelper.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/Shelf/CloudPages/ZQCloudShelfGroupCell.h"
#include "app/ZQ50API/Shelf/CloudBooks.h"
#include "app/ZQFramework/NewDay.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/NotificationCenter.h"

Ref<ZQEBook> CloudGridViewController::getValidateEbookFromBookShelf(const QString& bookId) {
    const Ref<ZQEBook> row = ZQShelfInterface::eBookFromShelf(bookId);
    // A trial row gives null, just as a missing one does, so callers treat the book as not yet on
    // the phone.
    return row && !row->isTrial() ? row : nullptr;
}

void CloudGridViewController::buildUI() {
    ZQViewController::buildUI();
    // Both kinds are registered here because subclasses dequeue either by its identifier.
    for (const QString& cell : {ZQCloudShelfBookCell::identifier, ZQCloudShelfGroupCell::identifier})
        collectionView->registerNib(cell, cell);
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
    NotificationCenter::shared().addObserver(
        this, NewDayNotification, [this](const Notification&) { collectionView->reloadData(); }); // "剩余3天"
}

void CloudGridViewController::viewWillAppear(bool animated) {
    ZQViewController::viewWillAppear(animated);
    collectionView->reloadData();
}

ZQPromptMetadata CloudGridViewController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_wodedushu_yigou", "消费是愉悦的来源~", toTheStore()};
}

void CloudGridViewController::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    collectionView->deselectItem(path, false);
    // The cell may have scrolled away or been removed; didTapItem relies on shownCell, which
    // dereferences the cell unchecked.
    if (collectionView->cellForItem(path)) didTapItem(path.row);
}

Ref<ZQCloudShelfBookCell> CloudGridViewController::bookCell(const QString& title, const QString& cover) {
    const auto reused = collectionView->dequeueReusableCell(ZQCloudShelfBookCell::identifier);
    const Ref<ZQCloudShelfBookCell> cell(static_cast<ZQCloudShelfBookCell*>(reused.get()));
    cell->showBook(title, cover);
    return cell;
}

Ref<ZQCloudShelfBookCell> CloudGridViewController::boundCell(const ZQCloudBook& book) {
    const auto cell = bookCell(book.title, book.coverPic);
    cell->bindEBook(getValidateEbookFromBookShelf(book.mediaId));
    // Set for both outcomes, since a reused cell may still show the tag of its former book.
    cell->tagView->setHidden(book.relationType != BookRelation::Gift);
    return cell;
}

// Only for an item whose cell is on screen at the moment.
ZQCloudShelfBookCell& CloudGridViewController::shownCell(int item) {
    return static_cast<ZQCloudShelfBookCell&>(*collectionView->cellForItem({0, item}));
}

void CloudGridViewController::tapCloudBook(const ZQCloudBook& book, int item) {
    shownCell(item).handleTap(
        getValidateEbookFromBookShelf(book.mediaId),
        [&] { return ZQCloudShelfHelper::eBookWithCloudBook(book); },
        [this](const Ref<ZQEBook>& row) { openAsBought(row); });
}

void CloudGridViewController::openAsBought(const Ref<ZQEBook>& book) {
    // The loan state on the row has to be replaced before openBook receives that same row.
    if (book->holding().isLent()) ZQShelfInterface::overlayBorrowEBookWithEBook(*book);
    openBook(book, this);
}

#include "moc_CloudGridViewController.cpp"
