#include "platform/ui/UIApplication.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UISegmentedControl.h"
#include "platform/ui/UISlider.h"
#include "platform/ui/UISwitch.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/UITextView.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/DeskFocus.h"
#include "platform/ui/input/ScreenWidget.h"

#include <QAccessibleObject>
#include <QAccessibleWidget>
#include <QApplication>

// Shows the screens to the desktop's screen readers: every visible view with its label, role, place and
// state, below the desktop window.
namespace {
ScreenWidget* desktopWindow() {
    for (QWidget* widget : QApplication::topLevelWidgets()) {
        if (auto screen = qobject_cast<ScreenWidget*>(widget)) return screen;
    }
    return nullptr;
}

class AccessibleView : public QAccessibleObject,
                       public QAccessibleActionInterface,
                       public QAccessibleValueInterface {
public:
    explicit AccessibleView(UIView* view) : QAccessibleObject(view) {}

    UIView* view() const { return static_cast<UIView*>(object()); }
    template <typename T>
    T* as() const {
        return qobject_cast<T*>(object());
    }

    QAccessible::Role role() const override {
        if (as<UISwitch>()) return QAccessible::CheckBox;
        if (as<UISlider>()) return QAccessible::Slider;
        if (as<UITextField>() || as<UITextView>()) return QAccessible::EditableText;
        if (as<UISegmentedControl>()) return QAccessible::PageTabList;
        if (as<UIControl>()) return QAccessible::Button;
        if (as<UILabel>()) return QAccessible::StaticText;
        if (as<UIImageView>()) return QAccessible::Graphic;
        return as<UIWindow>() ? QAccessible::Window : QAccessible::Grouping;
    }

    QString text(QAccessible::Text kind) const override {
        if (kind == QAccessible::Value) return valueText();
        if (kind != QAccessible::Name) return {};
        if (!view()->accessibilityLabel.isEmpty()) return view()->accessibilityLabel;
        if (auto label = as<UILabel>()) return label->text();
        if (auto button = as<UIButton>()) return button->titleLabel()->text();
        if (auto field = as<UITextField>()) return field->placeholder();
        return {};
    }

    QAccessible::State state() const override {
        QAccessible::State state;
        state.invisible = !view()->window() || view()->isHidden();
        state.focusable = view()->canBecomeFirstResponder();
        state.focused = view()->isFirstResponder() || DeskFocus::view() == view();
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
        const QRectF onScreen = view()->convertRectToView(view()->bounds(), nullptr);
        return window ? window->onDesktop(onScreen) : onScreen.toAlignedRect();
    }

    QAccessibleInterface* parent() const override {
        if (view()->superview()) return QAccessible::queryAccessibleInterface(view()->superview());
        return QAccessible::queryAccessibleInterface(desktopWindow());
    }

    int childCount() const override { return int(children().size()); }
    QAccessibleInterface* child(int index) const override {
        return QAccessible::queryAccessibleInterface(children().value(index));
    }
    int indexOfChild(const QAccessibleInterface* child) const override {
        return int(children().indexOf(static_cast<UIView*>(child->object())));
    }
    QAccessibleInterface* childAt(int x, int y) const override {
        const QList<UIView*> all = children();
        for (auto child = all.rbegin(); child != all.rend(); ++child) {
            QAccessibleInterface* face = QAccessible::queryAccessibleInterface(*child);
            if (face->rect().contains(x, y)) return face;
        }
        return nullptr;
    }

    void* interface_cast(QAccessible::InterfaceType type) override {
        if (type == QAccessible::ActionInterface && as<UIControl>())
            return static_cast<QAccessibleActionInterface*>(this);
        if (type == QAccessible::ValueInterface && as<UISlider>())
            return static_cast<QAccessibleValueInterface*>(this);
        return nullptr;
    }

    QStringList actionNames() const override {
        return {view()->canBecomeFirstResponder() ? setFocusAction() : pressAction()};
    }
    void doAction(const QString& name) override {
        if (name == setFocusAction()) {
            view()->becomeFirstResponder();
        } else if (auto toggle = as<UISwitch>()) {
            toggle->setOn(!toggle->isOn(), true);
            toggle->sendActions(UIControl::ValueChanged);
        } else if (auto control = as<UIControl>(); control && control->isEnabled()) {
            control->sendActions(UIControl::TouchUpInside);
        }
    }
    QStringList keyBindingsForAction(const QString&) const override { return {}; }

    QVariant currentValue() const override { return as<UISlider>()->value(); }
    void setCurrentValue(const QVariant& value) override {
        as<UISlider>()->setValue(value.toDouble(), true);
        as<UISlider>()->sendActions(UIControl::ValueChanged);
    }
    QVariant minimumValue() const override { return as<UISlider>()->minimumValue(); }
    QVariant maximumValue() const override { return as<UISlider>()->maximumValue(); }
    QVariant minimumStepSize() const override { return 0; }

private:
    QString valueText() const {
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
        for (const auto& subview : view()->subviews()) {
            if (!subview->isHidden()) visible.append(subview.get());
        }
        return visible;
    }
};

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

QAccessibleInterface* accessible(const QString&, QObject* object) {
    if (auto view = qobject_cast<UIView*>(object)) return new AccessibleView(view);
    if (auto screen = qobject_cast<ScreenWidget*>(object)) return new AccessibleScreen(screen);
    return nullptr;
}

[[maybe_unused]] const bool installed = [] {
    QAccessible::installFactory(&accessible);
    return true;
}();
}
