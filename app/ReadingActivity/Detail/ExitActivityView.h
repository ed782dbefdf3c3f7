#pragma once

#include "platform/core/Command.h"
#include "platform/ui/UIButton.h"

// The menu below the navigation bar, whose one button quits an activity. A touch beside it closes it.
class ExitActivityView : public UIView {
    Q_OBJECT
    FIELD(Ref<UIButton>, exitButton)
public:
    Ref<Command> command; // gets the tuple (the menu, 0, the button)

    void showOnWindowWithPoint(const QPointF& point);
    void hide();
    Q_SLOT void exitTapped();
};
