#pragma once

#include "app/ZQ50UI/Table/ZQ50SwipeTableViewCell.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// A book, with a button and one more behind a swipe. All that it shows is bound in its layout file.
class ExampleBookCell : public ZQ50SwipeTableViewCell {
    Q_OBJECT
public:
    enum Event { BuyTapped, DeleteTapped };

    Q_SLOT void buy(UIView* sender) { notifyEvent(BuyTapped, sender); }
    void awakeFromNib() override;
    void didTriggerRightUtilityButton(int) override { notifyEvent(DeleteTapped); }
};

// sb://Examples/ExampleListController: a list that refreshes, loads more and answers its cells.
class ExampleListController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
public:
    Signal<CellViewModels> tableViewDataSourceSignal() override;
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;

    Q_SLOT void handleExampleBookCellEvent(ExampleBookCell* cell, const NSIndexPath& indexPath, int event,
                                           UIView* sender);

private:
    void showPage(int first);
    void askToDelete(const Ref<ZQ50TableViewCellViewModel>& row);
};
