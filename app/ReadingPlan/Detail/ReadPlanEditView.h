#pragma once

#include "app/ZQ50UI/Input/PlaceholderTextView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/components/PopupView.h"

// The card on which a plan's title and introduction are edited. Its look follows ZDAlertViewConfig.
class ReadPlanEditView : public PopupView, public UITextViewDelegate {
    Q_OBJECT
    FIELD(Ref<PlaceholderTextView>, inputTitleTextView)
    FIELD(Ref<PlaceholderTextView>, inputDetailTextView)
    FIELD(Ref<UIButton>, cancelButton)
    FIELD(Ref<UIButton>, confirmButton)
    FIELD(int, titleMaxInputLength)
    FIELD(int, detailMaxInputLength)
public:
    static Ref<ReadPlanEditView> withTexts(const QString& title, const QString& detail);

    // Also with an empty field; the card then stays open.
    Q_SIGNAL void confirmed(const QString& title, const QString& detail);

    void awakeFromNib() override;
    void showKeyboard() override { inputTitleTextView->becomeFirstResponder(); }
    void hideKeyboard() override { endEditing(); }
    void textViewDidChange(UITextView* field) override;

private:
    Q_SLOT void cancel() { hide(); }
    Q_SLOT void confirm();
};
