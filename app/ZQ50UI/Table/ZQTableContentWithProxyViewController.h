#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewProxy.h"
#include "app/ZQ50UI/Table/ZQTableContentViewController.h"

// A list page whose rows come from a signal, and which has a slot for each class of cells that tells it
// something (see CellEvent::dispatchTo). MoreBarListController is the model.
class ZQTableContentWithProxyViewController : public ZQTableContentViewController {
    Q_OBJECT
    FIELD(Ref<ZQ50TableViewProxy>, proxy)
public:
    // Asked once, in this class's buildData; without an override, the rows in the business's model.
    virtual Signal<CellViewModels> tableViewDataSourceSignal();
    virtual void handleTableCellEvent(const CellEvent& event);

    void buildData() override;
};
