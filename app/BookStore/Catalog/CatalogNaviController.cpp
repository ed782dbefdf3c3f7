/*
 * The page offers a serial's chapters in ranges of a hundred, one to a row. pickChapters pushes it
 * and returns its task at once; a tap completes that task with the row's range and then closes the
 * page.
 */
#include "app/BookStore/Catalog/CatalogNaviController.h"

#include "app/BookStore/Catalog/BookCatalogBusiness.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(CatalogNaviController)

Schemes CatalogNaviController::schemes() const {
    return {{"totalCount", {Scheme::Required, "NSInteger"}}, {"current", {Scheme::Required, "NSInteger"}}};
}

void CatalogNaviController::buildData() {
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 45;
}

// Of 250 chapters, rows 0 to 2 give 100, 100 and 50. Row 3 gives a length of -50, and a length
// that isn't positive ends the loop that builds the rows.
NSRange CatalogNaviController::rangeOfRow(int row) const {
    const qint64 start = qint64(row) * BookCatalogBusiness::rangeLength;
    return {start, std::min<qint64>(totalCount - start, BookCatalogBusiness::rangeLength)};
}

Signal<CellViewModels> CatalogNaviController::tableViewDataSourceSignal() {
    CellViewModels rows;
    for (NSRange range = rangeOfRow(0); range.length > 0; range = rangeOfRow(rows.size())) {
        // Ranges count from 0 but titles from 1, so the range at 100 begins its title with 101.
        // "select" is false for the range that is shown now.
        const QVariantMap choice{{"title", QString("%1-%2章").arg(range.location + 1).arg(range.end())},
                                 {"select", range.location != current}};
        rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier("CatalogNaviCell", choice);
    }
    return Signal<CellViewModels>::just(rows);
}

void CatalogNaviController::handleTableCellEvent(const CellEvent& event) {
    // The task is completed before the page goes, because the page's destructor cancels it.
    picked.complete(rangeOfRow(event.indexPath.row));
    ZQRoute::route().popView(this);
}

AsyncTask<NSRange> pickChapters(qint64 total, qint64 current) {
    const auto page = make<CatalogNaviController>();
    page->totalCount = total;
    page->current = current;
    ZQRoute::route().pushView(page);
    return page->picked;
}

#include "moc_CatalogNaviController.cpp"
