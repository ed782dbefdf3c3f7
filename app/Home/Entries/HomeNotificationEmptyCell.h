#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"

// The one row of a feed that has nothing. Its model is a map with a "text".
class HomeNotificationEmptyCell : public ZQ50BindableTableViewCell {
    Q_OBJECT
public:
    enum Event { Refresh = 3 };

    Q_SLOT void refresh() { notifyEvent(Refresh); }
};
