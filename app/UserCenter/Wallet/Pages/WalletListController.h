#pragma once

#include "app/ZQ50UI/Controller/MyReadingListController.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// A list that comes whole, with a total.
class WalletListBusiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    OBSERVED(QString, total, setTotal)
};

// A tab of the wallet that shows one. A subclass makes its business before this class's buildData.
class WalletListController : public ZQTableContentWithProxyViewController, public MyReadingListDelegate {
    Q_OBJECT
public:
    void buildData() override;
    void buildUI() override;
    void handleTableCellEvent(const CellEvent&) override {} // the rows are only to read
    QString totalCountNumber() override;

private:
    WalletListBusiness* list() const { return qobject_cast<WalletListBusiness*>(business.get()); }
};
