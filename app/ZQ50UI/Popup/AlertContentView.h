#pragma once

#include "app/ZQFramework/Controller/Answer.h"
#include "platform/ui/components/PopupController.h"

// What a pop-up in the middle shows: a question with a left and a right answer, either of which closes it.
// The layout file is named after the class.
class AlertContentView : public UIView {
    Q_OBJECT
    FIELD(Ref<UIButton>, leftButton)
    FIELD(Ref<UIButton>, rightButton)
    FIELD(bool, manualDismiss) // the right button leaves the alert open
    OBSERVED(QVariant, model, setModel)
public:
    using UIView::UIView;

    QPointer<PopupController> home;

    void setAnswers(const Context& owner, const Answers& answers); // the left one first
    UIButton* cautiousButton() const; // that only ends the question, if there is one
    void dismiss();
    void awakeFromNib() override;

private:
    void tapped(int button);

    Context owner;
    Answers answers;
};

class AlertConfirmView : public AlertContentView {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, messageLabel)
};
