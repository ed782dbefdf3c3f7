/*
 * Declares the page of one paper order, whose route requires an orderID. Loading and cancelling
 * both use that id, while the private methods carry out what handleTableCellEvent makes of a row's
 * event.
 */
#pragma once

#include "app/Cart/Bought/ZQMyBoughtBookBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://MyBook/ZQMyPaperBookOrderDetailController: one order of paper books.
class ZQMyPaperBookOrderDetailController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QString, orderID)
public:
    Schemes schemes() const override { return {{"orderID", {Scheme::Required, "NSString"}}}; }
    void buildData() override;
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void loadData(const QVariant& cursor) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    void loadAfterCountdown();
    void turnToLogisticsPage();
    void pay();
    void rebuy();
    void askToCancelOrder();
    void cancelOrder();

    const Ref<ZQMyBoughtBookBusiness> bought = make<ZQMyBoughtBookBusiness>();
    // True from opening the pay page until this page next appears, which then loads the order
    // anew.
    bool hasGoneToPay = false;
};
