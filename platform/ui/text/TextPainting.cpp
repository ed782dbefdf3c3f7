// How a text that is set is drawn.

#include "platform/ui/NSTextAttachment.h"
#include "platform/ui/text/Emoji.h"
#include "platform/ui/text/TextSetting.h"

#include <QPainter>

#include <algorithm>
#include <cmath>

namespace {
// Where a point is a pixel, letters stand on whole ones. Rounded down, the last line keeps what hangs below
// it.
QPointF onWholePixel(const QPainter& painter, const QPointF& position, double baseline) {
    const QTransform& device = painter.deviceTransform();
    if (device.type() > QTransform::TxScale || device.m22() >= 1.5) return position;
    // Moves the text up to the pixel row at or above the last baseline: at a scale of 1, a
    // baseline at 20.4 goes to 20. The 0.01 lets 20.995 count as 21 rather than lose a whole pixel
    // to a rounding error. Dividing by m22 turns pixels back into the painter's units.
    const double y = device.map(QPointF(0, position.y() + baseline)).y();
    return position - QPointF(0, (y - std::floor(y + 0.01)) / device.m22());
}

// Of a text that is longer than its window, the rest costs nothing. Letters may reach out of their line.
QRectF visibleLines(const QPainter& painter) {
    constexpr double everywhere = 1e7, overhang = 50; // more overflows in a layout of Qt
    if (!painter.hasClipping()) return {-everywhere, -everywhere, 2 * everywhere, 2 * everywhere};
    const QRectF clip = painter.clipBoundingRect();
    return {-everywhere, clip.y() - overhang, 2 * everywhere, clip.height() + 2 * overhang};
}
}

void TextLayout::draw(QPainter& painter, const QPointF& place) const {
    // Without a line there is no last baseline to align.
    if (setting->lines.isEmpty()) return;
    const QPointF position = onWholePixel(painter, place, setting->lines.last().baseline);
    const QRectF visible = visibleLines(painter);
    // The order matters: shadows lie beneath the letters, emoji fill the room that the text leaves
    // blank, and a strikethrough goes over both.
    setting->drawShadows(painter, position);
    setting->drawText(painter, position, visible);
    setting->drawEmoji(painter, position, visible);
    setting->drawDecorations(painter, position);
}

void TextLayout::Setting::drawText(QPainter& painter, const QPointF& position, const QRectF& visible) const {
    const auto top = [](const Paragraph& each) { return each.top; };
    // Paragraphs are ordered by their tops. With tops at 0, 100 and 200 and a view that begins at
    // 150, the search finds 200; the step back takes 100, which may still reach into view.
    // Paragraphs out of view aren't asked for a layout, which might have to be set anew.
    auto paragraph = std::ranges::upper_bound(paragraphs, visible.top() - position.y(), {}, top);
    if (paragraph != paragraphs.begin()) --paragraph;
    // Each layout is drawn at the same position, because its lines already hold their place in the
    // whole text.
    for (; paragraph != paragraphs.end() && paragraph->top < visible.bottom() - position.y(); ++paragraph)
        layoutOf(*paragraph)->draw(&painter, position, {}, visible);
}

// Draws the letters of a run once more, line by line, in the shadow's colour and moved by its
// offset.
void TextLayout::Setting::drawShadows(QPainter& painter, const QPointF& position) const {
    for (const auto& run : text.runs()) {
        const QVariant value = run.attributes.value(NSShadowAttributeName);
        if (!value.isValid()) continue;
        const auto shadow = value.value<NSShadow>();
        painter.save();
        eachPart(run.range, [&](const Line& line, const QRectF& rect) {
            const Paragraph& paragraph = paragraphOf(line);
            QTextLayout::FormatRange only;
            only.start = int(run.range.location - paragraph.range.location);
            only.length = int(run.range.length);
            only.format.setForeground(shadow.shadowColor);
            // The rectangle of the part serves as the clip, without which the paragraph's other
            // lines would be drawn again as well.
            layoutOf(paragraph)->draw(&painter, position + shadow.shadowOffset, {only},
                                      rect.translated(position + shadow.shadowOffset));
        });
        painter.restore();
    }
}

void TextLayout::Setting::drawDecorations(QPainter& painter, const QPointF& position) const {
    for (const auto& run : text.runs()) {
        const UIFont font = fontOf(run.attributes);
        // A font of 18 points gives 1, one of 36 gives 2; below 9 points it stays at 0.5.
        const double thin = qMax(0.5, font.pointSize() / 18);
        // The height counts upwards from the baseline to the middle of the rule: -0.12 puts the
        // underline of a 20 point font 2.4 below it. Kind 2 is one rule of double thickness; other
        // kinds but 0 are thin.
        const auto rule = [&](const QString& style, const QString& color, double height) {
            const int kind = run.attributes.value(style).toInt();
            if (kind == 0) return;
            const auto own = run.attributes.value(color).value<QColor>();
            const double thickness = kind == 2 ? 2 * thin : thin;
            eachPart(run.range, [&](const Line& line, const QRectF& rect) {
                painter.fillRect(
                    QRectF(rect.x(), line.baseline - height - thickness / 2, rect.width(), thickness)
                        .translated(position),
                    own.isValid() ? own : colorOf(run.attributes));
            });
        };
        rule(NSUnderlineStyleAttributeName, NSUnderlineColorAttributeName, -0.12 * font.pointSize());
        rule(NSStrikethroughStyleAttributeName, NSStrikethroughColorAttributeName, font.capHeight() / 2);
        drawAttachments(painter, position, run);
    }
}

void TextLayout::Setting::drawEmoji(QPainter& painter, const QPointF& position, const QRectF& visible) const {
    for (const Line& line : lines) {
        if (!visible.intersects(line.rect.translated(position))) continue;
        // The setting's text still holds the emoji; only the string in the layout had them
        // replaced by room.
        const QString shown = text.string().mid(line.range.location, line.range.length);
        for (const NSRange emoji : Emoji::find(shown)) {
            const qsizetype start = line.range.location + emoji.location;
            const QVariantMap attributes = text.attributesAtIndex(start);
            const double raised = attributes.value(NSBaselineOffsetAttributeName).toDouble();
            const double x = rectOf(line, start, start + emoji.length).x();
            painter.setPen(colorOf(attributes));
            Emoji::draw(painter, QStringView(shown).sliced(emoji.location, emoji.length), fontOf(attributes),
                        position + QPointF(x, line.baseline - raised));
        }
    }
}

void TextLayout::Setting::drawAttachments(QPainter& painter, const QPointF& position,
                                          const NSAttributedString::Run& run) const {
    const QVariant value = run.attributes.value(NSAttachmentAttributeName);
    if (!value.isValid()) return;
    const auto attachment = value.value<NSTextAttachment>();
    // A run may hold several attachments side by side, and each character gets its own picture.
    for (qsizetype index = run.range.location; index < run.range.end(); index++) {
        eachPart({index, 1}, [&](const Line& line, const QRectF& rect) {
            const QSizeF size = attachment.size();
            // The same measure as in extentOf(): with a baseline at 50, a height of 20 and
            // bounds.y() of -4, the picture reaches from 34 to 54, 4 below the baseline.
            const double top = line.baseline - attachment.bounds.y() - size.height();
            attachment.image.drawInRect(painter, QRectF(QPointF(rect.x(), top) + position, size),
                                        colorOf(run.attributes));
        });
    }
}
