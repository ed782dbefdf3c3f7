/*
 * Answers questions about a text that is set: its size and lines, what lies at a point, where a
 * caret stands. The constructors get a Setting from Setting::of(), which may be shared, and the
 * methods only read it. Callers count positions in the text they gave, while the Setting counts in
 * the text it shows, where an ellipsis may replace a stretch; shown() converts on the way in and
 * given() on the way out. The ranges of lines() count in the shown text.
 */
#include "platform/ui/text/TextLayout.h"

#include "platform/ui/text/TextSetting.h"

#include <algorithm>
#include <cmath>

TextLayout::TextLayout(const NSAttributedString& text, const Options& options)
    : setting(Setting::of(text, options)) {}
TextLayout::TextLayout(const QString& text, const Options& options)
    : TextLayout(NSAttributedString(text), options) {}
TextLayout::~TextLayout() = default;
// The layout moved from holds no setting and may then only be assigned to or destroyed.
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

QSizeF TextLayout::size() const { return setting->size; }
const QList<TextLayout::Line>& TextLayout::lines() const { return setting->lines; }
bool TextLayout::isTruncated() const { return bool(setting->cut); }

const TextLayout::Setting::Paragraph& TextLayout::Setting::paragraphOf(const Line& line) const {
    // Finds the first paragraph that starts after the line and steps back one: with starts at 0, 6
    // and 12, a line at 8 belongs to the one at 6.
    return *std::prev(std::ranges::upper_bound(paragraphs, line.range.location, {},
                                               [](const Paragraph& each) { return each.range.location; }));
}

// Where a part of a line stands, from the line's top to its bottom.
QRectF TextLayout::Setting::rectOf(const Line& line, qsizetype start, qsizetype end) const {
    const Paragraph& paragraph = paragraphOf(line);
    // Must be held as long as the QTextLine is used, which points into it: layoutOf() may have
    // made it just for this call.
    const auto layout = layoutOf(paragraph);
    const QTextLine set = layout->lineForTextPosition(int(line.range.location - paragraph.range.location));
    const double left = set.cursorToX(int(start - paragraph.range.location));
    const double right = set.cursorToX(int(end - paragraph.range.location));
    // In right-to-left letters the end lies left of the start.
    return QRectF(left, line.rect.y(), right - left, line.rect.height()).normalized();
}

qsizetype TextLayout::Setting::positionIn(const Line& line, double x) const {
    const Paragraph& paragraph = paragraphOf(line);
    const auto layout = layoutOf(paragraph);
    const QTextLine set = layout->lineForTextPosition(int(line.range.location - paragraph.range.location));
    const qsizetype position = paragraph.range.location + set.xToCursor(x);
    // At the end of a wrapped line the caret would already stand on the next one.
    const bool wrapped = line.range.end() < paragraph.range.end();
    return wrapped ? qMin(position, line.range.end() - 1) : position;
}

qsizetype TextLayout::indexAtPoint(const QPointF& point) const {
    for (const Line& line : setting->lines) {
        if (!line.rect.contains(point)) continue;
        for (qsizetype index = line.range.location; index < line.range.end(); index++) {
            if (setting->rectOf(line, index, index + 1).contains(point)) return setting->given(index);
        }
    }
    return NSRange::NotFound;
}

qsizetype TextLayout::positionAtPoint(const QPointF& point) const {
    if (setting->lines.isEmpty()) return 0;
    const Line* chosen = &setting->lines.first();
    for (const Line& line : setting->lines) {
        // Lines run downwards, so the last one starting above the point wins: space between lines
        // belongs to the line above, a point over the text to the first line.
        if (point.y() >= line.rect.top()) chosen = &line;
    }
    return setting->given(setting->positionIn(*chosen, point.x()));
}

QRectF TextLayout::caretRect(qsizetype position) const {
    if (setting->lines.isEmpty()) return {};
    const qsizetype shown = setting->shown(position);
    const Line* chosen = &setting->lines.first();
    for (const Line& line : setting->lines) {
        // A position at a line's start belongs to that line, not to the end of the one before.
        if (shown >= line.range.location) chosen = &line;
    }
    const QRectF rect = setting->rectOf(*chosen, shown, shown);
    return {rect.x(), chosen->rect.y(), 0, chosen->rect.height()};
}

QVariant TextLayout::linkAtPoint(const QPointF& point) const {
    const qsizetype index = indexAtPoint(point);
    // The attributes are those of the shown text, so the index is converted back.
    return index < 0 ? QVariant() : setting->text.attribute(NSLinkAttributeName, setting->shown(index));
}

QList<QRectF> TextLayout::rectsForRange(NSRange range) const {
    QList<QRectF> rects;
    const qsizetype start = setting->shown(range.location), end = setting->shown(range.end());
    setting->eachPart({start, end - start}, [&](const Line&, const QRectF& rect) { rects.append(rect); });
    return rects;
}

QSizeF boundingSize(const QString& text, const UIFont& font, const QSizeF& limit) {
    TextLayout::Options options;
    // A limit of zero or less means none.
    options.width = limit.width() > 0 ? limit.width() : TextLayout::Unlimited;
    options.height = limit.height() > 0 ? limit.height() : TextLayout::Unlimited;
    options.font = font;
    const QSizeF size = TextLayout(text.left(longestText), options).size();
    return {std::ceil(size.width()), std::ceil(size.height())};
}
