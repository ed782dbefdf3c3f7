/*
 * Declares a list with one choice and the option type behind its rows.
 */
#pragma once

#include "app/ZQ50UI/Options/ZQ50CheckedTableViewCell.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// Serves as member of the group and as view model of the row, so both work on the same object.
class ExampleOption : public Object, public ZQCheckableTableViewCellViewModel {
    Q_OBJECT
    OPTION_ITEM
    FIELD(QString, title)
};

// sb://Examples/ExampleOptionsController: a single choice among books.
class ExampleOptionsController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
    FIELD(QString, chosenTitle) // at first
public:
    Q_SIGNAL void chosen(const QString& title);

    Signal<CellViewModels> tableViewDataSourceSignal() override;
    Q_SLOT void handleZQ50CheckedTableViewCellEvent(ZQ50CheckedTableViewCell* cell, const NSIndexPath&,
                                                    int event, UIView*);

private:
    // Empty until tableViewDataSourceSignal runs, which makes a new one on each call.
    Ref<OptionGroup> group;
};
