/*
 * Declares the page of a parcel's track. Its opener must set orderFacts, and may set
 * paperBookLogisticsRequest, before buildUI runs, which reads them to show or load the track.
 */
#pragma once

#include "app/Cart/Bought/ZQMyBoughtBookBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// A parcel's track. The opener may have loaded it already.
class ZQLogisticsPageController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
    FIELD(Ref<PaperBookLogisticsRequest>, paperBookLogisticsRequest)
public:
    // Its "orderId" is also what a load asks for.
    QVariantMap orderFacts; // of a ZQLogisticsCompanyCell

    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent&) override {}

private:
    const Ref<ZQMyBoughtBookBusiness> track = make<ZQMyBoughtBookBusiness>();
};
