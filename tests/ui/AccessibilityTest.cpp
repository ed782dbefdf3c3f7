/*
 * Looks at views through QAccessible, as a screen reader does, and presses them the same way. Each
 * test puts views on the stage, asks for their interfaces and compares names, places and values,
 * or checks that an action reached the view behind the interface.
 */
#include "platform/ui/Accessibility.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UISwitch.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UITextField.h"
#include "tests/ui/Stage.h"

#include <QAccessible>

namespace {
class ScreenReader : public Stage {
protected:
    static QString name(QAccessibleInterface* face) { return face->text(QAccessible::Name); }
    static QAccessibleInterface* face(UIView* view) { return QAccessible::queryAccessibleInterface(view); }
};
}

TEST_F(ScreenReader, HearsWhatIsOnTheScreen) {
    UIButton* button = put(make<UIButton>(), {10, 100, 100, 40});
    button->setTitle("购买");
    UISwitch* toggle = put(make<UISwitch>(), {10, 200, 51, 31});
    // A switch has no title to be read, so its name has to come from this label.
    toggle->accessibilityLabel = "夜间模式";
    UITextField* secret = put(make<UITextField>(), {10, 300, 100, 31});
    secret->setSecureTextEntry(true);
    secret->setText("1234");
    put(make<UILabel>(), {10, 400, 100, 31})->setHidden(true);

    QAccessibleInterface* screen = face(window.get());
    // Four views were put on the stage; the hidden label is not counted.
    ASSERT_EQ(screen->childCount(), 3);
    EXPECT_EQ(name(screen->child(0)), "购买");
    EXPECT_EQ(screen->child(0)->role(), QAccessible::Button);
    EXPECT_EQ(screen->child(0)->rect(), QRect(10, 100, 100, 40));
    // The point lies inside the switch, which reaches from 10 to 61 across and from 200 to 231
    // down.
    EXPECT_EQ(screen->childAt(20, 210)->object(), toggle);
    EXPECT_EQ(name(face(toggle)), "夜间模式");
    // The field holds "1234", but its value must not be read aloud.
    EXPECT_EQ(face(secret)->text(QAccessible::Value), "");

    face(toggle)->actionInterface()->doAction(QAccessibleActionInterface::pressAction());
    EXPECT_TRUE(toggle->isOn());
    EXPECT_TRUE(face(toggle)->state().checked);
}

TEST_F(ScreenReader, ReadsAPagesTextAndTapsWhatAFingerCould) {
    UIView* page = put(make<UIView>(), {0, 0, 300, 300});
    Accessibility::setSpokenText(*page, [] { return QString("床前明月光"); });
    EXPECT_EQ(name(face(page)), "床前明月光");
    // The end is exclusive: positions 2 and 3 of the five characters.
    EXPECT_EQ(face(page)->textInterface()->text(2, 4), "明月");
    // Nothing can be tapped yet. The interface for actions is there once a tap recognizer has been
    // added, and pressing it runs that recognizer.
    EXPECT_EQ(face(page)->actionInterface(), nullptr);

    int taps = 0;
    page->addGestureRecognizer(make<UITapGestureRecognizer>(page, [&](UIGestureRecognizer&) { taps++; }));
    face(page)->actionInterface()->doAction(QAccessibleActionInterface::pressAction());
    EXPECT_EQ(taps, 1);
}
