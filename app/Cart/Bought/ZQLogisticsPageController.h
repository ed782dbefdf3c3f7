#pragma once

#include "app/Cart/Bought/ZQMyBoughtBookBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// sb://MyBook/ZQLogisticsPageController: a parcel's track, which the opener has loaded. Its parameters are
// the facts about the order.
class ZQLogisticsPageController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
    FIELD(Ref<PaperBookLogisticsRequest>, paperBookLogisticsRequest)
public:
    void buildData() override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent&) override {}
};
