#pragma once

#include "platform/ui/UILabel.h"
#include "platform/ui/UIViewController.h"

// The system's page that looks a term up, to be presented. There is no dictionary here, and it says so.
class UIReferenceLibraryViewController : public UIViewController {
    Q_OBJECT
    FIELD(Ref<UILabel>, termLabel)
public:
    explicit UIReferenceLibraryViewController(const QString& term = {}) : term(term) {}

    void viewDidLoad() override;

private:
    Q_SLOT void done() { dismissViewController(true); }

    QString term;
};
