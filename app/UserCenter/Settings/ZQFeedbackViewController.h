#pragma once

#include "app/ZQ50UI/Input/ZQEXTextView.h"
#include "app/ZQFramework/Controller/ZQViewController.h"

// sb://UserCenter/ZQFeedbackViewController: a few words to the makers.
class ZQFeedbackViewController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<ZQEXTextView>, textView)
    FIELD(Ref<UILabel>, countLabel)
public:
    void buildUI() override;
    void viewWillDisappear(bool animated) override;
    Q_SLOT void send();

private:
    void showCount();
    void keepDraft();

    AsyncTask<> lastSending = AsyncTask<>::cancelled();
};
