/*
 * Builds a row of equally wide buttons, one for each title, and keeps one of them selected. A tap
 * goes through selectedAtIndex, which moves the selection before it tells the delegate, so the
 * delegate already finds the new state. The frames and the round ends are worked out again in each
 * layout.
 */
#include "app/Shelf/Page/ZQSegmentControl.h"

ZQSegmentControl::ZQSegmentControl(const QRectF& frame, const QStringList& items, const UIFont& font,
                                   const QList<QColor>& titleColors, const QList<QColor>& backgroundColors,
                                   const QList<UIImage>& images, int selectedIndex)
    : UIView(frame) {
    for (int index = 0; index < items.size(); ++index) {
        const auto button = make<UIButton>();
        button->setTitle(items[index]);
        // value() gives a null image where the list is too short, so images may be empty.
        button->setImage(images.value(index));
        button->setFont(font);
        button->setTitleColor(titleColors.value(0));
        button->setSelectedTitleColor(titleColors.value(1));
        button->setBackgroundColor(backgroundColors.value(0), UIControl::Normal);
        button->setBackgroundColor(backgroundColors.value(1), UIControl::Selected);
        button->setSelected(index == selectedIndex);
        button->addTarget(
            this, [this, index] { selectedAtIndex(index); }, UIControl::TouchUpInside);
        addSubview(button);
        buttons << button;
    }
}

void ZQSegmentControl::selectedAtIndex(int index) {
    for (int other = 0; other < buttons.size(); ++other)
        buttons[other]->setSelected(other == index);
    if (delegate) delegate->selectedItemAtIndex(index);
}

void ZQSegmentControl::layoutSubviews() {
    UIView::layoutSubviews();
    const QRectF room =
        bounds().adjusted(edgeInsets.left(), edgeInsets.top(), -edgeInsets.right(), -edgeInsets.bottom());
    for (int index = 0; index < buttons.size(); ++index) {
        // No margin follows the last button, so one is added before dividing: 3 buttons in 320
        // with a margin of 10 give a step of 110 and a width of 100.
        const double step = (room.width() + margin) / double(buttons.size());
        buttons[index]->setFrame({room.x() + index * step, room.y(), step - margin, room.height()});
        buttons[index]->setCornerRadius(room.height() / 2);
    }
}

#include "moc_ZQSegmentControl.cpp"
