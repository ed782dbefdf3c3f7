#pragma once

#include "app/ZQ50API/Cart/PaperCart.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://Cart/ExchangeController: lets the user choose one of a promotion's gifts, or none. The command gets
// the tuple of the chosen index and the one that was chosen before; one outside the list stands for none.
class ExchangeController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QList<Ref<Gift>>, gifts)
    FIELD(Ref<Command>, command)
public:
    Schemes schemes() const override;
    Signal<CellViewModels> tableViewDataSourceSignal() override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    qint64 checkedIndex() const;
};
