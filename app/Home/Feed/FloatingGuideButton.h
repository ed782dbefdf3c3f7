#pragma once

#include "platform/ui/UIButton.h"

class UITableView;

// Opens the editor of book guides. It waits below the screen's edge until a list has been scrolled beyond its
// first rows. Its layout gives it the constraint bottomConstraint.
class FloatingGuideButton : public UIButton {
    Q_OBJECT
    FIELD(Ref<NSLayoutConstraint>, bottomConstraint)
    FIELD(double, travelTime)
public:
    FloatingGuideButton();

    void followList(UITableView& list); // at every scroll
    bool isRaised() const { return raised; }

private:
    void setRaised(bool isRaised);
    void goToStrategy();

    bool raised = false;
};
