/*
 * Switches between two segments and keeps the mark and the title colours in step with the choice.
 * Taps and code both end in setSelectedSegmentIndex(), which replaces the mark's centring
 * constraint and then recolours the titles. Titles set later take their colours from the same
 * index.
 */
#include "app/ZQ50UI/Widgets/TBSegmentedControl.h"

#include "app/ZQFramework/Category/NSAttributedString/MultiPart.h"
#include "app/ZQFramework/Category/NSAttributedString/NSTextAttributes.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(TBSegmentedControl)

namespace {
QColor titleColor(bool selected) { return selected ? Qt::white : Qt::black; }

QVariantMap attributes(double size, bool selected) {
    return NSTextAttributes::builder()
        .fontWithName("FZLTHK--GBK1-0", size)
        .textColor(titleColor(selected))
        .attributes;
}
}

TBSegmentedControl::TBSegmentedControl(const QRectF& frame) : ZQXibControl(frame) { loadView(); }

UIButton* TBSegmentedControl::buttonAt(int index) const {
    return index == 0 ? button1.get() : index == 1 ? button2.get() : nullptr;
}

void TBSegmentedControl::setSelectedSegmentIndex(int index) {
    // buttonAt() knows 0 and 1, so any other index is ignored and a choice can't be taken back to
    // -1.
    if (index == selected || !buttonAt(index)) return;
    selected = index;
    // exchange() gives false the first time, so the first choice is placed without a slide.
    if (std::exchange(presented, true)) {
        // The titles change colour when the slide ends. The Ref keeps the control alive until
        // then.
        UIView::animate(
            0.3, [this] { moveIndicator(); }, [self = Ref(this)](bool) { self->colourTitles(); });
    } else {
        moveIndicator();
        colourTitles();
    }
    emit selectedSegmentIndexChanged();
}

void TBSegmentedControl::moveIndicator() {
    // The old constraint goes first, or the mark would be tied to both buttons.
    if (indicatorCenterX) indicatorCenterX->setActive(false);
    indicatorCenterX = (indicatorView->centerXAnchor() == buttonAt(selected)->centerXAnchor())
                           ->withPriority(layoutPriorityDefaultLow);
    indicatorCenterX->setActive(true);
    // Laying out here, inside the animation's changes, is what makes the mark slide.
    contentView()->layoutIfNeeded();
}

void TBSegmentedControl::colourTitles() {
    for (int index = 0; index < 2; index++) {
        NSAttributedString title = buttonAt(index)->attributeTitle();
        // Adds just the colour, so the title keeps its size of 14 and the count its 10.
        title.addAttribute(NSForegroundColorAttributeName, titleColor(index == selected),
                           {0, title.length()});
        buttonAt(index)->setAttributeTitle(title);
    }
}

void TBSegmentedControl::setTitle(const QString& title, const QString& countString, int index) {
    UIButton* button = buttonAt(index);
    if (!button) return;
    const bool isSelected = index == selected;
    button->setAttributeTitle(attributeStringWithParts(
        {{title, attributes(14, isSelected)}, {countString, attributes(10, isSelected)}}));
}

#include "moc_TBSegmentedControl.cpp"
