/*
 * Shows the books of a bar in a table and opens a book's own page when its row reports an event.
 * Building the page marks the usage record as belonging to this bar and then starts the load,
 * whose rows come from bookBusiness.
 */
#include "app/BookBar/Books/BarBookController.h"

#include "app/Common/BuryPoint.h"
#include "app/Links/BookPages.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(BarBookController)

void BarBookController::buildData() {
    // Set before the base class builds its data, so that it finds the business in place.
    business = bookBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 136;
}

void BarBookController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    BuryPoint::modelWrap().setShowType(BuryPoint::ShowType::Bar);
    BuryPoint::modelWrap().showTypeID = barID;
    loadData({});
}

// The cursor is ignored: with one page, each load asks for the whole list again.
void BarBookController::loadData(const QVariant&) { showLoading(bookBusiness->loadBarBookWithabarId(barID)); }

ZQPromptMetadata BarBookController::promptMetadataForError(int code) {
    // An empty list gets its own picture and text; for other codes the metadata is left blank.
    if (code != emptyResult) return {};
    return {"blank_shuba", "没有与吧相关的书籍"};
}

void BarBookController::handleBarBookCellEvent(BarBookCell* cell, const NSIndexPath&, int, UIView*) {
    const auto book = refIn<BarBookModel>(cell->model());
    openBookPage({.saleId = book->saleId,
                  .mediaId = book->mediaId,
                  .productId = book->productId,
                  .kind = book->bookType.toInt(),
                  .orderSource = OrderSource::bar});
}

#include "moc_BarBookController.cpp"
