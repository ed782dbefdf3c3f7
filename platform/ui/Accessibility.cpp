/*
 * Describes the views to Qt's accessibility at the moment it asks. A factory wraps the desktop
 * window and the views; the window's children are the application's windows, and below them each
 * view lists its visible subviews. The tree isn't stored: role, name, state and place are worked
 * out from the view on each call. In the other direction, moves of the focus, new pages, messages
 * and changed texts are sent out as events, after which the screen reader may come back with
 * questions.
 */
#include "platform/ui/Accessibility.h"

#include "platform/ui/UIAlertView.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/UINavigationItem.h"
#include "platform/ui/UISegmentedControl.h"
#include "platform/ui/UISlider.h"
#include "platform/ui/UISwitch.h"
#include "platform/ui/UITableViewCell.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/UITextView.h"
#include "platform/ui/UIViewController.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/components/ProgressHUD.h"
#include "platform/ui/input/DeskFocus.h"
#include "platform/ui/input/ScreenWidget.h"
#include "platform/ui/input/TapStop.h"
#include "platform/ui/input/TouchDispatcher.h"

#include <QAccessibleObject>
#include <QAccessibleWidget>
#include <QApplication>

// Shows the screens to the desktop's screen readers: every visible view with its label, role, place and
// state, below the desktop window.
namespace {
const QByteArray spokenTextKey = "spokenText";
// Becomes null by itself when the view is deleted.
QPointer<UIView> toldLast; // it counts as focused while nothing has the keyboard

ScreenWidget* desktopWindow() {
    for (QWidget* widget : QApplication::topLevelWidgets()) {
        if (auto screen = qobject_cast<ScreenWidget*>(widget)) return screen;
    }
    return nullptr;
}

QString titleOf(UIViewController& page) {
    return page.navigationItem()->title().isEmpty() ? page.title() : page.navigationItem()->title();
}

// What stands in a row, from the top.
QString textsIn(const UIView& view) {
    // Goes down through the subviews in their order; a hidden one is left out with all it holds.
    QStringList texts;
    for (const auto& subview : view.subviews()) {
        if (subview->isHidden()) continue;
        const auto* label = qobject_cast<const UILabel*>(subview.get());
        texts << (label ? label->text() : textsIn(*subview));
    }
    // Without this, empty labels would leave double spaces.
    texts.removeAll("");
    return texts.join(' ');
}

// Only what has changed, as a screen reader says that.
void tellOfChange(UIView& field, const QString& before, const QString& now) {
    // Finds what both texts have in common at the start and at the end; what lies between has
    // changed. From "cart" to "cat" the start is 2 and the tail 1, so "r" is removed at 2 and
    // nothing is inserted.
    const qsizetype shorter = std::min(before.size(), now.size());
    qsizetype start = 0, tail = 0;
    while (start < shorter && before[start] == now[start])
        ++start;
    // The limit keeps the tail from running into the common start: from "aa" to "aaa" the start
    // takes 2 and leaves the tail none, so one "a" is inserted at 2.
    while (tail < shorter - start && before[before.size() - 1 - tail] == now[now.size() - 1 - tail])
        ++tail;
    const QString gone = before.sliced(start, before.size() - tail - start);
    const QString fresh = now.sliced(start, now.size() - tail - start);
    QAccessibleTextRemoveEvent removal(&field, int(start), gone);
    QAccessibleTextInsertEvent insertion(&field, int(start), fresh);
    // The removal goes first, so the position of the insertion fits the text as the screen reader
    // then has it.
    if (!gone.isEmpty()) QAccessible::updateAccessibility(&removal);
    if (!fresh.isEmpty()) QAccessible::updateAccessibility(&insertion);
}

// Inherits the interfaces for actions, values and texts for whatever view it stands for;
// interface_cast decides which of them a view really offers. The methods for values count on that
// and use the slider without a check.
class AccessibleView : public QAccessibleObject,
                       public QAccessibleActionInterface,
                       public QAccessibleValueInterface,
                       public QAccessibleTextInterface {
public:
    explicit AccessibleView(UIView* view) : QAccessibleObject(view) {
        // The field is the connection's context, so the connection ends with the field.
        if (auto field = as<UITextField>())
            QObject::connect(field, &UITextField::textChanged, field, textTeller());
        if (auto area = as<UITextView>())
            QObject::connect(area, &UITextView::textChanged, area, textTeller());
    }

    // The cast holds because the factory makes this class only for a UIView.
    UIView* view() const { return static_cast<UIView*>(object()); }
    template <typename T>
    T* as() const {
        return qobject_cast<T*>(object());
    }

    // The order matters: UIControl is asked only after the special kinds, which would otherwise be
    // told as buttons, and a spoken text before labels and pictures, so that a page drawn as a
    // picture is a paragraph.
    QAccessible::Role role() const override {
        if (as<UISwitch>()) return QAccessible::CheckBox;
        if (as<UISlider>()) return QAccessible::Slider;
        if (as<UITextField>() || as<UITextView>()) return QAccessible::EditableText;
        if (as<UISegmentedControl>()) return QAccessible::PageTabList;
        if (as<UIControl>()) return QAccessible::Button;
        if (as<UITableViewCell>() || as<UICollectionViewCell>()) return QAccessible::ListItem;
        if (as<UIAlertView>()) return QAccessible::AlertMessage;
        if (as<ProgressHUD>()) return QAccessible::Notification;
        if (hasSpokenText()) return QAccessible::Paragraph;
        if (as<UILabel>()) return QAccessible::StaticText;
        if (as<UIImageView>()) return QAccessible::Graphic;
        return as<UIWindow>() ? QAccessible::Window : QAccessible::Grouping;
    }

    QString text(QAccessible::Text kind) const override {
        if (kind == QAccessible::Value) return valueText();
        if (kind != QAccessible::Name) return {};
        // A view whose next responder is a controller is that controller's page, and is named by
        // its title.
        auto* const page = qobject_cast<UIViewController*>(view()->nextResponder());
        const QString title = page ? titleOf(*page) : QString();
        if (!view()->accessibilityLabel.isEmpty()) // many a page's says no more than that it is one
            return title.isEmpty() ? view()->accessibilityLabel : title;
        if (auto label = as<UILabel>()) return label->text();
        if (auto button = as<UIButton>()) return button->titleLabel()->text();
        // Only the placeholder; what is written in the field goes out as its value.
        if (auto field = as<UITextField>()) return field->placeholder();
        // Trimmed, as a missing title or message leaves a space at one end.
        if (auto alert = as<UIAlertView>()) return (alert->title + ' ' + alert->message).trimmed();
        if (as<UITableViewCell>() || as<UICollectionViewCell>() || as<ProgressHUD>()) return textsIn(*view());
        if (hasSpokenText()) return text();
        return title;
    }

    QAccessible::State state() const override {
        QAccessible::State state;
        // A view that is in no window isn't on show, even if it isn't hidden itself.
        state.invisible = !view()->window() || view()->isHidden();
        state.focusable = view()->canBecomeFirstResponder();
        // While neither a responder nor the desk's focus has the keyboard, the view told last
        // keeps the focus, so that the state agrees with the event that was sent. As soon as one
        // of them has it, toldLast no longer counts.
        const bool isKeyboardFree = !UIResponder::firstResponder() && !DeskFocus::view();
        state.focused = view()->isFirstResponder() || DeskFocus::view() == view() ||
                        (isKeyboardFree && toldLast == view());
        if (auto control = as<UIControl>()) {
            state.disabled = !control->isEnabled();
            state.selected = control->isSelected();
        }
        if (auto field = as<UITextField>()) {
            state.editable = true;
            state.passwordEdit = field->isSecureTextEntry();
        }
        if (auto area = as<UITextView>()) {
            state.multiLine = true;
            state.editable = area->isEditable();
        }
        state.checkable = as<UISwitch>() != nullptr;
        state.checked = as<UISwitch>() && as<UISwitch>()->isOn();
        return state;
    }

    QRect rect() const override {
        const ScreenWidget* window = desktopWindow();
        // Without a target view the rectangle is in the screen's coordinates; the desktop window
        // then turns it into the desktop's.
        const QRectF onScreen = view()->convertRectToView(view()->bounds(), nullptr);
        return window ? window->onDesktop(onScreen) : onScreen.toAlignedRect();
    }

    QAccessibleInterface* parent() const override {
        if (view()->superview()) return QAccessible::queryAccessibleInterface(view()->superview());
        // A view without a superview hangs directly below the desktop window, which lists the
        // windows as its children, so the way up matches the way down.
        return QAccessible::queryAccessibleInterface(desktopWindow());
    }

    int childCount() const override { return int(children().size()); }
    QAccessibleInterface* child(int index) const override {
        // An index out of range gives a null view, and for that Qt returns no interface.
        return QAccessible::queryAccessibleInterface(children().value(index));
    }
    int indexOfChild(const QAccessibleInterface* child) const override {
        return int(children().indexOf(static_cast<UIView*>(child->object())));
    }
    QAccessibleInterface* childAt(int x, int y) const override {
        const QList<UIView*> all = children();
        // From the last to the first, since later subviews are drawn over earlier ones. Only
        // direct children are looked at; Qt's callers go on from the one they get.
        for (auto child = all.rbegin(); child != all.rend(); ++child) {
            QAccessibleInterface* face = QAccessible::queryAccessibleInterface(*child);
            if (face->rect().contains(x, y)) return face;
        }
        return nullptr;
    }

    // The casts are needed: the bases lie at different addresses in the object, and a void pointer
    // can't be corrected afterwards.
    void* interface_cast(QAccessible::InterfaceType type) override {
        if (type == QAccessible::TextInterface && (isWrittenIn() || hasSpokenText()))
            return static_cast<QAccessibleTextInterface*>(this);
        // Views that aren't controls can be pressed too if a tap on them is theirs to take.
        if (type == QAccessible::ActionInterface && (as<UIControl>() || takerOfTap(view()) == view()))
            return static_cast<QAccessibleActionInterface*>(this);
        if (type == QAccessible::ValueInterface && as<UISlider>())
            return static_cast<QAccessibleValueInterface*>(this);
        return nullptr;
    }

    QStringList actionNames() const override {
        // One action for each view: what can take the keyboard is focused, the rest is pressed.
        return {view()->canBecomeFirstResponder() ? setFocusAction() : pressAction()};
    }
    void doAction(const QString& name) override {
        if (name == setFocusAction()) {
            view()->becomeFirstResponder();
        } else if (auto toggle = as<UISwitch>()) {
            // The new state is set before the actions are sent, so that whoever receives them
            // reads it.
            toggle->setOn(!toggle->isOn(), true);
            toggle->sendActions(UIControl::ValueChanged);
        } else if (auto control = as<UIControl>(); control && control->isEnabled()) {
            control->sendActions(UIControl::TouchUpInside);
        } else if (!control) {
            // Reached only by views that aren't controls; a disabled control does nothing, rather
            // than being tapped after all.
            tap();
        }
    }
    QStringList keyBindingsForAction(const QString&) const override { return {}; }

    QVariant currentValue() const override { return as<UISlider>()->value(); }
    void setCurrentValue(const QVariant& value) override {
        // As with the switch, first the value and then the actions.
        as<UISlider>()->setValue(value.toDouble(), true);
        as<UISlider>()->sendActions(UIControl::ValueChanged);
    }
    QVariant minimumValue() const override { return as<UISlider>()->minimumValue(); }
    QVariant maximumValue() const override { return as<UISlider>()->maximumValue(); }
    QVariant minimumStepSize() const override { return 0; }

    // The text of a field, or of a book's page.
    QString text(int start, int end) const override { return text().mid(start, end - start); }
    int characterCount() const override { return int(text().size()); }
    int cursorPosition() const override { return view()->inputMethodQuery(Qt::ImCursorPosition).toInt(); }
    void setCursorPosition(int position) override { setSelection(0, position, position); }
    void selection(int, int* start, int* end) const override {
        // The anchor lies behind the cursor when the selection was made backwards: anchor 7 and
        // cursor 3 give 3 to 7.
        const int anchor = view()->inputMethodQuery(Qt::ImAnchorPosition).toInt();
        *start = std::min(anchor, cursorPosition());
        *end = std::max(anchor, cursorPosition());
    }
    int selectionCount() const override {
        // There is one selection at most; it exists when anchor and cursor differ.
        return view()->inputMethodQuery(Qt::ImAnchorPosition).toInt() != cursorPosition();
    }
    void addSelection(int start, int end) override { setSelection(0, start, end); }
    // Leaves an empty selection at the cursor.
    void removeSelection(int) override { setCursorPosition(cursorPosition()); }
    void setSelection(int, int start, int end) override {
        // From start and end to start and length: 3 to 7 becomes 3 and 4. A spoken text is neither
        // field nor area, so nothing is selected there.
        const NSRange range{start, end - start};
        if (auto field = as<UITextField>()) field->setSelectedTextRange(range);
        if (auto area = as<UITextView>()) area->setSelectedRange(range);
    }
    // The place of a single character isn't known here, so the whole view stands for it.
    QRect characterRect(int) const override { return rect(); }
    int offsetAtPoint(const QPoint&) const override { return -1; }
    void scrollToSubstring(int, int) override {}
    // The whole text counts as one stretch without attributes, so there is no further one to ask
    // for.
    QString attributes(int, int* start, int* end) const override {
        *start = 0;
        *end = characterCount();
        return {};
    }

private:
    bool isWrittenIn() const { return as<UITextField>() || as<UITextView>(); }
    bool hasSpokenText() const { return view()->attached(spokenTextKey).isValid(); }

    // A password comes out as asterisks of the same number, so that lengths and cursor positions
    // still fit while its characters stay hidden. The events about changes use this text too, so
    // they carry only asterisks.
    QString text() const {
        if (auto field = as<UITextField>())
            return field->isSecureTextEntry() ? QString(field->text().size(), '*') : field->text();
        if (auto area = as<UITextView>()) return area->text();
        // The function is called again for each question, so its answer can change with the page.
        return hasSpokenText() ? view()->attached(spokenTextKey).value<std::function<QString()>>()()
                               : QString();
    }

    // The returned function remembers the text as last told, starting with the one at the time of
    // the connection, because textChanged is connected without taking the old text.
    std::function<void()> textTeller() {
        return [field = view(), before = text()]() mutable {
            // Looked up anew instead of keeping this, as the function belongs to the field's
            // connection and not to this object.
            const auto* face = static_cast<AccessibleView*>(QAccessible::queryAccessibleInterface(field));
            // The exchange stores the new text and hands on the old one for the comparison.
            tellOfChange(*field, std::exchange(before, face->text()), face->text());
        };
    }

    // Sends a touch through the dispatcher, pressed and lifted at once in the middle of the view's
    // tap stop, so that the view gets it as it gets other touches. If the view has no stop on the
    // screen, nothing happens.
    void tap() {
        const TapStops stops = tapStopsOnScreen();
        const TapStop* stop = findStop(stops, [this](const TapStop& each) { return each.view == view(); });
        if (stop) TouchDispatcher::shared().lift(TouchDispatcher::shared().press(stop->middle()));
    }

    QString valueText() const {
        // A password has no value at all, not even asterisks.
        if (auto field = as<UITextField>()) return field->isSecureTextEntry() ? QString() : field->text();
        if (auto area = as<UITextView>()) return area->text();
        if (auto segments = as<UISegmentedControl>())
            return segments->titleForSegment(segments->selectedSegmentIndex());
        return {};
    }

    // A control speaks for its parts.
    QList<UIView*> children() const {
        QList<UIView*> visible;
        if (as<UIControl>()) return visible;
        // The count, the index and the search by place all use this list, so they agree with each
        // other; hiding a subview moves the indexes of those behind it.
        for (const auto& subview : view()->subviews()) {
            if (!subview->isHidden()) visible.append(subview.get());
        }
        return visible;
    }
};

// Puts the application's windows in place of the widget's own children. Hidden windows are listed
// too and are told as invisible by their state.
class AccessibleScreen : public QAccessibleWidget {
public:
    explicit AccessibleScreen(QWidget* widget) : QAccessibleWidget(widget, QAccessible::Window) {}

    int childCount() const override { return int(windows().size()); }
    QAccessibleInterface* child(int index) const override {
        return QAccessible::queryAccessibleInterface(windows().value(index));
    }
    int indexOfChild(const QAccessibleInterface* child) const override {
        return int(windows().indexOf(static_cast<UIWindow*>(child->object())));
    }

private:
    static const QList<UIWindow*>& windows() { return UIApplication::sharedApplication().windows(); }
};

// Qt asks this for an object that has no interface yet, then keeps and later deletes the one it
// gets. Null leaves the object to the other factories.
QAccessibleInterface* accessible(const QString&, QObject* object) {
    if (auto view = qobject_cast<UIView*>(object)) return new AccessibleView(view);
    if (auto screen = qobject_cast<ScreenWidget*>(object)) return new AccessibleScreen(screen);
    return nullptr;
}

// Initialized with the program's static objects, which installs the factory without a call from
// elsewhere; the value itself isn't needed.
[[maybe_unused]] const bool installed = [] {
    QAccessible::installFactory(&accessible);
    return true;
}();
}

void Accessibility::focusMoved(UIView& view) {
    if (!QAccessible::isActive()) return;
    // Set before the event, since a screen reader may ask for the state while it is being sent.
    toldLast = &view;
    QAccessibleEvent focus(&view, QAccessible::Focus);
    QAccessible::updateAccessibility(&focus);
}

void Accessibility::pageCame(UIViewController& page) {
    // A page doesn't take the focus from a field that is being written in, and without a title it
    // would have nothing to say.
    if (QAccessible::isActive() && !UIResponder::firstResponder() && !titleOf(page).isEmpty())
        focusMoved(*page.view());
}

void Accessibility::messageCame(UIView& message) {
    if (!QAccessible::isActive()) return;
    // Only shown, not focused: toldLast stays, so the reader keeps its place when the message has
    // gone.
    QAccessibleEvent shown(&message, QAccessible::ObjectShow);
    QAccessible::updateAccessibility(&shown);
}

void Accessibility::setSpokenText(UIView& view, const std::function<QString()>& text) {
    // Stored as exactly this type, which text() takes out again; with another it would get an
    // empty function, and calling that throws.
    view.attach(spokenTextKey, QVariant::fromValue(text));
}
