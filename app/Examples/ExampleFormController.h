#pragma once

#include "app/ZQ50UI/Input/ZQEXTextView.h"
#include "app/ZQ50UI/Input/ZQValidationTextField.h"
#include "app/ZQ50UI/Motion/SlidePickerAnimator.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UINavigationController.h"

// sb://Examples/ExampleFormController: the ways to ask for something: a validating field, a growing text, the
// text picker, the input alert, and a choice on a page that slides in.
class ExampleFormController : public ZQViewController, public UINavigationControllerDelegate {
    Q_OBJECT
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UILabel>, introductionLabel)
    FIELD(Ref<UILabel>, countLabel)
    FIELD(Ref<UILabel>, bookLabel)
    FIELD(Ref<ZQValidationTextField>, phoneField)
    FIELD(Ref<ZQEXTextView>, wishView)
public:
    void buildUI() override;
    UIViewControllerAnimatedTransitioning* animationControllerForOperation(UINavigationController*, Operation,
                                                                           UIViewController* from,
                                                                           UIViewController* to) override;

    Q_SLOT void askForName();
    Q_SLOT void askForIntroduction();
    Q_SLOT void askForCount();
    Q_SLOT void askForBook();
    Q_SLOT void submit();

private:
    void askForText(int type, const QString& title, int maximum, UILabel* label);

    const Ref<SlidePickerAnimator> animator = SlidePickerAnimator::animatorWithDuration(0.3);
};
