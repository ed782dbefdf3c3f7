#pragma once

#include "app/ZQ50UI/Popup/AlertContentView.h"
#include "app/ZQ50UI/Table/ZQ50TableViewProxy.h"

// The pop-up about books that are out of stock. Its model is their list; they answer "title".
class StockOutItemContentView : public AlertContentView {
    Q_OBJECT
    FIELD(Ref<UITableView>, tableView)
    FIELD(Ref<NSLayoutConstraint>, listHeight)
public:
    void setModel(const QVariant& model) override;

private:
    Ref<ZQ50TableViewProxy> proxy;
};
