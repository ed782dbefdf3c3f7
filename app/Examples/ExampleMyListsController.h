#pragma once

#include "app/ZQ50UI/Controller/MyReadingListController.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

// A list that tells its container how many books it has.
class ExampleCountedListController : public ZQTableContentWithProxyViewController,
                                     public MyReadingListDelegate {
    Q_OBJECT
public:
    Signal<CellViewModels> tableViewDataSourceSignal() override;
    QString totalCountName() override { return title() + "累计"; }
    QString totalCountNumber() override { return QString::number(total); }

    qint64 total = 0;
};

// sb://Examples/ExampleMyListsController: opens the container of the user's lists with one, two or three.
class ExampleMyListsController : public ZQViewController {
    Q_OBJECT
public:
    Q_SLOT void openLists(UIView* sender); // as many as its tag says
};
