/*
 * Fills and styles the card for a plan's title and introduction, and checks what is typed. Each
 * change of text is held to the field's limit, and confirming sends out both trimmed texts before
 * it decides whether the card may close.
 */
#include "app/ReadingPlan/Detail/ReadPlanEditView.h"

#include "app/ZQ50UI/Input/ZDAlertViewConfig.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(ReadPlanEditView)

Ref<ReadPlanEditView> ReadPlanEditView::withTexts(const QString& title, const QString& detail) {
    const auto card = UINib::view<ReadPlanEditView>("ReadPlanEditView");
    card->inputTitleTextView->setText(title);
    card->inputDetailTextView->setText(detail);
    return card;
}

void ReadPlanEditView::awakeFromNib() {
    const ZDAlertViewConfig& look = ZDAlertViewConfig::globalConfig();
    withKeyboard = true;
    (widthAnchor() == look.width)->setActive(true);
    setCornerRadius(look.cornerRadius);
    setBackgroundColor(look.backgroundColor);
    setBorderColor(look.splitColor);
    for (const Ref<PlaceholderTextView>& field : {inputTitleTextView, inputDetailTextView}) {
        field->setTextColor(look.titleColor);
        // Makes this card the receiver of textViewDidChange, on which the limits depend.
        field->setDelegate(this);
    }
    for (const Ref<UIButton>& button : {cancelButton, confirmButton}) {
        button->setBackgroundColor(look.itemPressedColor, UIControl::Highlighted);
        (button->heightAnchor() == look.buttonHeight)->setActive(true);
    }
    cancelButton->setTitleColor(look.itemNormalColor);
    confirmButton->setTitleColor(look.itemHighlightColor);
}

void ReadPlanEditView::textViewDidChange(UITextView* field) {
    const int limit = field == inputTitleTextView.get() ? titleMaxInputLength : detailMaxInputLength;
    // Text still being composed by an input method, such as pinyin, is marked and left alone until
    // it is settled. size() counts UTF-16 units, of which an emoji can take two, so the cut must
    // not fall inside a character.
    if (!field->markedTextRange() && field->text().size() > limit)
        field->setText(cutToWholeCharacters(field->text(), limit));
}

void ReadPlanEditView::confirm() {
    const QString title = inputTitleTextView->text().trimmed(),
                  detail = inputDetailTextView->text().trimmed();
    emit confirmed(title, detail);
    // Spaces alone count as empty after trimming. If both fields are empty, the message asks for
    // the title first.
    if (!title.isEmpty() && !detail.isEmpty()) return hide();
    ZQHUD::alertWithMessage(title.isEmpty() ? "请输入计划标题" : "请输入计划简介");
}

#include "moc_ReadPlanEditView.cpp"
