/*
 * Lays out, paints and tracks a row of segments, each with a title or an image. Changes to the
 * segments end in changed(), which asks for both a new painting and a new measuring. Painting and
 * hit testing take their places from rects(), so what is seen and what is touched agree. A touch
 * moves pressedIndex only; endTracking turns it into a selection and sends ValueChanged, which a
 * selection by program doesn't do.
 */
#include "platform/ui/UISegmentedControl.h"

#include "platform/core/Classes.h"
#include "platform/ui/text/TextLayout.h"

#include <QPainter>
#include <QPainterPath>

REGISTER_CLASS(UISegmentedControl)

namespace {
constexpr double barHeight = 29;
constexpr double radius = 4;
constexpr double sidePadding = 12;

// The font named in the attributes wins; without one, titles are measured and drawn in the system
// font at 13.
UIFont titleFont(const QVariantMap& attributes) {
    const auto own = attributes.value(NSFontAttributeName).value<UIFont>();
    return own ? own : UIFont::systemFontOfSize(13);
}
}

UISegmentedControl::UISegmentedControl(const QStringList& titles) {
    layer()->drawsLetters = true;
    setOpaque(false);
    // The items come first, because the size set next is computed from them.
    setItems(titles);
    setBounds({{}, intrinsicContentSize()});
}

QStringList UISegmentedControl::items() const {
    QStringList titles;
    for (const Segment& segment : segments)
        titles.append(segment.title);
    return titles;
}

void UISegmentedControl::setItems(const QStringList& titles) {
    // Widths, images and disabled marks go too: every segment starts afresh with a title only.
    segments.clear();
    for (const QString& title : titles)
        segments.append({title, {}});
    changed();
}

void UISegmentedControl::insertSegment(const QString& title, int index, bool) {
    // An index out of range is brought to the nearest end: with three segments, 9 appends and -2
    // puts the new one first.
    segments.insert(qBound(0, index, numberOfSegments()), {title, {}});
    changed();
}

void UISegmentedControl::insertSegment(const UIImage& image, int index, bool) {
    segments.insert(qBound(0, index, numberOfSegments()), {{}, image});
    changed();
}

void UISegmentedControl::removeAllSegments() {
    // Emptied before the selection is dropped, so whoever hears the signal already finds no
    // segments.
    segments.clear();
    setSelectedSegmentIndex(NoSegment);
    changed();
}

// An index out of range gives an empty title, as QList::value falls back to a default Segment.
QString UISegmentedControl::titleForSegment(int index) const { return segments.value(index).title; }
void UISegmentedControl::setTitle(const QString& title, int index) {
    if (index < 0 || index >= numberOfSegments()) return;
    segments[index].title = title;
    // A segment shows one or the other. drawSegment prefers an image, so one left here would hide
    // the new title.
    segments[index].image = {};
    changed();
}

void UISegmentedControl::setImage(const UIImage& image, int index) {
    if (index < 0 || index >= numberOfSegments()) return;
    segments[index].image = image;
    segments[index].title.clear();
    changed();
}

void UISegmentedControl::setEnabled(bool enabled, int index) {
    if (index < 0 || index >= numberOfSegments()) return;
    segments[index].enabled = enabled;
    changed();
}

void UISegmentedControl::setWidth(double width, int index) {
    if (index < 0 || index >= numberOfSegments()) return;
    segments[index].width = width;
    changed();
}

void UISegmentedControl::setSelectedSegmentIndex(int index) {
    // Too large an index selects nothing. The signal goes out even if the index is the same as
    // before, and a disabled segment can be selected this way.
    if (index >= numberOfSegments()) index = NoSegment;
    selectedIndex = index;
    setNeedsDisplay();
    emit selectedSegmentIndexChanged();
}

void UISegmentedControl::setTitleTextAttributes(const QVariantMap& attributes, State state) {
    titleAttributes.set(attributes, state);
    changed();
}

// For whatever can alter the natural width. A mere change of selection or press needs only
// setNeedsDisplay.
void UISegmentedControl::changed() {
    setNeedsDisplay();
    invalidateIntrinsicContentSize();
}

// --- places

double UISegmentedControl::naturalWidth(const Segment& segment) const {
    if (segment.width > 0) return segment.width;
    if (segment.image) return segment.image.size().width() + 2 * sidePadding;
    return boundingSize(segment.title, titleFont(titleAttributes.shown(Normal))).width() + 2 * sidePadding;
}

// Segments are equally wide, but for those that were given a width.
QSizeF UISegmentedControl::intrinsicContentSize() const {
    double widest = 0, fixed = 0;
    int sharing = 0;
    // The widest of the sharing segments sets the width for all of them: one fixed at 50 beside
    // natural widths of 60 and 80 gives 50 + 2 * 80 = 210.
    for (const Segment& segment : segments) {
        fixed += segment.width;
        if (segment.width > 0) continue;
        sharing++;
        widest = qMax(widest, naturalWidth(segment));
    }
    return {fixed + sharing * widest, barHeight};
}

QSizeF UISegmentedControl::sizeThatFits(const QSizeF&) const { return intrinsicContentSize(); }

QList<QRectF> UISegmentedControl::rects() const {
    double fixed = 0;
    int sharing = 0;
    for (const Segment& segment : segments) {
        fixed += segment.width;
        sharing += segment.width == 0;
    }
    QList<QRectF> all;
    double x = 0;
    for (const Segment& segment : segments) {
        // What the fixed widths leave is split evenly: 210 with 50 fixed and two sharing gives 80
        // each. If every segment has a positive width the division isn't reached, and the row may
        // end short of the bounds or beyond them.
        const double width = segment.width > 0 ? segment.width : (bounds().width() - fixed) / sharing;
        all.append({x, 0, width, bounds().height()});
        x += width;
    }
    return all;
}

int UISegmentedControl::segmentAt(const QPointF& point) const {
    const QList<QRectF> places = rects();
    for (int i = 0; i < places.size(); i++) {
        // The right edge is left out, so a point on a shared border belongs to the segment on its
        // right. The height isn't looked at.
        if (point.x() >= places[i].left() && point.x() < places[i].right()) return i;
    }
    return NoSegment;
}

// --- painting

void UISegmentedControl::drawRect(QPainter& painter, const QRectF&) {
    if (segments.isEmpty()) return;
    painter.setRenderHint(QPainter::Antialiasing);
    if (!isEnabled()) painter.setOpacity(painter.opacity() * 0.5);
    const QList<QRectF> places = rects();
    QPainterPath shape;
    // Half a point inwards, so that the outline, 1 wide, lies wholly within the bounds.
    shape.addRoundedRect(bounds().adjusted(0.5, 0.5, -0.5, -0.5), radius, radius);
    painter.save();
    // The clip rounds the outer corners of the end segments' fills. It is lifted before the
    // outline is drawn, which would otherwise lose its outer half.
    painter.setClipPath(shape);
    for (int i = 0; i < segments.size(); i++)
        drawSegment(painter, i, places[i]);
    painter.restore();
    painter.setBrush(Qt::NoBrush);
    painter.setPen(QPen(tintColor(), 1));
    painter.drawPath(shape);
    for (int i = 1; i < segments.size(); i++)
        painter.drawLine(QPointF(places[i].x(), 1), QPointF(places[i].x(), bounds().height() - 1));
}

void UISegmentedControl::drawSegment(QPainter& painter, int index, const QRectF& rect) const {
    const Segment& segment = segments[index];
    const bool chosen = index == selectedIndex;
    const bool pressed = index == pressedIndex;
    // The selection's fill takes precedence, so pressing the selected segment shows no veil.
    if (chosen)
        painter.fillRect(rect, tintColor());
    else if (pressed) {
        QColor veil = tintColor();
        veil.setAlphaF(0.15);
        painter.fillRect(rect, veil);
    }

    // On a segment filled with the tint, contents in the tint would vanish; hence white.
    QColor color = chosen ? QColor(Qt::white) : tintColor();
    if (!segment.enabled) color.setAlphaF(0.4);
    if (segment.image) {
        QRectF place({}, segment.image.size());
        place.moveCenter(rect.center());
        segment.image.imageWithRenderingMode(UIImage::AlwaysTemplate).drawInRect(painter, place, color);
        return;
    }
    const QVariantMap attributes = titleAttributes.shown(chosen ? Selected : Normal);
    TextLayout::Options options;
    // Leaves 2 on either side, matching the shift in the draw call; a longer title is cut off with
    // an ellipsis.
    options.width = rect.width() - 4;
    options.numberOfLines = 1;
    options.font = titleFont(attributes);
    options.color = color;
    options.paragraph.alignment = NSTextAlignment::Center;
    options.paragraph.lineBreakMode = NSLineBreakMode::TruncatingTail;
    const TextLayout title(NSAttributedString(segment.title, attributes), options);
    title.draw(painter, {rect.x() + 2, rect.center().y() - title.size().height() / 2});
}

// --- touches

bool UISegmentedControl::beginTracking(UITouch* touch, const UIEvent&) {
    const int index = segmentAt(touch->locationInView(this));
    // Refusing here means that a touch which starts on a disabled segment selects nothing, even if
    // it slides on to another.
    if (index == NoSegment || !segments[index].enabled) return false;
    pressedIndex = index;
    return true;
}

bool UISegmentedControl::continueTracking(UITouch* touch, const UIEvent&) {
    const int index = segmentAt(touch->locationInView(this));
    // The press follows the finger and lapses over a disabled segment. Tracking goes on
    // regardless, so the finger can come back.
    pressedIndex = index != NoSegment && segments[index].enabled ? index : NoSegment;
    setNeedsDisplay();
    return true;
}

void UISegmentedControl::endTracking(UITouch* touch, const UIEvent&) {
    // Taken and cleared in one step, so the veil goes whichever way the touch ends. The last
    // tracked segment counts; the place isn't looked up again.
    const int index = std::exchange(pressedIndex, NoSegment);
    setNeedsDisplay();
    if (!touch || !isTouchInside() || index == NoSegment || index == selectedIndex) return;
    setSelectedSegmentIndex(index);
    sendActions(ValueChanged);
    // The selection is dropped only after the actions, so their receivers can still read which
    // segment was chosen. selectedSegmentIndexChanged therefore goes out twice.
    if (momentary) setSelectedSegmentIndex(NoSegment);
}

#include "moc_UISegmentedControl.cpp"
