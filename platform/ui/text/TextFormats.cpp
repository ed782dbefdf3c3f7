// What the attributes of a text that is set mean.

#include "platform/ui/Look.h"
#include "platform/ui/NSTextAttachment.h"
#include "platform/ui/text/Emoji.h"
#include "platform/ui/text/TextSetting.h"

#include <algorithm>
#include <cmath>

namespace {
// Chinese faces give quotation marks the width of a character, also that of "don’t".
void narrowQuotes(QString& string) {
    constexpr QChar apostrophe(0x2019), firstChinese(0x2E80);
    // Without a character from U+2E80 upwards, curly quotation marks become straight ones. The
    // halves of a surrogate pair lie above that limit too, so a text with such an emoji takes the
    // second way. Both ways swap one character for one, which keeps positions valid.
    if (std::ranges::none_of(string, [&](QChar each) { return each >= firstChinese; })) {
        for (QChar& each : string)
            if (each == u'“' || each == u'”')
                each = '"';
            else if (each == u'‘' || each == apostrophe)
                each = '\'';
        return;
    }
    const auto isLatin = [&](qsizetype i) { return string[i].isLetter() && string[i] < QChar(0x250); };
    // Starts at 1 because the character before is read, and ends where none could follow. In a
    // Chinese sentence the mark in "don’t" stands between n and t, both below U+0250, and is
    // narrowed; one beside a Chinese character keeps its width.
    for (qsizetype i = 1; (i = string.indexOf(apostrophe, i)) > 0 && i + 1 < string.size(); ++i)
        if (isLatin(i - 1) && isLatin(i + 1)) string[i] = '\'';
}
}

// The text's own paragraph style; where it leaves a choice open, the caller's.
NSParagraphStyle TextLayout::Setting::styleAt(qsizetype index) const {
    const QVariant own = text.attribute(NSParagraphStyleAttributeName, index);
    if (!own.isValid()) return options.paragraph;
    NSParagraphStyle style = own.value<NSParagraphStyle>();
    // Natural and WordWrapping count as choices left open: a text whose own style says
    // WordWrapping is still truncated if the caller's paragraph asks for that.
    if (style.alignment == NSTextAlignment::Natural) style.alignment = options.paragraph.alignment;
    if (style.lineBreakMode == NSLineBreakMode::WordWrapping)
        style.lineBreakMode = options.paragraph.lineBreakMode;
    return style;
}

UIFont TextLayout::Setting::fontOf(const QVariantMap& attributes) const {
    const UIFont own = attributes.value(NSFontAttributeName).value<UIFont>();
    return own ? own : options.font;
}

QColor TextLayout::Setting::colorOf(const QVariantMap& attributes) const {
    const auto own = attributes.value(NSForegroundColorAttributeName).value<QColor>();
    if (own.isValid()) return own;
    // The presence of a link is enough, its value isn't read; a colour of the text's own goes
    // before it.
    if (attributes.contains(NSLinkAttributeName))
        return options.linkColor.isValid() ? options.linkColor : Look::link();
    return options.color.isValid() ? options.color : Look::text();
}

void TextLayout::Setting::prepare(QTextLayout& layout, const Paragraph& paragraph) const {
    // The layout's string must stay as long as the paragraph, since formats, lines and carets
    // count from its start. An attachment therefore becomes one no-break space, which formatOf()
    // stretches to the picture's width.
    QString string = text.string().mid(paragraph.range.location, paragraph.range.length);
    string.replace(NSTextAttachment::Character, QChar::Nbsp);
    narrowQuotes(string);
    const QList<NSRange> emoji = Emoji::find(string);
    const auto formats = formatsOf(paragraph.range, string, emoji);
    // Comes after formatsOf(), which has to measure the emoji while they are still in the string.
    for (const NSRange each : emoji)
        Emoji::replaceByRoom(string, each);
    layout.setText(string);
    layout.setFont(options.font.qFont());
    QTextOption option;
    const NSLineBreakMode mode = paragraph.style.lineBreakMode;
    // A single line that may be truncated or clipped isn't wrapped. It comes out wider than the
    // options allow, by which truncateWhenTooLong() knows that something must go.
    const bool oneLine = options.numberOfLines == 1 && mode != NSLineBreakMode::WordWrapping &&
                         mode != NSLineBreakMode::CharWrapping;
    option.setWrapMode(oneLine || mode == NSLineBreakMode::Clipping ? QTextOption::NoWrap
                       : mode == NSLineBreakMode::CharWrapping      ? QTextOption::WrapAnywhere
                                                               : QTextOption::WrapAtWordBoundaryOrAnywhere);
    // Qt is told only of justified text; setLines() itself moves centred and right-aligned lines.
    if (paragraph.style.alignment == NSTextAlignment::Justified) option.setAlignment(Qt::AlignJustify);
    option.setTextDirection(Qt::LeftToRight);
    layout.setTextOption(option);
    layout.setCacheEnabled(true);
    layout.setFormats(formats);
}

// Clips each run to the paragraph and counts from its start: in a paragraph from 10 to 15, a run
// from 12 to 20 gives start 2 and length 3. The formats of emoji follow that of their run, as they
// are laid over it.
QList<QTextLayout::FormatRange> TextLayout::Setting::formatsOf(NSRange paragraph, const QString& string,
                                                               const QList<NSRange>& emoji) const {
    QList<QTextLayout::FormatRange> all;
    auto nextEmoji = emoji.begin();
    for (const auto& run : text.runs()) {
        const qsizetype start = qMax(run.range.location, paragraph.location) - paragraph.location;
        const qsizetype end = qMin(run.range.end(), paragraph.end()) - paragraph.location;
        if (start >= end) continue;
        all.append({int(start), int(end - start), formatOf(run.attributes)});
        // nextEmoji only moves forward, so runs and emoji must both come in the order of the text.
        // An emoji belongs to the run in which it starts.
        if (nextEmoji == emoji.end() || nextEmoji->location >= end) continue;
        const UIFont around = fontOf(run.attributes);
        const double blank = QFontMetricsF(around.qFont()).horizontalAdvance(Emoji::Room);
        const double kern = run.attributes.value(NSKernAttributeName).toDouble();
        double spacingBefore = 0;
        for (; nextEmoji != emoji.end() && nextEmoji->location < end; ++nextEmoji) {
            const double width =
                Emoji::width(QStringView(string).sliced(nextEmoji->location, nextEmoji->length), around);
            const int spaces = nextEmoji->length > 1 ? 2 : 1; // Qt also spaces what has no width
            // Letter spacing widens the blank to the emoji. With a width of 20, a blank of 4 and
            // no kern, a longer emoji gets (20 - 4) / 2 = 8, one of a single unit 16. The kern is
            // added because this spacing replaces the run's.
            const double spacing = (width + kern - blank) / spaces;
            if (all.last().start + all.last().length == nextEmoji->location && spacing == spacingBefore) {
                all.last().length += int(nextEmoji->length);
                continue;
            }
            spacingBefore = spacing;
            QTextCharFormat format;
            format.setFontLetterSpacingType(QFont::AbsoluteSpacing);
            format.setFontLetterSpacing(spacing);
            // The room stays empty for drawEmoji() to paint on; without NoPen the outline of a
            // stroked run would show there.
            format.setForeground(Qt::transparent);
            format.setTextOutline(Qt::NoPen);
            all.append({int(nextEmoji->location), int(nextEmoji->length), format});
        }
    }
    return all;
}

QTextCharFormat TextLayout::Setting::formatOf(const QVariantMap& attributes) const {
    const UIFont face = fontOf(attributes);
    QFont font = face.qFont();
    QTextCharFormat format;
    const double kern = attributes.value(NSKernAttributeName).toDouble();
    if (kern != 0) font.setLetterSpacing(QFont::AbsoluteSpacing, kern);
    if (const auto value = attributes.value(NSAttachmentAttributeName); value.isValid()) {
        const double blank = QFontMetricsF(font).horizontalAdvance(QChar(QChar::Nbsp));
        font.setLetterSpacing(QFont::AbsoluteSpacing, value.value<NSTextAttachment>().size().width() - blank);
    }
    if (attributes.value(NSObliquenessAttributeName).toDouble() > 0) font.setItalic(true);
    format.setFont(font);
    const QColor color = colorOf(attributes);
    format.setForeground(color);
    if (const auto back = attributes.value(NSBackgroundColorAttributeName).value<QColor>(); back.isValid())
        format.setBackground(back);
    const double raised = attributes.value(NSBaselineOffsetAttributeName).toDouble();
    // Qt takes a percentage of the font's height: 5 points in a height of 20 are 25.
    if (raised != 0) format.setBaselineOffset(100 * raised / QFontMetricsF(font).height());
    const double stroke = attributes.value(NSStrokeWidthAttributeName).toDouble();
    if (stroke != 0) {
        const auto strokeColor = attributes.value(NSStrokeColorAttributeName).value<QColor>();
        // The width is a percentage of the point size: 3 at 20 points draws 0.6. A positive width
        // leaves only the outline, a negative one keeps the letters filled.
        format.setTextOutline(
            QPen(strokeColor.isValid() ? strokeColor : color, std::abs(stroke) / 100 * face.pointSize()));
        if (stroke > 0) format.setForeground(Qt::transparent);
    }
    return format;
}
