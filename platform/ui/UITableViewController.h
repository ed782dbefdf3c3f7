#pragma once

#include "platform/ui/UITableView.h"
#include "platform/ui/UIViewController.h"

// A page that is one table, and its data source and delegate. A layout file gives it one with
// <UITableView in="view">; otherwise it makes a plain one.
class UITableViewController : public UIViewController,
                              public UITableViewDataSource,
                              public UITableViewDelegate {
    Q_OBJECT
    FIELD(Ref<UITableView>, tableView) // there once the view is; it stays when the page gets another view
public:
    void loadView() override;
    void viewWillAppear(bool animated) override; // clears the selection

    int numberOfRowsInSection(UITableView*, int /*section*/) override { return 0; }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath&) override { return nullptr; }
};
