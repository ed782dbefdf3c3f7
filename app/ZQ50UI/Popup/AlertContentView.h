#pragma once

#include "platform/core/Command.h"
#include "platform/ui/components/PopupController.h"

// What an alert shows. All kinds stand in the layout file AlertInfoContentView. A button executes the command
// with the tuple (view, Button) and closes the alert.
class AlertContentView : public UIView {
    Q_OBJECT
    FIELD(Ref<UIButton>, leftButton)
    FIELD(Ref<UIButton>, rightButton)
    FIELD(bool, manualDismiss) // the right button leaves the alert open
    OBSERVED(QVariant, model, setModel)
public:
    enum Button : unsigned { LeftButton = 0, RightButton = 1 };

    // A command for callers that only ask which button it was.
    static Ref<Command> buttonCommand(const Context& owner, const std::function<void(Button)>& tapped);

    using UIView::UIView;

    QPointer<PopupController> home;
    Ref<Command> command;

    virtual void buildCommand(); // a view made in code calls it once it has its buttons
    void dismissControllerWithTitle(const QString& title);
    void awakeFromNib() override;

private:
    void tapped(Button button);
};

// Its model is a map with "title", "message" or an attributed "messageAttr", "left" and "right".
class AlertConfirmView : public AlertContentView {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, messageLabel)
public:
    void awakeFromNib() override;

private:
    void show(const QVariantMap& texts);
};

class AlertMergeContentView : public AlertContentView {
    Q_OBJECT
};
