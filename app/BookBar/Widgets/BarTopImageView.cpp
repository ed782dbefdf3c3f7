/*
 * The picture sits in a list's top inset and stretches as the list is pulled down. placeAbove
 * makes the room for it, and followOffset then needs each new scroll offset.
 */
#include "app/BookBar/Widgets/BarTopImageView.h"

#include "platform/ui/UIScreen.h"
#include "platform/ui/UIScrollView.h"

double BarTopImageView::restingHeight() { return 0.8 * UIScreen::mainScreen().bounds().width(); }

BarTopImageView::BarTopImageView() {
    setContentMode(ScaleAspectFill);
    setClipsToBounds(true);
    setUserInteractionEnabled(true);
    setBackgroundColor(QColor(245, 245, 245));
    accessibilityLabel = "书吧图片";
    followOffset(0);
}

void BarTopImageView::placeAbove(UIScrollView& list) {
    // A second call would add the inset again.
    if (superview()) return;
    list.insertSubview(Ref<UIView>(this), 0);
    list.setContentInset(list.contentInset() + makeInsets(restingHeight(), 0, 0, 0));
    list.setContentOffset({0, -restingHeight()});
}

void BarTopImageView::followOffset(double offset) {
    // On a screen 375 wide the height rests at 300. An offset of -360 makes it 360, while -100
    // leaves it at 300; the lower edge stays at 0.
    const double height = std::max(restingHeight(), -offset);
    setFrame({0, -height, UIScreen::mainScreen().bounds().width(), height});
}

#include "moc_BarTopImageView.cpp"
