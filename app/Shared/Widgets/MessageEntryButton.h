#pragma once

#include "platform/ui/UIButton.h"

// The way from a navigation bar to the notification centre or to the bars' updates, 22 points wide and high.
// It has a red dot while something there is unread.
class MessageEntryButton : public UIButton {
    Q_OBJECT
public:
    enum Kind { BarUpdates = 1, Notifications = 2 };

    static void open(Kind kind); // what a tap does; all of that kind is read then

    explicit MessageEntryButton(Kind kind);

    bool hasDot() const { return !dot->isHidden(); }
    void didMoveToWindow() override;

private:
    const Ref<UIView> dot = make<UIView>();
};
