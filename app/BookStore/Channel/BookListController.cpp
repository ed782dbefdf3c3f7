/*
 * Shows one book list of a channel as a single page, with a header row and then a row for each
 * book. buildUI starts the load; the business keeps the answer in detail and turns it into rows.
 * Sharing reads detail, while a tap reads only the model of the tapped row, so a tap needs no look
 * at the whole answer.
 */
#include "app/BookStore/Channel/BookListController.h"

#include "app/BookStore/Channel/ChannelShare.h"
#include "app/Links/BookPages.h"
#include "app/ZQ50API/Channel/ChannelActions.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(BookListController)

AsyncTask<> BookListBusiness::loadBookListWithID(const QString& bookListId) {
    return loadPage(
        {}, ZQ50API::fetchChannelBookList(bookListId), [this](const Ref<BookListRequest>& answer) {
            // share() does nothing until this is set, since title and channel both come from the
            // answer.
            detail = answer;
            CellViewModels rows{ZQ50TableViewCellViewModel::modelWithNib("BookListHeaderCell", answer)};
            for (const Ref<StrategySearchBookModel>& book : answer->bookList->books)
                rows << ZQ50TableViewCellViewModel::modelWithNib("BookListBookCell", book);
            // One row means the header alone, so a list without books gets a note below it.
            if (rows.size() == 1)
                rows << ZQ50TableViewCellViewModel::modelWithNib("ChannelEmptyCell",
                                                                 QVariantMap{{"title", "书单里还没有书"}});
            return ListPart::byNumber(rows, false);
        });
}

Schemes BookListController::schemes() const {
    return {{"channelID", {Scheme::Required, "NSString"}}, {"bookListID", {Scheme::Required, "NSString"}}};
}

void BookListController::buildData() {
    // Set before the base class builds its data; proxy is used only after that call.
    business = list;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 124;
}

void BookListController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    loadData({});
}

void BookListController::loadData(const QVariant&) { showLoading(list->loadBookListWithID(bookListID)); }

void BookListController::share() {
    if (list->detail) shareBookList(*list->detail->bookList, *list->detail->channel, this);
}

void BookListController::handleTableCellEvent(const CellEvent& event) {
    const auto row = proxy->viewModelAtIndexPath(event.indexPath);
    const auto book = row ? refIn<StrategySearchBookModel>(row->model) : nullptr;
    // The header and the empty note carry other models, so a tap on them ends here.
    if (!book) return;
    openBookPage({.saleId = book->saleId,
                  .mediaId = book->mediaId,
                  .productId = book->productId,
                  .kind = book->medType.toInt(),
                  .channelId = channelID});
}

#include "moc_BookListController.cpp"
