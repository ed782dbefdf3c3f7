#include "app/Cart/Bought/ZQLogisticsPageController.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQLogisticsPageController)

void ZQLogisticsPageController::buildData() {
    const auto track = make<ZQMyBoughtBookBusiness>();
    business = track;
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 50;
    tableView->allowsSelection = false; // the rows only tell
    track->localLoadLogisticsInfo(orderFacts, paperBookLogisticsRequest);
}

ZQPromptMetadata ZQLogisticsPageController::promptMetadataForError(int) {
    return {"blank_parcel", "物流信息未找到"};
}

#include "moc_ZQLogisticsPageController.cpp"
