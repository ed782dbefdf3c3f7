#pragma once

#include "platform/ui/UIButton.h"
#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UITableViewCell.h"

// A row that uncovers buttons when it is swiped aside. Only one row of a table shows its buttons at a time.
class SwipeTableViewCell : public UITableViewCell {
    Q_OBJECT
public:
    enum SwipeState { SwipeClosed, SwipeLeftOpen, SwipeRightOpen };

    using UITableViewCell::UITableViewCell;

    // All of one width, side by side from the edge of the row.
    void setLeftUtilityButtons(const QList<Ref<UIButton>>& buttons, double buttonWidth);
    void setRightUtilityButtons(const QList<Ref<UIButton>>& buttons, double buttonWidth);
    const QList<Ref<UIButton>>& leftUtilityButtons() const { return left.buttons; }
    const QList<Ref<UIButton>>& rightUtilityButtons() const { return right.buttons; }
    virtual UIEdgeInsets rightButtonViewInsets() const {
        return {};
    } // keeps the buttons' area off the row's edges

    SwipeState swipeState() const { return state; }
    void showLeftUtilityButtons(bool animated);
    void showRightUtilityButtons(bool animated);
    void hideUtilityButtons(bool animated);

    // For subclasses.
    virtual bool canSwipeToState(SwipeState) { return true; }
    virtual void didTriggerLeftUtilityButton(int /*index*/) {}
    virtual void didTriggerRightUtilityButton(int /*index*/) {}

private:
    struct Side {
        QList<Ref<UIButton>> buttons;
        double buttonWidth = 0;
        Ref<UIView> area;
    };
    Side left;
    Side right;
    SwipeState state = SwipeClosed;
};
