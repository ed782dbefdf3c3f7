#pragma once

#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// What the pages from an order to its payment share. Each loads when it is built, and shows its rows whole. A
// tap anywhere on the row of a single choice chooses it.
class CheckoutController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
public:
    void buildData() override;
    void buildUI() override;
    void handleTableCellEvent(const CellEvent& event) override;

protected:
    virtual void handleRowEvent(const ZQ50TableViewCellViewModel& /*row*/, const CellEvent&) {}

    // The next page takes the place of this one, and of all others above the marked one.
    void giveWayTo(const Ref<UIViewController>& next);
};
