#include "app/Cart/Bought/ZQLogisticsPageController.h"

#include "app/ZQFramework/Route/Scheme.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQLogisticsPageController)

void ZQLogisticsPageController::buildData() {
    const auto track = make<ZQMyBoughtBookBusiness>();
    business = track;
    ZQTableContentWithProxyViewController::buildData();
    proxy->estimatedHeight = 50;
    track->localLoadLogisticsInfo(params(*this).map(), paperBookLogisticsRequest);
}

QString ZQLogisticsPageController::promptValueOnPromptType(int, PromptPart part) {
    return QStringList{"blank_parcel", "物流信息未找到"}.value(part);
}

#include "moc_ZQLogisticsPageController.cpp"
