#pragma once

#include "app/ZQ50UI/Popup/AlertContentView.h"
#include "app/ZQ50UI/Table/ZQ50TableViewProxy.h"

// The alert about books that are out of stock. Its model is a map with "items", which answer "title", and
// "rightTitle".
class StockOutItemContentView : public AlertContentView {
    Q_OBJECT
    FIELD(Ref<UITableView>, tableView)
    FIELD(Ref<NSLayoutConstraint>, listHeight)
public:
    static constexpr int position = 3;

    void setModel(const QVariant& model) override;

private:
    Ref<ZQ50TableViewProxy> proxy;
};
