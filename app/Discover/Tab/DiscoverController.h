#pragma once

#include "app/Discover/DiscoverBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

class DiscoverListItemCell;

// sb://Discover: the fourth tab, a fixed list of entries. It also keeps the dot on its tab.
class DiscoverController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
public:
    void awakeFromNib() override;
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    void showCounts();
    void navigatTo(int row, DiscoverListItemCell& cell);

    const Ref<DiscoverBusiness> entries = make<DiscoverBusiness>();
};
