#pragma once

#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UITextView.h"
#include "platform/ui/UIViewController.h"

// The system's page that looks a term up, to be presented. Whoever presents it may offer the web for what the
// dictionaries don't know.
class UIReferenceLibraryViewController : public UIViewController {
    Q_OBJECT
    FIELD(Ref<UILabel>, termLabel)
    FIELD(Ref<UITextView>, meaningView)
    FIELD(Ref<UIView>, emptyView)
    FIELD(Ref<UILabel>, emptyTitleLabel)
    FIELD(Ref<UILabel>, emptyTipLabel)
    FIELD(Ref<UIView>, webBar)
public:
    explicit UIReferenceLibraryViewController(const QString& term = {}) : term(term) {}

    std::function<void(const QString& engine)> searchWeb; // "baidu" or "bing"

    void viewDidLoad() override;

private:
    Q_SLOT void done() { dismissViewController(true); }
    Q_SLOT void searchBaidu() { searchWeb("baidu"); }
    Q_SLOT void searchBing() { searchWeb("bing"); }

    QString term;
};
