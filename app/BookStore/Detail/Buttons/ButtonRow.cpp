/*
 * Lays the visible subviews side by side in equal widths, 10 apart.
 */
#include "app/BookStore/Detail/Buttons/ButtonRow.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ButtonRow)

void ButtonRow::layoutSubviews() {
    UIView::layoutSubviews();
    constexpr double gap = 10;
    QList<UIView*> shown;
    for (const auto& button : subviews())
        if (!button->isHidden()) shown << &*button;
    // One gap is added because the last button has none after it: 310 wide with two buttons gives
    // steps of 160 and buttons of 150. At least 1 keeps an empty row from dividing by zero.
    const double each = (width() + gap) / std::max<qsizetype>(shown.size(), 1);
    for (int place = 0; place < shown.size(); ++place)
        shown[place]->setFrame({place * each, 0, each - gap, height()});
}

#include "moc_ButtonRow.cpp"
