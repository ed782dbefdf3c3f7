#include "platform/ui/text/TextLayout.h"

#include "platform/ui/Look.h"
#include "platform/ui/NSTextAttachment.h"
#include "platform/ui/text/Emoji.h"

#include <QPainter>
#include <QTextBoundaryFinder>
#include <QTextLayout>

#include <algorithm>
#include <cmath>
#include <deque>

namespace {
constexpr QChar Ellipsis{0x2026};
constexpr qsizetype longestLine = 1000; // characters; none is as long

double upToPixel(double points) {
    return std::ceil(points * UIImage::screenScale - 1e-3) / UIImage::screenScale;
}

bool truncates(NSLineBreakMode mode) { return mode >= NSLineBreakMode::TruncatingHead; }

// What the line must hold above and below its baseline.
struct Extent {
    double ascent = 0;
    double descent = 0;

    void include(double above, double below) {
        ascent = qMax(ascent, above);
        descent = qMax(descent, below);
    }
};

// To set a line, Qt measures the word at its start to the word's end. A word without an end, of which each
// line holds a few letters, would take the square of its length; the lines inside it may break anywhere from
// the start.
class LongWords {
public:
    explicit LongWords(QTextLayout& layout) : layout(layout), usual(layout.textOption()) {
        if (layout.text().size() > longestLine &&
            usual.wrapMode() == QTextOption::WrapAtWordBoundaryOrAnywhere)
            breaks = QTextBoundaryFinder(QTextBoundaryFinder::Line, layout.text());
    }

    void beforeLineAt(int start) {
        if (!breaks.isValid()) return;
        if (start >= end) {
            breaks.setPosition(start);
            end = breaks.toNextBoundary();
        }
        QTextOption option = usual;
        if (end - start > longestLine) option.setWrapMode(QTextOption::WrapAnywhere);
        layout.setTextOption(option);
    }

private:
    QTextLayout& layout;
    const QTextOption usual;
    QTextBoundaryFinder breaks;
    qsizetype end = 0; // of the word at the line's start
};
}

struct TextLayout::Setting {

    // A paragraph is set by itself: styles and line breaks end with it.
    struct Paragraph {
        NSRange range; // in the shown text
        NSParagraphStyle style;
        qsizetype firstLine;
        double top;
        std::shared_ptr<QTextLayout> layout; // not of all; see layoutOf
    };

    NSAttributedString text; // as shown
    Options options;
    std::deque<Paragraph> paragraphs;
    QList<Line> lines;
    NSRange cut{NSRange::NotFound, 0}; // what the ellipsis stands for, in the text as given
    QSizeF size;

    // A list measures a row and shows it, several times each; a long text is set only once.
    static std::shared_ptr<const Setting> of(const NSAttributedString& text, const Options& options) {
        struct Known {
            NSAttributedString text;
            Options options;
            std::shared_ptr<const Setting> setting;

            bool isFor(const NSAttributedString& given, const Options& chosen) const {
                Options asked = options;
                const bool fits = setting->size.height() <= chosen.height;
                if (fits && (!setting->cut || chosen.height < options.height)) asked.height = chosen.height;
                return asked == chosen && text == given;
            }
        };
        constexpr qsizetype longText = 10'000;
        constexpr std::size_t mostKnown = 4;
        if (text.length() < longText) return std::make_shared<Setting>(text, options);
        thread_local std::deque<Known> latest;
        for (const Known& known : latest)
            if (known.isFor(text, options)) return known.setting;
        latest.push_front({text, options, std::make_shared<Setting>(text, options)});
        if (latest.size() > mostKnown) latest.pop_back();
        return latest.front().setting;
    }

    Setting(const NSAttributedString& given, const Options& chosen) : text(given), options(chosen) {
        if (!options.font) options.font = UIFont::systemFontOfSize(Look::bodySize);
        leaveOutWhatNoLineHolds();
        setAll();
        truncateWhenTooLong(given.length());
    }

    // A message of any length may come into a label of one line.
    void leaveOutWhatNoLineHolds() {
        const qsizetype most = qsizetype(options.numberOfLines) * longestLine;
        if (most > 0 && text.length() > most && styleAt(0).lineBreakMode == NSLineBreakMode::TruncatingTail)
            text = text.attributedSubstring({0, most});
    }

    // --- breaking into lines

    void setAll() {
        paragraphs.clear();
        lines.clear();
        double y = 0, widest = 0;
        const QString& string = text.string();
        for (qsizetype start = 0; start <= string.size() && !isFull(lines.size());) {
            qsizetype end = string.indexOf('\n', start);
            if (end < 0) end = string.size();
            if (!setParagraph({start, end - start}, y, widest)) break;
            start = end + 1;
        }
        const double spacing = paragraphs.empty() ? 0 : paragraphs.back().style.lineSpacing;
        size = {upToPixel(widest), upToPixel(qMax(0.0, y - spacing))};
    }

    bool isFull(qsizetype count) const { return options.numberOfLines > 0 && count >= options.numberOfLines; }

    // False when the room had ended before it.
    bool setParagraph(NSRange range, double& y, double& widest) {
        Paragraph paragraph{range, styleAt(range.location), lines.size(), y, {}};
        const auto layout = std::make_shared<QTextLayout>();
        const QList<Line> own = setLines(*layout, paragraph, y, widest);
        if (own.isEmpty()) return false;
        lines += own;
        // Of 200,000 short ones Qt's layouts would take more memory than there is, and seconds to make.
        constexpr std::size_t enough = 500;
        if (paragraphs.size() < enough || range.length > longestLine) paragraph.layout = layout;
        y += range.end() < text.length() ? paragraph.style.paragraphSpacing : 0;
        paragraphs.push_back(std::move(paragraph));
        return true;
    }

    // One that wasn't kept is set anew.
    std::shared_ptr<const QTextLayout> layoutOf(const Paragraph& paragraph) const {
        if (paragraph.layout) return paragraph.layout;
        const auto layout = std::make_shared<QTextLayout>();
        double y = paragraph.top, widest = 0;
        setLines(*layout, paragraph, y, widest);
        return layout;
    }

    QList<Line> setLines(QTextLayout& layout, const Paragraph& paragraph, double& y, double& widest) const {
        QList<Line> own;
        const NSRange range = paragraph.range;
        prepare(layout, paragraph);
        const double lineWidth = isCentred(paragraph.style) ? widthForEvenLines(layout) : options.width;
        LongWords words(layout);
        layout.beginLayout();
        for (int start = 0; !isFull(paragraph.firstLine + own.size());) {
            words.beforeLineAt(start);
            QTextLine line = layout.createLine();
            if (!line.isValid()) break;
            const double indent =
                line.textStart() == 0 ? paragraph.style.firstLineHeadIndent : paragraph.style.headIndent;
            line.setLineWidth(qMax(1.0, lineWidth - indent));
            const Extent extent =
                extentOf({range.location + line.textStart(), line.textLength()}, paragraph.style);
            const bool isFirst = paragraph.firstLine == 0 && own.isEmpty();
            if (!isFirst && y + extent.ascent + extent.descent > options.height + 0.01) {
                line.setPosition({0, -Unlimited});
                break;
            }
            const double used = line.naturalTextWidth();
            const double x = indent + shift(paragraph.style.alignment, options.width - indent - used);
            const double baseline = y + extent.ascent;
            const bool justified = paragraph.style.alignment == NSTextAlignment::Justified;
            line.setPosition({justified ? indent : x, baseline - line.ascent()});
            own.append({{range.location + line.textStart(), line.textLength()},
                        {x, y, used, extent.ascent + extent.descent},
                        baseline});
            widest = qMax(widest, indent + used);
            start = line.textStart() + line.textLength();
            y += extent.ascent + extent.descent + paragraph.style.lineSpacing;
        }
        layout.endLayout();
        return own;
    }

    bool isCentred(const NSParagraphStyle& style) const {
        return style.alignment == NSTextAlignment::Center && options.width < Unlimited;
    }

    // A centred text doesn't leave a few characters to its last line: rather all lines are shorter, as far as
    // that breaks no word.
    double widthForEvenLines(QTextLayout& layout) const {
        constexpr int stub = 3, longest = 200; // characters
        const double step = options.font.pointSize() / 2;
        const qsizetype length = layout.text().size();
        if (length > longest || 2 * step * double(length) < options.width) return options.width;
        double natural = 0, widest = 0;
        int last = 0; // characters on the last line
        const auto countLines = [&](double width) {
            int count = 0;
            natural = widest = 0;
            layout.beginLayout();
            for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
                line.setLineWidth(width);
                natural += line.naturalTextWidth();
                widest = std::max(widest, line.naturalTextWidth());
                last = line.textLength();
                count++;
            }
            layout.endLayout();
            return count;
        };
        const int count = countLines(options.width);
        const bool isCut = options.numberOfLines > 0 && count > options.numberOfLines;
        if (count < 2 || last > stub || isCut) return options.width;
        double width = natural / count;
        const QTextOption usual = layout.textOption();
        QTextOption wholeWords = usual;
        wholeWords.setWrapMode(QTextOption::WordWrap);
        layout.setTextOption(wholeWords);
        while (width < options.width && (countLines(width) > count || widest > width))
            width += step;
        layout.setTextOption(usual);
        return std::min(width, options.width);
    }

    double shift(NSTextAlignment alignment, double room) const {
        if (options.width >= Unlimited) return 0;
        if (alignment == NSTextAlignment::Center) return room / 2;
        return alignment == NSTextAlignment::Right ? room : 0;
    }

    // The text's own paragraph style; where it leaves a choice open, the caller's.
    NSParagraphStyle styleAt(qsizetype index) const {
        const QVariant own = text.attribute(NSParagraphStyleAttributeName, index);
        if (!own.isValid()) return options.paragraph;
        NSParagraphStyle style = own.value<NSParagraphStyle>();
        if (style.alignment == NSTextAlignment::Natural) style.alignment = options.paragraph.alignment;
        if (style.lineBreakMode == NSLineBreakMode::WordWrapping)
            style.lineBreakMode = options.paragraph.lineBreakMode;
        return style;
    }

    Extent extentOf(NSRange range, const NSParagraphStyle& style) const {
        Extent extent;
        for (const auto& run : text.runs()) {
            if (run.range.end() <= range.location || run.range.location >= range.end()) continue;
            if (const auto attachment = run.attributes.value(NSAttachmentAttributeName);
                attachment.isValid()) {
                const auto picture = attachment.value<NSTextAttachment>();
                extent.include(picture.size().height() + picture.bounds.y(), -picture.bounds.y());
            }
            const UIFont font = fontOf(run.attributes);
            const double raised = run.attributes.value(NSBaselineOffsetAttributeName).toDouble();
            extent.include(font.ascender() + raised, -font.descender() - raised);
        }
        if (extent.ascent == 0) extent.include(options.font.ascender(), -options.font.descender());
        const double natural = extent.ascent + extent.descent;
        double height = natural * (style.lineHeightMultiple > 0 ? style.lineHeightMultiple : 1);
        height = qMax(height, style.minimumLineHeight);
        if (style.maximumLineHeight > 0) height = qMin(height, style.maximumLineHeight);
        extent.ascent += height - natural;
        return extent;
    }

    UIFont fontOf(const QVariantMap& attributes) const {
        const UIFont own = attributes.value(NSFontAttributeName).value<UIFont>();
        return own ? own : options.font;
    }

    // --- attributes to formats

    void prepare(QTextLayout& layout, const Paragraph& paragraph) const {
        QString string = text.string().mid(paragraph.range.location, paragraph.range.length);
        string.replace(NSTextAttachment::Character, QChar::Nbsp);
        narrowApostrophes(string);
        const QList<NSRange> emoji = Emoji::find(string);
        const auto formats = formatsOf(paragraph.range, string, emoji);
        for (const NSRange each : emoji)
            Emoji::replaceByRoom(string, each);
        layout.setText(string);
        layout.setFont(options.font.qFont());
        QTextOption option;
        const NSLineBreakMode mode = paragraph.style.lineBreakMode;
        const bool oneLine = options.numberOfLines == 1 && mode != NSLineBreakMode::WordWrapping &&
                             mode != NSLineBreakMode::CharWrapping;
        option.setWrapMode(oneLine || mode == NSLineBreakMode::Clipping ? QTextOption::NoWrap
                           : mode == NSLineBreakMode::CharWrapping
                               ? QTextOption::WrapAnywhere
                               : QTextOption::WrapAtWordBoundaryOrAnywhere);
        if (paragraph.style.alignment == NSTextAlignment::Justified) option.setAlignment(Qt::AlignJustify);
        option.setTextDirection(Qt::LeftToRight);
        layout.setTextOption(option);
        layout.setCacheEnabled(true);
        layout.setFormats(formats);
    }

    // Chinese faces give that of "don’t" the width of a character.
    static void narrowApostrophes(QString& string) {
        constexpr QChar apostrophe(0x2019);
        const auto isLatin = [&](qsizetype i) { return string[i].isLetter() && string[i] < QChar(0x250); };
        for (qsizetype i = 1; (i = string.indexOf(apostrophe, i)) > 0 && i + 1 < string.size(); ++i)
            if (isLatin(i - 1) && isLatin(i + 1)) string[i] = '\'';
    }

    QList<QTextLayout::FormatRange> formatsOf(NSRange paragraph, const QString& string,
                                              const QList<NSRange>& emoji) const {
        QList<QTextLayout::FormatRange> all;
        auto nextEmoji = emoji.begin();
        for (const auto& run : text.runs()) {
            const qsizetype start = qMax(run.range.location, paragraph.location) - paragraph.location;
            const qsizetype end = qMin(run.range.end(), paragraph.end()) - paragraph.location;
            if (start >= end) continue;
            all.append({int(start), int(end - start), formatOf(run.attributes)});
            if (nextEmoji == emoji.end() || nextEmoji->location >= end) continue;
            const UIFont around = fontOf(run.attributes);
            const double blank = QFontMetricsF(around.qFont()).horizontalAdvance(Emoji::Room);
            const double kern = run.attributes.value(NSKernAttributeName).toDouble();
            double spacingBefore = 0;
            for (; nextEmoji != emoji.end() && nextEmoji->location < end; ++nextEmoji) {
                const double width =
                    Emoji::width(QStringView(string).sliced(nextEmoji->location, nextEmoji->length), around);
                const int spaces = nextEmoji->length > 1 ? 2 : 1; // Qt also spaces what has no width
                const double spacing = (width + kern - blank) / spaces;
                if (all.last().start + all.last().length == nextEmoji->location && spacing == spacingBefore) {
                    all.last().length += int(nextEmoji->length);
                    continue;
                }
                spacingBefore = spacing;
                QTextCharFormat format;
                format.setFontLetterSpacingType(QFont::AbsoluteSpacing);
                format.setFontLetterSpacing(spacing);
                format.setForeground(Qt::transparent);
                format.setTextOutline(Qt::NoPen);
                all.append({int(nextEmoji->location), int(nextEmoji->length), format});
            }
        }
        return all;
    }

    QTextCharFormat formatOf(const QVariantMap& attributes) const {
        const UIFont face = fontOf(attributes);
        QFont font = face.qFont();
        QTextCharFormat format;
        const double kern = attributes.value(NSKernAttributeName).toDouble();
        if (kern != 0) font.setLetterSpacing(QFont::AbsoluteSpacing, kern);
        if (const auto value = attributes.value(NSAttachmentAttributeName); value.isValid()) {
            const double blank = QFontMetricsF(font).horizontalAdvance(QChar(QChar::Nbsp));
            font.setLetterSpacing(QFont::AbsoluteSpacing,
                                  value.value<NSTextAttachment>().size().width() - blank);
        }
        if (attributes.value(NSObliquenessAttributeName).toDouble() > 0) font.setItalic(true);
        format.setFont(font);
        const QColor color = colorOf(attributes);
        format.setForeground(color);
        if (const auto back = attributes.value(NSBackgroundColorAttributeName).value<QColor>();
            back.isValid())
            format.setBackground(back);
        const double raised = attributes.value(NSBaselineOffsetAttributeName).toDouble();
        if (raised != 0) format.setBaselineOffset(100 * raised / QFontMetricsF(font).height());
        const double stroke = attributes.value(NSStrokeWidthAttributeName).toDouble();
        if (stroke != 0) {
            const auto strokeColor = attributes.value(NSStrokeColorAttributeName).value<QColor>();
            format.setTextOutline(
                QPen(strokeColor.isValid() ? strokeColor : color, std::abs(stroke) / 100 * face.pointSize()));
            if (stroke > 0) format.setForeground(Qt::transparent);
        }
        return format;
    }

    QColor colorOf(const QVariantMap& attributes) const {
        const auto own = attributes.value(NSForegroundColorAttributeName).value<QColor>();
        if (own.isValid()) return own;
        if (attributes.contains(NSLinkAttributeName))
            return options.linkColor.isValid() ? options.linkColor : Look::link();
        return options.color.isValid() ? options.color : Look::text();
    }

    // --- truncation

    void truncateWhenTooLong(qsizetype givenLength) {
        if (lines.isEmpty()) return;
        const Line last = lines.last();
        const bool tooLong = last.range.end() < givenLength || last.rect.width() > options.width + 0.5;
        if (!tooLong) return;
        cut = {last.range.end(), givenLength - last.range.end()};
        NSLineBreakMode mode = paragraphs.back().style.lineBreakMode;
        if (!truncates(mode)) return;
        if (text.string().indexOf('\n', last.range.location) >= 0) mode = NSLineBreakMode::TruncatingTail;

        if (options.numberOfLines == 0) options.numberOfLines = int(lines.size());
        const NSAttributedString whole = text;
        const NSRange tail{last.range.location, whole.length() - last.range.location};
        double room = options.width - paragraphs.back().style.headIndent;
        // Beside some letters the ellipsis is wider than alone.
        for (bool fits = false; !fits; room -= 1) {
            text = whole;
            cut = cutOf(tail, room, mode);
            text.replaceCharacters(cut, QString(Ellipsis));
            setAll();
            const Line& line = lines.last();
            fits = room <= 0 || (line.range.end() == text.length() && line.rect.width() <= options.width);
        }
        cut.length += givenLength - whole.length();
    }

    // The stretch of the tail whose replacement by an ellipsis makes it fit the room.
    NSRange cutOf(NSRange tail, double room, NSLineBreakMode mode) const {
        const qsizetype lineEnd = text.string().indexOf('\n', tail.location);
        const bool endsHere = lineEnd >= 0 && mode == NSLineBreakMode::TruncatingTail;
        NSRange shown{tail.location, (endsHere ? lineEnd : tail.end()) - tail.location};
        if (mode == NSLineBreakMode::TruncatingTail) shown.length = qMin(shown.length, longestLine);

        QTextLayout line;
        prepare(line, {shown, {}, 0, 0, {}});
        QTextOption option;
        option.setWrapMode(QTextOption::NoWrap);
        line.setTextOption(option);
        line.beginLayout();
        const QTextLine whole = line.createLine();
        line.endLayout();
        const UIFont font = fontOf(text.attributesAtIndex(shown.location));
        const double left = room - QFontMetricsF(font.qFont()).horizontalAdvance(Ellipsis);

        const auto fitting = [&](double width) { // characters from the start that fit the width
            int count = width <= 0 ? 0 : whole.xToCursor(width, QTextLine::CursorOnCharacter);
            while (count > 0 && whole.cursorToX(count) > width)
                count = line.previousCursorPosition(count);
            return qsizetype(count);
        };
        const auto fittingEnd = [&](double width) { // characters up to the end that fit the width
            const double start = whole.naturalTextWidth() - width;
            int from = whole.xToCursor(start, QTextLine::CursorOnCharacter);
            while (from < shown.length && whole.cursorToX(from) < start)
                from = line.nextCursorPosition(from);
            return shown.length - from;
        };

        if (mode == NSLineBreakMode::TruncatingHead) {
            const qsizetype kept = fittingEnd(left);
            return {shown.location, shown.length - kept};
        }
        if (mode == NSLineBreakMode::TruncatingMiddle) {
            const qsizetype start = fitting(left / 2), end = fittingEnd(left / 2);
            return {shown.location + start, shown.length - start - end};
        }
        qsizetype kept = whole.naturalTextWidth() <= left ? shown.length : fitting(left);
        while (kept > 0 && text.string()[shown.location + kept - 1].isSpace())
            kept--;
        return {shown.location + kept, text.length() - shown.location - kept};
    }

    bool showsEllipsis() const { return cut && text.string().mid(cut.location, 1) == Ellipsis; }

    qsizetype given(qsizetype shown) const {
        return !showsEllipsis() || shown <= cut.location ? shown : shown - 1 + cut.length;
    }

    qsizetype shown(qsizetype given) const {
        if (!showsEllipsis() || given <= cut.location) return given;
        return given < cut.end() ? cut.location : given + 1 - cut.length;
    }

    // --- places

    const Paragraph& paragraphOf(const Line& line) const {
        return *std::prev(std::ranges::upper_bound(
            paragraphs, line.range.location, {}, [](const Paragraph& each) { return each.range.location; }));
    }

    // Where a part of a line stands, from the line's top to its bottom.
    QRectF rectOf(const Line& line, qsizetype start, qsizetype end) const {
        const Paragraph& paragraph = paragraphOf(line);
        const auto layout = layoutOf(paragraph);
        const QTextLine set =
            layout->lineForTextPosition(int(line.range.location - paragraph.range.location));
        const double left = set.cursorToX(int(start - paragraph.range.location));
        const double right = set.cursorToX(int(end - paragraph.range.location));
        return QRectF(left, line.rect.y(), right - left, line.rect.height()).normalized();
    }

    qsizetype positionIn(const Line& line, double x) const {
        const Paragraph& paragraph = paragraphOf(line);
        const auto layout = layoutOf(paragraph);
        const QTextLine set =
            layout->lineForTextPosition(int(line.range.location - paragraph.range.location));
        const qsizetype position = paragraph.range.location + set.xToCursor(x);
        // At the end of a wrapped line the caret would already stand on the next one.
        const bool wrapped = line.range.end() < paragraph.range.end();
        return wrapped ? qMin(position, line.range.end() - 1) : position;
    }

    template <typename Visit>
    void eachPart(NSRange range, const Visit& visit) const {
        const auto endOf = [](const Line& line) { return line.range.end(); };
        for (auto line = std::ranges::upper_bound(lines, range.location, {}, endOf);
             line != lines.end() && line->range.location < range.end(); ++line) {
            const qsizetype start = qMax(range.location, line->range.location);
            const qsizetype end = qMin(range.end(), line->range.end());
            if (start < end) visit(*line, rectOf(*line, start, end));
        }
    }

    // --- drawing

    void drawText(QPainter& painter, const QPointF& position, const QRectF& visible) const {
        const auto top = [](const Paragraph& each) { return each.top; };
        auto paragraph = std::ranges::upper_bound(paragraphs, visible.top() - position.y(), {}, top);
        if (paragraph != paragraphs.begin()) --paragraph;
        for (; paragraph != paragraphs.end() && paragraph->top < visible.bottom() - position.y(); ++paragraph)
            layoutOf(*paragraph)->draw(&painter, position, {}, visible);
    }

    void drawShadows(QPainter& painter, const QPointF& position) const {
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
                layoutOf(paragraph)->draw(&painter, position + shadow.shadowOffset, {only},
                                          rect.translated(position + shadow.shadowOffset));
            });
            painter.restore();
        }
    }

    void drawDecorations(QPainter& painter, const QPointF& position) const {
        for (const auto& run : text.runs()) {
            const UIFont font = fontOf(run.attributes);
            const double thin = qMax(0.5, font.pointSize() / 18);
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

    void drawEmoji(QPainter& painter, const QPointF& position, const QRectF& visible) const {
        for (const Line& line : lines) {
            if (!visible.intersects(line.rect.translated(position))) continue;
            const QString shown = text.string().mid(line.range.location, line.range.length);
            for (const NSRange emoji : Emoji::find(shown)) {
                const qsizetype start = line.range.location + emoji.location;
                const QVariantMap attributes = text.attributesAtIndex(start);
                const double raised = attributes.value(NSBaselineOffsetAttributeName).toDouble();
                const double x = rectOf(line, start, start + emoji.length).x();
                painter.setPen(colorOf(attributes));
                Emoji::draw(painter, QStringView(shown).sliced(emoji.location, emoji.length),
                            fontOf(attributes), position + QPointF(x, line.baseline - raised));
            }
        }
    }

    void drawAttachments(QPainter& painter, const QPointF& position,
                         const NSAttributedString::Run& run) const {
        const QVariant value = run.attributes.value(NSAttachmentAttributeName);
        if (!value.isValid()) return;
        const auto attachment = value.value<NSTextAttachment>();
        for (qsizetype index = run.range.location; index < run.range.end(); index++) {
            eachPart({index, 1}, [&](const Line& line, const QRectF& rect) {
                const QSizeF size = attachment.size();
                const double top = line.baseline - attachment.bounds.y() - size.height();
                attachment.image.drawInRect(painter, QRectF(QPointF(rect.x(), top) + position, size),
                                            colorOf(run.attributes));
            });
        }
    }
};

TextLayout::TextLayout(const NSAttributedString& text, const Options& options)
    : setting(Setting::of(text, options)) {}
TextLayout::TextLayout(const QString& text, const Options& options)
    : TextLayout(NSAttributedString(text), options) {}
TextLayout::~TextLayout() = default;
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

QSizeF TextLayout::size() const { return setting->size; }
const QList<TextLayout::Line>& TextLayout::lines() const { return setting->lines; }
bool TextLayout::isTruncated() const { return bool(setting->cut); }

namespace {
// Where a point is a pixel, letters stand on whole ones. Rounded down, the last line keeps what hangs below
// it.
QPointF onWholePixel(const QPainter& painter, const QPointF& position, double baseline) {
    const QTransform& device = painter.deviceTransform();
    if (device.type() > QTransform::TxScale || device.m22() >= 1.5) return position;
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
    if (setting->lines.isEmpty()) return;
    const QPointF position = onWholePixel(painter, place, setting->lines.last().baseline);
    const QRectF visible = visibleLines(painter);
    setting->drawShadows(painter, position);
    setting->drawText(painter, position, visible);
    setting->drawEmoji(painter, position, visible);
    setting->drawDecorations(painter, position);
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
        if (point.y() >= line.rect.top()) chosen = &line;
    }
    return setting->given(setting->positionIn(*chosen, point.x()));
}

QRectF TextLayout::caretRect(qsizetype position) const {
    if (setting->lines.isEmpty()) return {};
    const qsizetype shown = setting->shown(position);
    const Line* chosen = &setting->lines.first();
    for (const Line& line : setting->lines) {
        if (shown >= line.range.location) chosen = &line;
    }
    const QRectF rect = setting->rectOf(*chosen, shown, shown);
    return {rect.x(), chosen->rect.y(), 0, chosen->rect.height()};
}

QVariant TextLayout::linkAtPoint(const QPointF& point) const {
    const qsizetype index = indexAtPoint(point);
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
    options.width = limit.width() > 0 ? limit.width() : TextLayout::Unlimited;
    options.height = limit.height() > 0 ? limit.height() : TextLayout::Unlimited;
    options.font = font;
    const QSizeF size = TextLayout(text, options).size();
    return {std::ceil(size.width()), std::ceil(size.height())};
}
