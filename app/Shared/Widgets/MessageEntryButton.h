#pragma once

#include "app/Home/HomeBusiness.h"
#include "platform/ui/UIButton.h"

// The way from a navigation bar to the notification centre or to the bars' updates, 22 points wide and high.
// It has a red dot while something there is unread.
class MessageEntryButton : public UIButton {
    Q_OBJECT
public:
    static void open(HomeBusiness::UnreadKind kind); // what a tap does; all of that kind is read then

    explicit MessageEntryButton(HomeBusiness::UnreadKind kind);

    bool hasDot() const { return !dot->isHidden(); }
    void didMoveToWindow() override;

private:
    const Ref<UIView> dot = make<UIView>();
};
