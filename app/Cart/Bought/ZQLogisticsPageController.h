#pragma once

#include "app/Cart/Bought/ZQMyBoughtBookBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// A parcel's track, which the opener has loaded.
class ZQLogisticsPageController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
    FIELD(Ref<PaperBookLogisticsRequest>, paperBookLogisticsRequest)
public:
    QVariantMap orderFacts; // of a ZQLogisticsCompanyCell

    void buildData() override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent&) override {}
};
