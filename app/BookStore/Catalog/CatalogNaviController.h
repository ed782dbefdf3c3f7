#pragma once

#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/core/NSRange.h"

// sb://BookStore/CatalogNaviController: picks a hundred chapters of a serial, executes "command" with a tuple
// of their NSRange, and closes.
class CatalogNaviController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(qint64, totalCount)
    FIELD(qint64, current) // where the range that is shown now begins
    FIELD(Ref<Command>, command)
public:
    Schemes schemes() const override;
    void buildData() override;
    Signal<CellViewModels> tableViewDataSourceSignal() override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    NSRange rangeOfRow(int row) const;
};
