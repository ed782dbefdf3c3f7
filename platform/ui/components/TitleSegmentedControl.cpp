/*
 * Shows titles in segments of equal width and marks the chosen one with a line. Changing the
 * titles or the selection stores the value and asks for layout, and layoutSubviews then gives the
 * labels their text, style and place and moves the line. A finished tap is turned into an index by
 * endTracking, which selects it with animation and sends ValueChanged; a selection made by code
 * emits only the signal.
 */
#include "platform/ui/components/TitleSegmentedControl.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(TitleSegmentedControl)

namespace {
constexpr double moving = 0.15; // seconds
}

TitleSegmentedControl::TitleSegmentedControl(const QStringList& titles)
    : selectionIndicatorColor(Look::accent()), indicator(make<UIView>()) {
    titleTextAttributes = {
        {NSFontAttributeName, QVariant::fromValue(UIFont::systemFontOfSize(Look::bodySize))},
        {NSForegroundColorAttributeName, Look::secondary()}};
    indicator->setUserInteractionEnabled(false);
    // Added before the labels, so the line lies beneath the titles.
    addSubview(indicator);
    setSectionTitles(titles);
}

void TitleSegmentedControl::setSectionTitles(const QStringList& newTitles) {
    // The selected index stays as it is. If it lies beyond the new titles, no line is shown until
    // another is chosen.
    titles = newTitles;
    for (const auto& label : labels)
        label->removeFromSuperview();
    labels.clear();
    for (qsizetype i = 0; i < titles.size(); i++) {
        labels.append(make<UILabel>());
        addSubview(labels.last());
    }
    invalidateIntrinsicContentSize();
    setNeedsLayout();
}

void TitleSegmentedControl::setSelectedSegmentIndex(int index, bool animated) {
    if (index == selected) return;
    selected = index;
    setNeedsLayout();
    // Laying out inside the block is what makes the line glide; the layout asked for above would
    // otherwise come later and jump.
    if (animated) UIView::animate(moving, [this] { layoutIfNeeded(); });
    emit selectedSegmentIndexChanged();
}

QVariantMap TitleSegmentedControl::attributesFor(int index) const {
    QVariantMap attributes = titleTextAttributes;
    // Entries of the chosen style replace those with the same key, and the others remain.
    if (index == selected) attributes.insert(selectedTitleTextAttributes);
    return attributes;
}

double TitleSegmentedControl::titleWidth(int index) const {
    QVariantMap attributes = titleTextAttributes;
    // Measured in the chosen style for every title, so the natural size does not change with the
    // selection.
    attributes.insert(selectedTitleTextAttributes);
    return TextLayout(NSAttributedString(titles.value(index), attributes), {}).size().width();
}

double TitleSegmentedControl::segmentWidth() const { return titles.isEmpty() ? 0 : width() / titles.size(); }

QRectF TitleSegmentedControl::frameForSelectionIndicator() const {
    if (selected < 0 || selected >= titles.size()) return {};
    const double y = selectionIndicatorLocation == LocationDown
                         ? height() - selectionIndicatorHeight - selectionIndicatorOffset
                         : selectionIndicatorOffset;
    const double segment = segmentWidth();
    const double stripe =
        selectionStyle == TextWidthStripe ? std::min(titleWidth(selected), segment) : segment;
    // The line is centred in its segment: a title of 60 in segment 1 of width 100 gives x = 100 +
    // 20 = 120.
    return {segment * selected + (segment - stripe) / 2, y, stripe, selectionIndicatorHeight};
}

void TitleSegmentedControl::layoutSubviews() {
    UIControl::layoutSubviews();
    for (int i = 0; i < labels.size(); i++) {
        const auto& label = labels[i];
        label->setAttributedText(NSAttributedString(titles[i], attributesFor(i)));
        label->setTextAlignment(NSTextAlignment::Center);
        label->setFrame({segmentWidth() * i, 0, segmentWidth(), height()});
    }
    indicator->setBackgroundColor(selectionIndicatorColor);
    indicator->setFrame(frameForSelectionIndicator());
}

QSizeF TitleSegmentedControl::intrinsicContentSize() const {
    double widest = 0;
    for (int i = 0; i < titles.size(); i++)
        widest = std::max(widest, titleWidth(i));
    // Each segment is rounded up before multiplying: a widest title of 40.3 with insets of 5 and 5
    // gives 51, so 3 titles take 153.
    return {std::ceil(widest + segmentEdgeInset.left() + segmentEdgeInset.right()) * titles.size(), 32};
}

void TitleSegmentedControl::endTracking(UITouch* touch, const UIEvent& event) {
    UIControl::endTracking(touch, event);
    // Without titles the segment width is 0, which also has to stop here because the division and
    // the limits below need at least one.
    if (!touch || !isTouchInside() || segmentWidth() <= 0) return;
    // A finger on the right edge, at 300 with segments of 100, would give 3 and is held to 2.
    const int index =
        std::clamp(int(touch->locationInView(this).x() / segmentWidth()), 0, int(titles.size()) - 1);
    if (index == selected) return;
    // Selected first, so that whoever receives the action reads the new index.
    setSelectedSegmentIndex(index, true);
    sendActions(ValueChanged);
}

#include "moc_TitleSegmentedControl.cpp"
