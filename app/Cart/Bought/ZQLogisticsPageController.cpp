/*
 * Shows a parcel's track, either from an answer the opener handed over or from a load of its own.
 * Both ways lead to the business's showTrack, which makes the rows.
 */
#include "app/Cart/Bought/ZQLogisticsPageController.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQLogisticsPageController)

void ZQLogisticsPageController::buildData() {
    business = track;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 50;
    tableView->allowsSelection = false; // the rows only tell
}

void ZQLogisticsPageController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    // An answer handed over saves the request. If it has no entries, showTrack sets an error
    // instead of rows.
    paperBookLogisticsRequest ? track->showTrack(orderFacts, *paperBookLogisticsRequest) : loadData({});
}

void ZQLogisticsPageController::loadData(const QVariant&) { showLoading(track->loadTrack(orderFacts)); }

ZQPromptMetadata ZQLogisticsPageController::promptMetadataForError(int code) {
    return code == emptyResult ? ZQPromptMetadata{"blank_parcel", "物流信息未找到"} : ZQPromptMetadata();
}

#include "moc_ZQLogisticsPageController.cpp"
