/*
 * Binds the outlet views to the model on loading, and lets subclasses refuse to open a side.
 */
#include "app/ZQ50UI/Table/ZQ50SwipeTableViewCell.h"

#include "app/ZQ50UI/Bind/ZQ50BindableView.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQ50SwipeTableViewCell)

void ZQ50SwipeTableViewCell::awakeFromNib() {
    SwipeTableViewCell::awakeFromNib();
    bindViewsToModel(this, bindViews);
}

bool ZQ50SwipeTableViewCell::canSwipeToState(SwipeState state) {
    // Closing is always allowed, whatever the two hooks answer.
    if (state == SwipeLeftOpen) return canOpenLeftUtility();
    return state == SwipeClosed || canOpenRightUtility();
}

#include "moc_ZQ50SwipeTableViewCell.cpp"
