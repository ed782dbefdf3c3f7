/*
 * Drives a text field with taps, key presses and input method events, and checks its text, the
 * questions to its delegate and the keyboard's notifications. Keys reach the field only while it
 * is first responder, so tests tap it or call becomeFirstResponder before typing. Clipboard and
 * keyboard are shared beyond a single test, so their state is set where a result depends on it.
 */
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UITextField.h"
#include "tests/ui/Stage.h"

#include <QClipboard>
#include <QGuiApplication>

namespace {
class FieldJudge : public Object, public UITextFieldDelegate {
public:
    bool allowsChange = true;
    bool allowsEnd = true;
    QStringList asked;

    bool textFieldShouldEndEditing(UITextField*) override { return allowsEnd; }
    bool textFieldShouldChangeCharacters(UITextField*, NSRange range, const QString& text) override {
        // Written down before the answer is given, so refused changes are listed too. Deleting one
        // character at 1 reads "1+1 ", with nothing after the blank.
        asked.append(QString("%1+%2 %3").arg(range.location).arg(range.length).arg(text));
        return allowsChange;
    }
};

class TextField : public Stage {
protected:
    // judge is declared before field and so is made first. The raw pointer stays good because the
    // window holds the view.
    TextField() : field(put(make<UITextField>(), {20, 100, 200, 36})) { field->setDelegate(judge); }

    Ref<FieldJudge> judge = make<FieldJudge>();
    UITextField* field;
};
}

TEST_F(TextField, IsTypedIntoOnceTapped) {
    EXPECT_FALSE(press('X', {}, "x"));
    int changes = 0;
    field->addTarget(
        field, [&] { changes++; }, UIControl::EditingChanged);
    Finger::tap(field);
    EXPECT_TRUE(field->isEditing());
    type("abc");
    press(Qt::Key_Left);
    // After Left the caret stands between b and c, so b goes. Three letters and one deletion make
    // 4 changes; moving the caret makes none.
    press(Qt::Key_Backspace);
    EXPECT_EQ(field->text(), "ac");
    EXPECT_EQ(changes, 4);
    EXPECT_EQ(judge->asked, (QStringList{"0+0 a", "1+0 b", "2+0 c", "1+1 "}));
    judge->allowsChange = false;
    type("z");
    EXPECT_EQ(field->text(), "ac");
}

TEST_F(TextField, TakesChineseFromAnInputMethod) {
    field->becomeFirstResponder();
    compose("ni");
    EXPECT_EQ(field->text(), "ni");
    EXPECT_EQ(field->markedTextRange(), (NSRange{0, 2}));
    // Text being composed already counts in text(), but is marked. A commit replaces it, and an
    // empty event drops it, leaving what was committed before.
    compose("ni hao");
    compose({}, "你好");
    EXPECT_EQ(field->text(), "你好");
    EXPECT_FALSE(field->markedTextRange());
    compose("shi");
    compose({}); // given up
    EXPECT_EQ(field->text(), "你好");
    EXPECT_EQ(field->inputMethodQuery(Qt::ImSurroundingText), "你好");
}

TEST_F(TextField, CutsCopiesPastesAndUndoes) {
    field->becomeFirstResponder();
    type("one");
    press('A', Qt::ControlModifier);
    press('X', Qt::ControlModifier);
    EXPECT_EQ(field->text(), "");
    press('V', Qt::ControlModifier);
    press('V', Qt::ControlModifier);
    EXPECT_EQ(field->text(), "oneone");
    // One undo takes back one paste, not both.
    press('Z', Qt::ControlModifier);
    EXPECT_EQ(field->text(), "one");

    field->setSecureTextEntry(true);
    // Replaces the "one" left by the cut, so that a copy would be noticed.
    QGuiApplication::clipboard()->setText("before");
    press('A', Qt::ControlModifier);
    press('C', Qt::ControlModifier);
    EXPECT_EQ(QGuiApplication::clipboard()->text(), "before") << "a secret is not copied";
}

TEST_F(TextField, NumberPadTypesDigitsOnly) {
    field->keyboardType = TextInputTraits::NumberPad;
    field->becomeFirstResponder();
    type("1a2.");
    EXPECT_EQ(field->text(), "12");
}

TEST_F(TextField, DeletesWholeCharacters) {
    field->becomeFirstResponder();
    // The emoji takes two QChars, which must go together. It is set directly because type() would
    // send its halves as separate presses.
    field->setText("a😀");
    field->deleteBackward();
    EXPECT_EQ(field->text(), "a");
}

TEST_F(TextField, KeepsTheKeyboardWhileFieldsFollowEachOther) {
    QStringList heard;
    QRectF end;
    for (const QString& name : {UIKeyboardWillShowNotification, UIKeyboardWillHideNotification}) {
        NotificationCenter::shared().addObserver(field, name, [&](const Notification& notification) {
            heard.append(notification.name);
            end = notification.userInfo[UIKeyboardFrameEndUserInfoKey].toRectF();
        });
    }
    UIKeyboard::shared().setHeight(216);
    UITextField* next = put(make<UITextField>(), {20, 200, 200, 36});
    Finger::tap(field);
    // The screen is 375 by 667, so a keyboard of 216 begins at 451. Once hidden it begins at 667,
    // just below the screen.
    EXPECT_EQ(end, QRectF(0, 451, 375, 216));
    Finger::tap(next);
    // Lets a delayed hide arrive before the check, so that a single show proves the keyboard
    // stayed up between the fields.
    UIScreen::mainScreen().settle();
    EXPECT_EQ(heard, QStringList(UIKeyboardWillShowNotification));
    next->resignFirstResponder();
    UIScreen::mainScreen().settle();
    EXPECT_EQ(heard.last(), UIKeyboardWillHideNotification);
    EXPECT_EQ(end.top(), 667);
    UIKeyboard::shared().setHeight(0);
}

TEST_F(TextField, KeepsTheKeyboardWhenItMayNotEnd) {
    field->becomeFirstResponder();
    judge->allowsEnd = false;
    EXPECT_FALSE(put(make<UITextField>(), {20, 200, 200, 36})->becomeFirstResponder());
    EXPECT_TRUE(field->isEditing());
}

TEST_F(TextField, ReturnEndsEditingWhereItIsWiredTo) {
    field->becomeFirstResponder();
    press(Qt::Key_Return);
    // Return ends editing only once a target listens for EditingDidEndOnExit, so the same key is
    // pressed before and after adding one.
    EXPECT_TRUE(field->isEditing());
    int sent = 0;
    field->addTarget(
        field, [&] { sent++; }, UIControl::EditingDidEndOnExit);
    press(Qt::Key_Return);
    EXPECT_EQ(sent, 1);
    EXPECT_FALSE(field->isEditing());
}
