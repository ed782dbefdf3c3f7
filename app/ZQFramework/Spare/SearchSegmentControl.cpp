/*
 * Keeps one button of a segment control highlighted. A tap arrives in buttonClicked, which turns
 * the button's tag into an index and goes the same way as a choice made in code.
 */
#include "app/ZQFramework/Spare/SearchSegmentControl.h"

#include "platform/core/Classes.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(SearchSegmentControl)

namespace {
// The buttons carry this tag plus their index, so tag 20002 is index 2.
constexpr int firstSegmentTag = 20000;
}

Ref<SearchSegmentControl> SearchSegmentControl::segmentControl() {
    return UINib::view<SearchSegmentControl>("SearchSegmentControl");
}

void SearchSegmentControl::setSelectedSegmentIndex(int index) {
    const auto button = qobject_cast<UIButton*>(viewWithTag(firstSegmentTag + index));
    if (!button) return;
    // The old button turns grey before the new one turns blue, so choosing the same button again
    // leaves it blue.
    if (presentSelectedButton) presentSelectedButton->setTitleColor(QColor(102, 102, 102));
    presentSelectedButton = button;
    button->setTitleColor(QColor(22, 142, 239));
    storeSelectedSegmentIndex(index);
}

void SearchSegmentControl::buttonClicked(UIButton* button) {
    setSelectedSegmentIndex(button->tag() - firstSegmentTag);
}

#include "moc_SearchSegmentControl.cpp"
