/*
 * Both pages show a book's contents as rows that can't be selected. The shared base class connects
 * the business to the table and starts the load once the table is built. The page for e-books,
 * serials and comics loads one range at a time; picking another one there empties the table and
 * loads again.
 */
#include "app/BookStore/Catalog/CatalogControllers.h"

#include "app/BookStore/Catalog/CatalogNaviController.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINavigationItem.h"

REGISTER_CLASS(BookCatalogController)
REGISTER_CLASS(PaperBookCatalogController)

void CatalogController::buildData() {
    business = catalogBusiness;
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 48;
    proxy->showsWholeLists = true;
}

void CatalogController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    tableView->allowsSelection = false; // the entries lead nowhere
    loadData({});
}

ZQPromptMetadata CatalogController::promptMetadataForError(int code) {
    // Only an empty result gets a prompt of its own; other codes return blank metadata.
    if (code != emptyResult) return {};
    return {"blank_404", BookCatalogBusiness::emptyMessage};
}

void BookCatalogController::loadData(const QVariant&) {
    // The business reads both fields when the answer arrives, for the unit of the total and for
    // the chapters' rows, so they are set before the request.
    catalogBusiness->bookMediaType = bookType;
    catalogBusiness->isOwned = isOwned;
    const auto load = catalogBusiness->loadCatalogWithBookID(bookID, bookType, bookName, author, range);
    showLoading(load.then(this, [this](Nothing) { showRange(); }));
}

void BookCatalogController::showRange() {
    tableView->setContentOffset({0, 0});
    // Up to 100 chapters fit into the first range, so there is nothing to pick; from 101 on the
    // button appears.
    if (catalogBusiness->total <= BookCatalogBusiness::rangeLength) return;
    const auto item = make<UIBarButtonItem>(QString("选择章节"));
    item->setTarget(this, [this](UIBarButtonItem*) { pickRange(); });
    navigationItem()->setRightBarButtonItem(item);
}

void BookCatalogController::pickRange() {
    pickChapters(catalogBusiness->total, range.location).then(this, [this](const NSRange& picked) {
        range = picked;
        proxy->cellViewModels.clear(); // what is asked for now is something else, and may fail
        tableView->reloadData();
        loadData({});
    });
}

#include "moc_CatalogControllers.cpp"
