#pragma once

#include "platform/ui/UIButton.h"
#include "platform/ui/UIPanGestureRecognizer.h"
#include "platform/ui/UITableViewCell.h"

// A row that uncovers buttons when it is swiped aside. Only one row of a table shows its buttons at a time,
// and none while the table scrolls.
class SwipeTableViewCell : public UITableViewCell {
    Q_OBJECT
public:
    enum SwipeState { SwipeClosed, SwipeLeftOpen, SwipeRightOpen };
    using Buttons = QList<Ref<UIButton>>;

    SwipeTableViewCell() : SwipeTableViewCell(Default) {}
    explicit SwipeTableViewCell(Style style, const QString& reuseIdentifier = {});

    // All of one width, side by side from the left to the right.
    void setLeftUtilityButtons(const Buttons& buttons, double buttonWidth) {
        fill(left, buttons, buttonWidth);
    }
    void setRightUtilityButtons(const Buttons& buttons, double buttonWidth) {
        fill(right, buttons, buttonWidth);
    }

    SwipeState swipeState() const { return state; }
    void hideUtilityButtons(bool animated) { open(SwipeClosed, animated); }

    // For subclasses.
    virtual bool canSwipeToState(SwipeState) { return true; }
    virtual void didTriggerLeftUtilityButton(int /*index*/) {}
    virtual void didTriggerRightUtilityButton(int /*index*/) {}
    virtual UIEdgeInsets rightButtonViewInsets() const { return {}; } // keeps the buttons off the row's edges

    void prepareForReuse() override;
    void layoutSubviews() override;
    bool gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) override;
    void touchesBegan(const UITouches& touches, const UIEvent& event) override;
    void touchesEnded(const UITouches& touches, const UIEvent& event) override;

private:
    struct Side {
        Buttons buttons;
        double buttonWidth = 0;
        Ref<UIView> area = make<UIView>();
        double width() const { return buttons.size() * buttonWidth; }
    };

    void fill(Side& side, const Buttons& buttons, double buttonWidth);
    void layOut(Side& side, const QRectF& frame);
    void swiped();
    void settle(double velocity);
    void open(SwipeState newState, bool animated);
    void closeOthers();
    double offsetOf(SwipeState state) const;
    void moveTo(double offset);

    Side left;
    Side right;
    Ref<UIPanGestureRecognizer> pan;
    SwipeState state = SwipeClosed;
    double offset = 0; // by which the content has moved to the right
    double offsetAtStart = 0;
    QMetaObject::Connection scrolling;
};
