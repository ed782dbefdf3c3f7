/*
 * Declares a table page that overrides the loading, error prompt and cell event steps of its base,
 * with an exchange split into confirming, buying and a separate alert for too few points.
 */
#pragma once

#include "app/UserCenter/PointsStore/IntergrationStoreBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// sb://MyBook/IntergrationStoreController: points are exchanged for goods.
class IntergrationStoreController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant&) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    void confirmExchange(const IntergrationGoodsModel& goods);
    void buyIntergrationGoodWithGoodId(const QString& goodId, const QString& price);
    void showIntergrationNotEnoughAlert();

    // Const, so the page keeps this one business, made together with it, for its whole life.
    const Ref<IntergrationStoreBusiness> intergrationStoreBusiness = make<IntergrationStoreBusiness>();
};
