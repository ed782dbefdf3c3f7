/*
 * Slides a row's content aside to uncover buttons that lie just outside its edges. One offset,
 * positive to the right, describes the movement: moveTo stores it and layoutSubviews places the
 * content and both button areas from it. A pan is admitted by gestureRecognizerShouldBegin, swiped
 * follows the finger, and settle chooses the state that open records and moves to. Opening a row
 * also closes the other visible ones and ties it to the table's dragging.
 */
#include "platform/ui/components/SwipeTableViewCell.h"

#include "platform/core/Classes.h"
#include "platform/ui/UITableView.h"

#include <cmath>

REGISTER_CLASS(SwipeTableViewCell)

namespace {
constexpr double swipeDuration = 0.25;
constexpr double flickSpeed = 300; // points per second
constexpr double give = 0.25;      // how far the content follows the finger past its buttons
}

SwipeTableViewCell::SwipeTableViewCell(Style style, const QString& reuseIdentifier)
    : UITableViewCell(style, reuseIdentifier), pan(make<UIPanGestureRecognizer>()) {
    setClipsToBounds(true); // the buttons wait outside
    addSubview(left.area);
    addSubview(right.area);
    pan->addTarget(this, [this](UIGestureRecognizer&) { swiped(); });
    addGestureRecognizer(pan);
}

void SwipeTableViewCell::fill(Side& side, const Buttons& buttons, double buttonWidth) {
    side.area->removeAllSubviews();
    side.buttons = buttons;
    side.buttonWidth = buttonWidth;
    for (int index = 0; index < buttons.size(); ++index) {
        // The side is told by its address, so fill() has to be given one of the cell's own two
        // members, not a copy.
        const auto trigger = [this, index, isLeft = &side == &left] {
            isLeft ? didTriggerLeftUtilityButton(index) : didTriggerRightUtilityButton(index);
        };
        buttons[index]->addTarget(this, trigger, UIControl::TouchUpInside);
        side.area->addSubview(buttons[index]);
    }
    setNeedsLayout();
}

// The buttons come in from outside, so that nothing has to hide them while the row is closed.
void SwipeTableViewCell::layoutSubviews() {
    UITableViewCell::layoutSubviews();
    UIView* content = contentView();
    content->setX(offset);
    const double height = content->height();
    // With buttons 150 wide in all, the left area starts at -150 while closed and at 0 once the
    // offset is 150.
    layOut(left, {offset - left.width(), 0, left.width(), height});
    layOut(right, insetRect({width() + offset, 0, right.width(), height}, rightButtonViewInsets()));
}

void SwipeTableViewCell::layOut(Side& side, const QRectF& frame) {
    side.area->setFrame(frame);
    for (int index = 0; index < side.buttons.size(); ++index)
        side.buttons[index]->setFrame({index * side.buttonWidth, 0, side.buttonWidth, frame.height()});
}

void SwipeTableViewCell::prepareForReuse() {
    UITableViewCell::prepareForReuse();
    // No animation here, as the cell is about to show another row.
    hideUtilityButtons(false);
}

double SwipeTableViewCell::offsetOf(SwipeState of) const {
    if (of == SwipeClosed) return 0;
    return of == SwipeLeftOpen ? left.width() : -right.width();
}

void SwipeTableViewCell::moveTo(double newOffset) {
    offset = newOffset;
    // Layout runs at once rather than later, so that the frames change inside the animation block
    // when open() moves the row from one.
    layoutSubviews();
}

bool SwipeTableViewCell::gestureRecognizerShouldBegin(UIGestureRecognizer* recognizer) {
    if (recognizer != pan.get()) return UITableViewCell::gestureRecognizerShouldBegin(recognizer);
    const QPointF step = pan->translationInView(this);
    // A pan that is not mainly sideways is refused, which leaves it to the table's scrolling.
    if (std::abs(step.x()) <= std::abs(step.y())) return false;
    // An open row takes both directions, since it can be swiped shut.
    if (state != SwipeClosed) return true;
    return step.x() > 0 ? !left.buttons.isEmpty() && canSwipeToState(SwipeLeftOpen)
                        : !right.buttons.isEmpty() && canSwipeToState(SwipeRightOpen);
}

void SwipeTableViewCell::swiped() {
    if (pan->state() == UIGestureRecognizer::Began) {
        // A pan may begin on an open row, so the finger's way is added to where the content
        // already was.
        offsetAtStart = offset;
        closeOthers();
    }
    if (pan->state() >= UIGestureRecognizer::Ended) return settle(pan->velocityInView(this).x());
    const double wanted = offsetAtStart + pan->translationInView(this).x();
    const double most = canSwipeToState(SwipeLeftOpen) ? left.width() : 0;
    const double least = canSwipeToState(SwipeRightOpen) ? -right.width() : 0;
    const double end = std::clamp(wanted, least, most);
    // Beyond the limit the content moves a quarter as far as the finger: with 150 on the right and
    // -190 wanted, it stops at -150 - 40 * 0.25 = -160.
    moveTo(end + (wanted - end) * give);
}

void SwipeTableViewCell::settle(double velocity) {
    const SwipeState side = offset > 0 ? SwipeLeftOpen : SwipeRightOpen;
    // The sign is turned so that a positive speed leads away from the closed position on both
    // sides.
    const double outwards = offset > 0 ? velocity : -velocity;
    const bool isFlicked = std::abs(outwards) > flickSpeed;
    // A flick decides by its direction alone. A slow release needs more than half the width: of
    // 150 points, 80 opens and 70 closes.
    const bool opens = isFlicked ? outwards > 0 : std::abs(offset) > std::abs(offsetOf(side)) / 2;
    // An offset of 0 was counted as the right side above, so it has to be ruled out here.
    open(opens && offset != 0 && canSwipeToState(side) ? side : SwipeClosed, true);
}

void SwipeTableViewCell::open(SwipeState newState, bool animated) {
    state = newState;
    // The old connection goes first, so that a row opened twice does not listen to the table
    // twice.
    disconnect(scrolling);
    if (newState != SwipeClosed) {
        closeOthers();
        if (UITableView* table = tableView())
            scrolling =
                connect(table, &UIScrollView::draggingChanged, this, [this] { hideUtilityButtons(true); });
    }
    const double goal = offsetOf(newState);
    // The state is already recorded by now, even if the content need not move.
    if (offset == goal) return;
    if (animated && window())
        animate(swipeDuration, 0, CurveEaseOut | AllowUserInteraction, [=, this] { moveTo(goal); });
    else
        moveTo(goal);
}

void SwipeTableViewCell::closeOthers() {
    const UITableView* table = tableView();
    if (!table) return;
    for (UITableViewCell* cell : table->visibleCells()) {
        auto* other = qobject_cast<SwipeTableViewCell*>(cell);
        // The cast passes over rows of other kinds, and rows that are closed are left alone.
        if (other && other != this && other->state != SwipeClosed) other->hideUtilityButtons(true);
    }
}

// A tap on an open row closes it, and does nothing else.
void SwipeTableViewCell::touchesBegan(const UITouches& touches, const UIEvent& event) {
    if (state == SwipeClosed) UITableViewCell::touchesBegan(touches, event);
}

void SwipeTableViewCell::touchesEnded(const UITouches& touches, const UIEvent& event) {
    if (state == SwipeClosed) return UITableViewCell::touchesEnded(touches, event);
    hideUtilityButtons(true);
}

#include "moc_SwipeTableViewCell.cpp"
