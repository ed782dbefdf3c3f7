#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewProxy.h"
#include "app/ZQ50UI/Table/ZQTableContentViewController.h"

// A list page whose rows come from a signal, and which has a slot for each class of cells that tells it
// something (see CellEvent::dispatchTo). app/Examples has one.
class ZQTableContentWithProxyViewController : public ZQTableContentViewController {
    Q_OBJECT
    FIELD(Ref<ZQ50TableViewProxy>, proxy)
public:
    // Asked once, in this class's buildData; as a rule cellViewModelsOf(business.get()).
    virtual Signal<CellViewModels> tableViewDataSourceSignal() { return {}; }
    virtual void handleTableCellEvent(const CellEvent& event);

    void buildData() override;
};
