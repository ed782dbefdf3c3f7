/*
 * Finds a share button by its channel and hands a tapped button's tag to the command, if one is
 * set.
 */
#include "app/Share/ShareView.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ShareView)

UIButton* ShareView::button(int channel) { return buttons.value(channel).get(); }

void ShareView::tapButton(UIButton* button) {
    if (const auto chosen = command) chosen(button->tag()); // it may replace itself
}

#include "moc_ShareView.cpp"
