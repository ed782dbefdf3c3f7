#pragma once

#include "platform/ui/UIButton.h"

// A button of a pop-up view. The handler gets the button's index.
struct PopupItem {
    QString title;
    std::function<void(int index)> handler = {};
    bool highlight = false;
    bool disabled = false;
};

// A view that shows itself as an alert: in the middle of the dimmed screen, as large as its constraints say.
// The screen keeps it while it is shown, and it may be shown again.
class PopupView : public UIView {
    Q_OBJECT
public:
    double animationDuration = 0.3;
    bool withKeyboard = false;      // stands higher, and has the keyboard while it is shown
    QPointer<UIButton> usualAnswer; // that Return gives, as long as no other has been chosen

    void show();
    void hide();
    bool isVisible() const { return visible; }

    virtual void showKeyboard() {}
    virtual void hideKeyboard() {}

private:
    bool visible = false;
};
