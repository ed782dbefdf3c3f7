#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCellProtocol.h"
#include "platform/ui/components/SwipeTableViewCell.h"

// A bindable cell that uncovers buttons when it is swiped aside. A subclass gives it the buttons, and sends
// an event from didTriggerRightUtilityButton.
class ZQ50SwipeTableViewCell : public SwipeTableViewCell, public ZQ50TableViewCellProtocol {
    Q_OBJECT
    ZQ50_CELL_PROPERTIES
    FIELD(QList<Ref<UIView>>, bindViews)
    OBSERVED(QVariant, model, setModel)
public:
    ZQ50SwipeTableViewCell() : ZQ50TableViewCellProtocol(*this, UITableView::Fade) {}

    virtual bool canOpenLeftUtility() { return true; }
    virtual bool canOpenRightUtility() { return true; }
    void hideLeftUtility() { hideUtilityButtons(true); }
    void hideRightUtility() { hideUtilityButtons(true); }

    void awakeFromNib() override;
    bool canSwipeToState(SwipeState state) override;
};
