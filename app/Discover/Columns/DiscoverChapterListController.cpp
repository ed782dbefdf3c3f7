/*
 * Shows a column's articles as cards under date headers and answers the taps on them. Rows reach
 * the table through the proxy, which is built on the rows of column; after each load followCursor
 * takes the next cursor from the last card. Opening an article also enters it in the reading
 * history that column keeps.
 */
#include "app/Discover/Columns/DiscoverChapterListController.h"

#include "app/Discover/Columns/DiscoverChapterListItemCell.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/Columns.h"
#include "app/Services/Posting/Deletions.h"
#include "app/Services/Posting/Praising.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(DiscoverChapterListController)

void DiscoverChapterListController::buildData() {
    business = column;
    ZQTableContentViewController::buildData();
    mayLoadSilently = true;
    const auto events =
        CellEvent::command(this, [this](const CellEvent& event) { handleTableCellEvent(event); });
    proxy = make<ZQ50TableViewWithSectionProxy>(tableView.get(), cellViewModelsOf(column.get()), 250, events);
    proxy->setSectionViewType(ZQ50TableViewWithSectionProxy::DateHeader);
    // A deletion loads the first page again, which also sets the cursor anew.
    onDeletion(*proxy, [this](int) { loadData({}); });
}

void DiscoverChapterListController::buildUI() {
    ZQTableContentViewController::buildUI();
    const QString name = columnName(source());
    setTitle(name.isNull() ? "文章列表" : name);
    setEnableRefreshAccessory(true);
    loadData({});
}

void DiscoverChapterListController::loadData(const QVariant& cursor) {
    // followCursor waits for the load, as it reads the rows and bHasMoreData that the load leaves
    // behind.
    showLoading(
        column->loadData(cursor, source(), proxy.get()).then(this, [this](Nothing) { followCursor(); }));
}

ZQPromptMetadata DiscoverChapterListController::promptMetadataForError(int code) {
    return code == ZQBusiness::emptyResult ? ZQPromptMetadata{"blank_none", "现在还没有文章", refreshAnswer()}
                                           : ZQPromptMetadata();
}

void DiscoverChapterListController::followCursor() {
    // Without rows there is no last card to take a cursor from.
    if (proxy->cellViewModels.isEmpty()) return;
    setBegin(refIn<DiscoverChapterListItemModel>(proxy->cellViewModels.last()->model)->sortPage);
    setHasMoreData(column->bHasMoreData);
}

void DiscoverChapterListController::handleTableCellEvent(const CellEvent& event) {
    auto* cell = qobject_cast<DiscoverChapterListItemCell*>(event.cell.get());
    if (!cell) return;
    const auto card = cell->card();
    switch (event.number) {
    case DiscoverChapterListItemCell::Praise:
        // The bubble rises only when sendPraise answers true.
        if (sendPraise(card->deeds, source(), true)) cell->celebratePraise();
        return;
    case DiscoverChapterListItemCell::Comments:
        openArticlePage({.source = source(), .id = card->digestId, .showsComments = true});
        return column->readWithID(card->digestId);
    case CellEvent::Selected:
        openArticlePage({.source = source(), .id = card->digestId});
        // Three places have to learn of it: the card, for when its row is drawn again; the cell,
        // for the colour on show now; and the history, for cards loaded later.
        card->bRead = true;
        cell->setReaded();
        return column->readWithID(card->digestId);
    }
}

#include "moc_DiscoverChapterListController.cpp"
