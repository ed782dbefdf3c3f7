#pragma once

#include "platform/core/dictionary/Dictionary.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIActivityIndicatorView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UITextView.h"
#include "platform/ui/UIViewController.h"

// The system's page that looks a term up, to be presented. Whoever presents it may offer the web for what the
// dictionaries don't know.
class UIReferenceLibraryViewController : public UIViewController {
    Q_OBJECT
    FIELD(Ref<UIView>, topBar)
    FIELD(Ref<UILabel>, termLabel)
    FIELD(Ref<UITextView>, meaningView)
    FIELD(Ref<UIView>, waitingView)
    FIELD(Ref<UIActivityIndicatorView>, waitingWheel)
    FIELD(Ref<UILabel>, waitingLabel)
    FIELD(Ref<UIView>, emptyView)
    FIELD(Ref<UILabel>, emptyTitleLabel)
    FIELD(Ref<UILabel>, emptyTipLabel)
    FIELD(Ref<UIView>, webBar)
    FIELD(QList<Ref<UIView>>, lines)
public:
    explicit UIReferenceLibraryViewController(const QString& term = {}) : term(term) {}

    std::function<void(const QString& engine)> searchWeb; // "baidu" or "bing"

    struct Colors {
        QColor page = Look::background(), bar = Look::surface(), text = Look::text(),
               secondary = Look::secondary(), line = Look::separator();
    };
    Colors colors; // set before the view is loaded

    void viewDidLoad() override;
    UIStatusBarStyle preferredStatusBarStyle() override;

private:
    Q_SLOT void done() { dismissViewController(true); }
    Q_SLOT void searchBaidu() { searchWeb("baidu"); }
    Q_SLOT void searchBing() { searchWeb("bing"); }

    void applyColors();
    void showMeanings(const QList<Dictionary::Entry>& entries);

    QString term;
};
