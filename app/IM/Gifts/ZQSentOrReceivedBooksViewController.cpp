/*
 * Fills a grid with the books of one direction, given or received, and extends it page by page.
 * buildData fixes the direction, buildUI wires the grid and starts the first load, and a load ends
 * in showBooks whether or not it succeeded. The footer added there calls loadData again with a
 * cursor, so first and later pages take the same path. Counts, cells and taps all read the one
 * list of books.
 */
#include "app/IM/Gifts/ZQSentOrReceivedBooksViewController.h"

#include "app/Links/BookPages.h"
#include "app/Shared/Gifts/GiftViews.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/LoadMoreFooter.h"

REGISTER_CLASS(ZQSentOrReceivedBooksViewController)

void ZQSentOrReceivedBooksViewController::buildData() {
    // Has to be set before buildUI, which loads at once. Any viewType but zero means the received
    // books.
    list->businessType =
        viewType ? ZQSentOrReceivedBooksBusiness::Received : ZQSentOrReceivedBooksBusiness::Given;
    business = list;
    ZQViewController::buildData();
}

void ZQSentOrReceivedBooksViewController::buildUI() {
    ZQViewController::buildUI();
    collectionView->setDataSource(this);
    collectionView->setDelegate(this);
    loadData({});
}

void ZQSentOrReceivedBooksViewController::loadData(const QVariant& cursor) {
    const AsyncTask<> load = tellServersWords(list->loadData(cursor));
    // Only the load without a cursor shows the page as loading; a load from the footer leaves the
    // books in view.
    if (cursor.isNull()) showLoadingWhile(this, load);
    load.continueWith(this, [this](const AsyncTask<>& ended) {
        // showBooks comes first because it may add or remove the footer; the lookup after it then
        // finds the current one.
        showBooks();
        if (LoadMoreFooter* footer = LoadMoreFooter::of(collectionView.get()))
            footer->setFailed(bool(ended.takeError()));
    });
}

void ZQSentOrReceivedBooksViewController::showBooks() {
    collectionView->reloadData();
    setTotalBooksCount(list->totalCount());
    // A footer that is there is put to rest or removed, and a new one is made only if none was
    // found, so there are never two.
    if (LoadMoreFooter* footer = LoadMoreFooter::of(collectionView.get()))
        return list->hasMoreData() ? footer->endRefreshing() : footer->removeFromSuperview();
    if (!list->hasMoreData()) return;
    // The cursor is read when the footer fires, not when it is made, so one footer serves all
    // later pages. The guarded pointer turns a call after the page's end into nothing.
    collectionView->addSubview(make<LoadMoreFooter>([page = QPointer(this)] {
        if (page) page->loadData(QVariant(page->list->begin()));
    }));
}

ZQPromptMetadata ZQSentOrReceivedBooksViewController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_zengshu", "有来有往才是好青年~"};
}

Ref<UICollectionViewCell> ZQSentOrReceivedBooksViewController::cellForItem(UICollectionView*,
                                                                           const NSIndexPath& path) {
    const auto cell = collectionView->dequeueReusableCell("ZQMySentBookCell");
    static_cast<ZQMySentBookCell&>(*cell).show(*list->books[path.row]);
    return cell;
}

QSizeF ZQSentOrReceivedBooksViewController::sizeForItem(UICollectionView* grid, UICollectionViewFlowLayout*,
                                                        const NSIndexPath&) {
    return {grid->bounds().width(), 185};
}

void ZQSentOrReceivedBooksViewController::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    const ZQGiftBookItem& book = *list->books[path.row];
    openBookPage({.saleId = book.saleId, .mediaId = book.mediaId, .kind = qint64(book.mediaType)});
}

#include "moc_ZQSentOrReceivedBooksViewController.cpp"
