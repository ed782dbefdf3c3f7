#pragma once

#include "app/ZQ50API/Cart/PaperCart.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://Cart/ExchangeController: see pickGift.
class ExchangeController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QList<Ref<Gift>>, gifts)
    FIELD(AsyncTask<Ref<Gift>>, picked)
public:
    ~ExchangeController() override { picked.cancel(); } // nobody waits for what was given up
    Schemes schemes() const override;
    Signal<CellViewModels> tableViewDataSourceSignal() override;
    void handleTableCellEvent(const CellEvent& event) override;
};

// Lets the user choose one of a promotion's gifts, or none, which is null.
AsyncTask<Ref<Gift>> pickGift(const QList<Ref<Gift>>& gifts);
