/*
 * Collects values in several ways and writes each answer straight into a label, so the labels hold
 * what was entered. Name and introduction share askForText, the count comes from an alert, and the
 * book comes from a pushed page. For that page this controller becomes the navigation delegate and
 * supplies the animation. submit checks the phone field only.
 */
#include "app/Examples/ExampleFormController.h"

#include "app/Examples/ExampleOptionsController.h"
#include "app/ZQ50UI/Input/TextPicker.h"
#include "app/ZQ50UI/Input/ZDAlertView.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ExampleFormController)

void ExampleFormController::buildUI() {
    ZQViewController::buildUI();
    // Typing can only take a warning away. Showing one is left to submit, so nobody is warned
    // halfway through a number.
    phoneField->validateSignal().subscribe(this, [this](bool isValid) {
        if (isValid) phoneField->hideWarning();
    });
    wishView->textViewContentSizeChangedBlock = [this](ZQEXTextView*, double) { view()->setNeedsLayout(); };
    wishView->textViewInputExceedMaxLengthBlock = [](ZQEXTextView*, qint64 limit) {
        ZQHUD::tipWithMessage(QString("最多输入%1个字").arg(limit));
    };
}

void ExampleFormController::askForName() { askForText(TextPicker::Name, "活动名称", 12, nameLabel.get()); }

void ExampleFormController::askForIntroduction() {
    askForText(TextPicker::Introduction, "活动简介", 50, introductionLabel.get());
}

// The maximum serves both as limit and in the texts: 12 gives the tip "(2-12)字". The minimum of 2
// is written out in the tip, the limit and the prompt, which must change together.
void ExampleFormController::askForText(int type, const QString& title, int maximum, UILabel* label) {
    const QVariantMap settings{
        {"title", title},
        {"tip", QString("(2-%1)字").arg(maximum)},
        {"text", label->text()},
        {"cancel", "取消"},
        {"confirm", "确认"},
        {"minimum", 2},
        {"maximum", maximum},
        {"prompt_minimum", "不能少于2个字"},
        {"promp_maximum", QString("不能超过%1个字").arg(maximum)},
        {"returnConfirms", type == TextPicker::Name},
    };
    TextPicker::presentWithType(type, settings).bindTo(label, "text");
}

void ExampleFormController::askForCount() {
    const auto alert =
        ZDAlertView::withInputTitle("输入目标人数", "人数达到后活动自动开始，最多 9999 人。", "不得少于10人",
                                    [label = countLabel](const QString& text, bool isEditing) {
                                        // The block is also called while the user is still typing;
                                        // only a finished, non-empty text reaches the label.
                                        if (!isEditing && !text.isEmpty()) label->setText(text + " 人");
                                    });
    // Four digits keep the number within the 9999 that the message names.
    alert->maxLength = 4;
    alert->show();
}

void ExampleFormController::askForBook() {
    const auto options = make<ExampleOptionsController>();
    // Set before the push, because the page compares it with each title while it builds its rows.
    options->chosenTitle = bookLabel->text();
    connect(options.get(), &ExampleOptionsController::chosen, bookLabel.get(), &UILabel::setText);
    navigationController()->setDelegate(this);
    navigationController()->pushViewController(options, true);
}

UIViewControllerAnimatedTransitioning*
ExampleFormController::animationControllerForOperation(UINavigationController*, Operation operation,
                                                       UIViewController* from, UIViewController* to) {
    // The options page is the target of a push but the origin of a pop. For other pages the null
    // leaves the navigation controller's standard transition in place.
    animator->push = operation == Push;
    return qobject_cast<ExampleOptionsController*>(animator->push ? to : from) ? animator.get() : nullptr;
}

void ExampleFormController::submit() {
    if (!phoneField->isValidText(phoneField->text())) return phoneField->showWarning();
    ZDAlertView::withConfirmTitle("填写完成", "这只是一个例子，什么也没有发送。")->show();
}

#include "moc_ExampleFormController.cpp"
