/*
 * Lets the user pick up to 100 of the books that may be given away and passes them to the
 * confirming page. Loading first refreshes the cloud books, then copies the giftable ones into
 * books. Taps change selectedIds, from which the cells, title and button are drawn.
 */
#include "app/IM/Gifts/ZQSendBookViewController.h"

#include "app/IM/Gifts/ZQSendBookConfirmViewController.h"
#include "app/Links/StoreAnswer.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQSendBookViewController)

namespace {
constexpr int mostBooksInAGift = 100;
}

void ZQSendBookViewController::buildUI() {
    GiftGridViewController::buildUI();
    updateTitle();
    loadData({});
}

void ZQSendBookViewController::loadData(const QVariant&) {
    showLoadingWhile(this, ZQCloudBooksManager::sharedManager().updateCloudBooks())
        .continueWith(this, [this](const AsyncTask<>& update) {
            // The list is read even when the update failed, so books known from before can still
            // be given. The manager's memory is cleared only after they have been copied out.
            books = ZQCloudBooksManager::booksCanSendToOthers();
            ZQCloudBooksManager::sharedManager().clearMemoryData();
            // An empty list counts as an error of its own only if the update succeeded. Otherwise
            // the update's result is passed on, and no error clears an earlier one.
            setError(!update.error() && books.isEmpty() ? ZQBusiness::emptyError() : update.takeError());
            collectionView->reloadData();
        });
}

ZQPromptMetadata ZQSendBookViewController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_wodedushu_yigou", "没有可赠出的图书，这不科学嘿！", toTheStore()};
}

Ref<UICollectionViewCell> ZQSendBookViewController::cellForItem(UICollectionView*, const NSIndexPath& path) {
    const ZQCloudBook& book = *books[path.row];
    return bookCell(book.title, book.coverPic, selectedIds.contains(book.mediaId));
}

void ZQSendBookViewController::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    collectionView->deselectItem(path, false);
    const QString id = books[path.row]->mediaId;
    if (!selectedIds.remove(id)) {
        // The limit is checked only when adding: with 100 books picked, a tap on one of them still
        // removes it.
        if (selectedIds.size() >= mostBooksInAGift)
            return void(ZQHUD::alertWithMessage("最多只可以赠送100本书哦！", view()));
        selectedIds << id;
    }
    if (auto* cell = static_cast<ZQCloudShelfBookCell*>(collectionView->cellForItem(path)))
        cell->setIsSelected(selectedIds.contains(id));
    updateTitle();
}

void ZQSendBookViewController::updateTitle() {
    showChoice(selectedIds.size(), "请选择");
    confirmBtn->setEnabled(!selectedIds.isEmpty());
    confirmBtn->setAlpha(selectedIds.isEmpty() ? 0.45 : 1);
}

void ZQSendBookViewController::confirmBtnClicked() {
    ZQCloudBooks chosen = books;
    // Filtering a copy keeps the order of the grid, which the set of ids does not have, and leaves
    // books whole in case the user comes back.
    chosen.removeIf([this](const auto& book) { return !selectedIds.contains(book->mediaId); });
    const auto packing = make<ZQSendBookConfirmViewController>();
    packing->books = chosen;
    packing->fromIM = fromIM;
    packing->receiver = receiver;
    ZQRoute::route().pushView(packing);
}

#include "moc_ZQSendBookViewController.cpp"
