/*
 * Declares the feedback page: a text view, a length counter and a send slot, with the text held by
 * a named draft.
 */
#pragma once

#include "app/Services/Posting/Draft.h"
#include "app/ZQ50UI/Input/ZQEXTextView.h"
#include "app/ZQFramework/Controller/ZQViewController.h"

// sb://UserCenter/ZQFeedbackViewController: a few words to the makers.
class ZQFeedbackViewController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<ZQEXTextView>, textView)
    FIELD(Ref<UILabel>, countLabel)
public:
    void buildUI() override;
    Q_SLOT void send();

private:
    void showCount();

    // Fetched by name when the page is made, so it is ready before buildUI() binds it.
    const Ref<Draft> draft = Draft::of("feedbackDraft");
};
