/*
 * Divides frameWidth evenly among the titles and stretches the selection line past its title;
 * without a positive frameWidth the base class decides the widths.
 */
#include "app/ZQ50UI/Widgets/CustomSegmentedControl.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(CustomSegmentedControl)

double CustomSegmentedControl::segmentWidth() const {
    if (frameWidth <= 0) return TitleSegmentedControl::segmentWidth();
    return sectionTitles().isEmpty() ? 0 : frameWidth / sectionTitles().size();
}

QRectF CustomSegmentedControl::frameForSelectionIndicator() const {
    const QRectF frame = TitleSegmentedControl::frameForSelectionIndicator();
    if (frame.isNull() || selectionStyle != TextWidthStripe) return frame;
    constexpr double overhang = 10; // on each side of the title
    // A title 40 wide gets a line of 60 around the same centre.
    const double wide = titleWidth(selectedSegmentIndex()) + 2 * overhang;
    return {frame.center().x() - wide / 2, frame.y(), wide, frame.height()};
}

#include "moc_CustomSegmentedControl.cpp"
