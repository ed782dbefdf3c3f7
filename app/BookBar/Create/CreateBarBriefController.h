#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UITextView.h"

// Asks for a bar's brief: as the second step of creating one, or, with a finishBlock, to change it.
class CreateBarBriefController : public ZQViewController, public UITextViewDelegate {
    Q_OBJECT
    FIELD(QString, barName)
    FIELD(QString, bookID)
    FIELD(QString, buttonTitle) // in place of the usual one
    FIELD(QString, descText)    // to begin with
    FIELD(Ref<UITextView>, textView)
    FIELD(Ref<UIButton>, nextButton)
    FIELD(Ref<UILabel>, barNameLabel)
public:
    std::function<void()> finishBlock; // reads the text view, saves, and closes the page

    void buildUI() override;
    void touchesBegan(const UITouches&, const UIEvent&) override { view()->endEditing(); }
    void textViewDidChange(UITextView*) override;

    Q_SLOT void goOn();
};
