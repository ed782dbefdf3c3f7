#pragma once

#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/core/NSRange.h"

// sb://BookStore/CatalogNaviController: see pickChapters.
class CatalogNaviController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(qint64, totalCount)
    FIELD(qint64, current) // where the range that is shown now begins
    FIELD(AsyncTask<NSRange>, picked)
public:
    ~CatalogNaviController() override { picked.cancel(); } // nobody waits for what was given up
    Schemes schemes() const override;
    void buildData() override;
    Signal<CellViewModels> tableViewDataSourceSignal() override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    NSRange rangeOfRow(int row) const;
};

// Lets the user pick a hundred of a serial's chapters; "current" is where those begin that show now.
AsyncTask<NSRange> pickChapters(qint64 total, qint64 current);
