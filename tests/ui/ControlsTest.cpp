/*
 * Puts single controls on a stage, works them with a simulated finger and checks their state,
 * layout and events. record() must be called before the touches it is to see; from then on what
 * the control sends gathers in events in order. Coordinates are those of the window and follow
 * from the frames given to put. Some tests let a target or the control itself disappear, to check
 * that actions outlive neither.
 */
#include "platform/ui/UIButton.h"
#include "platform/ui/UIDatePicker.h"
#include "platform/ui/UISegmentedControl.h"
#include "platform/ui/UISlider.h"
#include "platform/ui/UISwitch.h"
#include "platform/ui/UIToolbar.h"
#include "tests/ui/Stage.h"

namespace {
class Controls : public Stage {
protected:
    // The events of a control, in order.
    QList<int>& record(UIControl* control) {
        // The control is also the context of the connection, so recording ends with it. The list
        // belongs to the fixture and is shared, so events of several recorded controls would mix.
        QObject::connect(control, &UIControl::sent, control,
                         [this](UIControl*, int event) { events.append(event); });
        return events;
    }
    int count(int event) const { return int(events.count(event)); }

    QList<int> events;
};

class Till : public Object {
public:
    int sales = 0;
    UIButton* last = nullptr;
    void sell() { sales++; }
    void sellBy(UIButton* button) { last = button; }
};
}

TEST_F(Controls, ButtonTellsItsTargets) {
    auto till = make<Till>();
    UIButton* button = put(make<UIButton>(), {100, 100, 100, 40});
    // Actions with and without the sender can be added for one event, and a single tap runs both.
    button->addTarget(till.get(), &Till::sell, UIControl::TouchUpInside);
    button->addTarget(till.get(), &Till::sellBy, UIControl::TouchUpInside);
    Finger::tap(button);
    EXPECT_EQ(till->sales, 1);
    EXPECT_EQ(till->last, button);

    button->setEnabled(false);
    Finger::tap(button);
    EXPECT_EQ(till->sales, 1);

    button->setEnabled(true);
    // The button does not keep its target alive, so this destroys the till. The tap after it has
    // no expectation; it passes by not calling into the dead object.
    till = nullptr; // its actions go with it
    Finger::tap(button);
}

TEST_F(Controls, ButtonFollowsTheFinger) {
    UIButton* button = put(make<UIButton>(), {100, 400, 100, 40});
    record(button);
    Finger finger;
    finger.press({150, 420});
    EXPECT_TRUE(button->isHighlighted());
    // 30 points below the button's edge at 440. The next move goes 300 above it and ends the
    // highlight.
    finger.moveTo({150, 470}); // a little beside still counts
    EXPECT_TRUE(button->isHighlighted());
    finger.moveTo({150, 100});
    EXPECT_FALSE(button->isHighlighted());
    finger.lift();
    // The move near the edge counts as inside. The far move sends two events, the exit and then
    // the drag outside, and lifting there gives TouchUpOutside, so no tap is made.
    EXPECT_EQ(events, (QList<int>{UIControl::TouchDown, UIControl::TouchDragInside, UIControl::TouchDragExit,
                                  UIControl::TouchDragOutside, UIControl::TouchUpOutside}));
}

TEST_F(Controls, ButtonMayBeRemovedByItsOwnAction) {
    UIButton* button = put(make<UIButton>(), {100, 100, 100, 40});
    QPointer<UIButton> watcher = button;
    // The window holds the button, so removal inside its own action drops it. The button must last
    // until the event has been sent and be gone afterwards, which the watcher shows.
    button->addTarget(
        window.get(), [button] { button->removeFromSuperview(); }, UIControl::TouchUpInside);
    Finger::tap(button);
    EXPECT_FALSE(watcher);
}

TEST_F(Controls, ButtonShowsTheNearestState) {
    auto button = make<UIButton>();
    button->setTitle("购买", UIControl::Normal);
    button->setTitle("已购买", UIControl::Selected);
    button->setSelected(true);
    EXPECT_EQ(button->currentTitle(), "已购买");
    // Selected and highlighted together have no title of their own, so the selected one stays.
    // Highlighted alone falls back to the normal title.
    button->setHighlighted(true);
    EXPECT_EQ(button->currentTitle(), "已购买");
    button->setSelected(false);
    EXPECT_EQ(button->titleLabel()->text(), "购买");
}

TEST_F(Controls, ButtonPlacesImageAndTitle) {
    UIButton* button = put(make<UIButton>(), {0, 100, 200, 40});
    button->setImage(UIImage::draw({20, 20}, [](QPainter&) {}));
    button->setFont(UIFont::systemFontOfSize(15));
    button->setTitle("书名");
    button->layoutIfNeeded();
    // Image 20 and title 30, two characters of 15, are centred as one block: (200 - 50) / 2 = 75,
    // and the title follows at 95. Vertically each is centred on its own.
    EXPECT_EQ(button->imageView()->frame(), QRectF(75, 10, 20, 20));
    EXPECT_EQ(button->titleLabel()->frame(), QRectF(95, 11, 30, 18));

    // Equal and opposite insets shift the title by 8 and leave its width alone.
    button->setTitleEdgeInsets(makeInsets(0, 8, 0, -8));
    button->layoutIfNeeded();
    EXPECT_EQ(button->titleLabel()->x(), 103);

    button->setContentHorizontalAlignment(UIControl::HorizontalLeft);
    button->setTitleEdgeInsets({});
    button->setContentEdgeInsets(makeInsets(0, 10, 0, 0));
    button->layoutIfNeeded();
    EXPECT_EQ(button->imageView()->x(), 10);
}

TEST_F(Controls, SwitchTurnsByTapAndSwipe) {
    UISwitch* toggle = put(make<UISwitch>(), {100, 100, 51, 31});
    record(toggle);
    Finger::tap(toggle);
    EXPECT_TRUE(toggle->isOn());
    Finger::drag({140, 115}, {90, 115});
    EXPECT_FALSE(toggle->isOn());
    // Three changes by finger so far: on by the tap, off by the swipe, on again here. Setting the
    // value in code sends no event, so the count stays at 3.
    Finger::drag({110, 115}, {112, 115}); // hardly a movement: a tap
    EXPECT_TRUE(toggle->isOn());
    EXPECT_EQ(count(UIControl::ValueChanged), 3);
    toggle->setOn(false);
    EXPECT_EQ(count(UIControl::ValueChanged), 3) << "only what a finger does is told";
}

TEST_F(Controls, SliderIsDragged) {
    UISlider* slider = put(make<UISlider>(), {20, 100, 300, 31});
    // The maximum is raised before the value is set, so that 50 lies within the range.
    slider->setMaximumValue(100);
    slider->setValue(50);
    window->layoutIfNeeded();
    record(slider);
    Finger::tap({30, 115}); // not on the thumb
    EXPECT_EQ(slider->value(), 50);
    // At 50 of 100 the thumb stands in the middle, 20 + 150 = 170. The drag ends beyond the slider
    // at 320, and the value stops at its maximum.
    Finger::drag({170, 115}, {400, 115});
    EXPECT_EQ(slider->value(), 100);
    EXPECT_GT(count(UIControl::ValueChanged), 1);

    events.clear();
    slider->continuous = false;
    window->layoutIfNeeded();
    // The thumb now stands at the right end, so the start is asked of the thumb itself. With
    // continuous off the whole drag sends one ValueChanged.
    Finger::drag(slider->thumbView()->convertPointToView({15, 15}, nullptr), {20, 115});
    EXPECT_EQ(slider->value(), 0);
    EXPECT_EQ(count(UIControl::ValueChanged), 1);
}

TEST_F(Controls, SegmentIsChosen) {
    UISegmentedControl* segments =
        put(make<UISegmentedControl>(QStringList{"一", "二", "三"}), {0, 100, 300, 29});
    record(segments);
    EXPECT_EQ(segments->selectedSegmentIndex(), UISegmentedControl::NoSegment);
    Finger::tap({150, 115});
    // Each segment is 100 wide, so 150 is index 1. Tapping the chosen segment again changes
    // nothing and sends nothing.
    Finger::tap({150, 115});
    EXPECT_EQ(segments->selectedSegmentIndex(), 1);
    EXPECT_EQ(count(UIControl::ValueChanged), 1);
    segments->setEnabled(false, 2);
    Finger::tap({250, 115});
    EXPECT_EQ(segments->selectedSegmentIndex(), 1);
}

TEST_F(Controls, ToolbarSharesItsRoom) {
    UIToolbar* bar = put(make<UIToolbar>(), {0, 600, 375, 44});
    int done = 0;
    auto item = make<UIBarButtonItem>("完成", UIBarButtonItem::Done);
    item->setTarget(window.get(), [&](UIBarButtonItem*) { done++; });
    bar->setItems({make<UIBarButtonItem>("取消"), UIBarButtonItem::flexibleSpace(), item});
    window->layoutIfNeeded();
    // The flexible space takes all the spare room and pushes the last item to 15 from the edge of
    // 375.
    EXPECT_EQ(item->view()->right(), 360);
    Finger::tap(item->view().get());
    EXPECT_EQ(done, 1);
}

TEST_F(Controls, DatePickerKeepsToItsLimits) {
    UIDatePicker* picker = put(make<UIDatePicker>(), {0, 100, 375, 216});
    record(picker);
    picker->setDatePickerMode(UIDatePicker::Date);
    // An empty time makes QDateTime use midnight.
    picker->setDate(QDateTime({2017, 1, 31}, {}));
    window->layoutIfNeeded();
    // The chosen row is at the middle, 108 below the top, and a row is 34 high. The date is read
    // only after settle, when the wheel has come to rest.
    Finger::tap({187, 100 + 108 + 34}); // the month below: 31 February is the 28th
    UIScreen::mainScreen().settle();
    EXPECT_EQ(picker->date().date(), QDate(2017, 2, 28));
    EXPECT_EQ(count(UIControl::ValueChanged), 1);

    picker->setMinimumDate(QDateTime({2017, 2, 10}, {}));
    // Dragging down brings earlier months, which lie before the minimum, so the picker goes to the
    // minimum itself, 10 February.
    Finger::drag({187, 210}, {187, 310}); // back to winter
    UIScreen::mainScreen().settle();
    EXPECT_EQ(picker->date().date(), QDate(2017, 2, 10));
}

TEST_F(Controls, ButtonsTakeTheTintOfWhereTheyArePut) {
    const auto bar = make<UIView>(), group = make<UIView>();
    const auto button = UIButton::buttonWithType(UIButton::System);
    button->setTitle("编辑");
    group->addSubview(button);
    // The tint is set two levels above the button and before the group is added, so the button has
    // to pick it up when its ancestor is put in place.
    bar->setTintColor(Qt::white);
    bar->addSubview(group);
    EXPECT_EQ(button->titleLabel()->textColor(), QColor(Qt::white));
}
