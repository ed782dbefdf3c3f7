/*
 * Shows the bars of one module as a paged list and opens the page of the bar that is tapped.
 * loadData passes the route's module id and cell type to the business, which makes the rows.
 */
#include "app/BookBar/Square/MoreBarListController.h"

#include "app/Links/BarPages.h"
#include "app/ZQ50API/Bar/BarRecords.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(MoreBarListController)

Schemes MoreBarListController::schemes() const {
    return {{"barModuleId", {Scheme::Required, "NSNumber"}},
            {"cellType", {Scheme::Optional, "NSNumber"}},
            {"vcTitle", {Scheme::Optional, "NSString"}}};
}

void MoreBarListController::buildData() {
    // The same object holds the rows and the loading state here, so no rows have to be passed on
    // by hand.
    business = moreBarListBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 80;
}

void MoreBarListController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    // A title that is already set wins over the one from the route.
    if (title().isEmpty()) setTitle(vcTitle);
    loadData({});
}

void MoreBarListController::loadData(const QVariant& cursor) {
    showLoading(moreBarListBusiness->loadMoreBarListWithModuleId(barModuleId, cursor, cellType));
}

ZQPromptMetadata MoreBarListController::promptMetadataForError(int code) {
    // Just the empty result has a prompt of its own; other codes get the default one.
    if (code != emptyResult) return {};
    return {"blank_shuba", "相关吧不存在", refreshAnswer()};
}

void MoreBarListController::handleSquareCell_listEvent(SquareCell_list* cell, const NSIndexPath&, int,
                                                       UIView*) {
    // The rows of this page are made from BarContentModel records alone, so the record is used
    // without a null check.
    openBarPage({.barId = refIn<BarContentModel>(cell->model())->barId});
}

#include "moc_MoreBarListController.cpp"
