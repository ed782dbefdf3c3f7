/*
 * Breaks a text into lines, measures it and cuts what has no room. Setting::of() makes a setting
 * or returns one of the latest long ones. The constructor shortens a very long text, sets the
 * paragraphs that have room and, where something is left over, may set all again with an ellipsis.
 * The height used so far and the greatest width run through setAll(), setParagraph() and
 * setLines(). layoutOf() repeats setLines() for a paragraph whose layout wasn't kept, so that must
 * break it the same way each time.
 */
#include "platform/ui/text/TextSetting.h"

#include "platform/ui/Look.h"
#include "platform/ui/NSTextAttachment.h"

#include <QTextBoundaryFinder>

#include <algorithm>
#include <cmath>

namespace {
constexpr QChar Ellipsis{0x2026};
constexpr qsizetype longestLine = 1000; // characters; none is as long

double upToPixel(double points) {
    // The tolerance keeps a rounding error from costing a pixel: at a scale of 2, 10.3 becomes
    // 10.5 but 10.0004 becomes 10.
    return std::ceil(points * UIImage::screenScale - 1e-3) / UIImage::screenScale;
}

// Counts on the truncating modes standing last in the enum.
bool truncates(NSLineBreakMode mode) { return mode >= NSLineBreakMode::TruncatingHead; }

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
        // The end is looked up only when a line starts at or past the last one. In a word of 5000
        // characters lines break anywhere until 1000 are left; then the usual option returns.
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

std::shared_ptr<const TextLayout::Setting> TextLayout::Setting::of(const NSAttributedString& text,
                                                                   const Options& options) {
    struct Known {
        NSAttributedString text;
        // As the caller gave them; the setting changes its own copy while it is made.
        Options options;
        std::shared_ptr<const Setting> setting;

        bool isFor(const NSAttributedString& given, const Options& chosen) const {
            Options asked = options;
            const bool fits = setting->size.height() <= chosen.height;
            // Only the height may differ. A setting 300 high that lacks nothing also serves for
            // 400 or 1000, but not for 200. One cut for 500 and 490 high serves for 495, but not
            // for 600, where more lines might fit.
            if (fits && (!setting->cut || chosen.height < options.height)) asked.height = chosen.height;
            return asked == chosen && text == given;
        }
    };
    constexpr qsizetype longText = 10'000;
    constexpr std::size_t mostKnown = 4;
    if (text.length() < longText) return std::make_shared<Setting>(text, options);
    // Each thread has its own list, so no lock is needed. A hit doesn't move to the front: the
    // setting made longest ago is dropped first.
    thread_local std::deque<Known> latest;
    for (const Known& known : latest)
        if (known.isFor(text, options)) return known.setting;
    latest.push_front({text, options, std::make_shared<Setting>(text, options)});
    if (latest.size() > mostKnown) latest.pop_back();
    return latest.front().setting;
}

TextLayout::Setting::Setting(const NSAttributedString& given, const Options& chosen)
    : text(given), options(chosen) {
    if (!options.font) options.font = UIFont::systemFontOfSize(Look::bodySize);
    leaveOutWhatNobodyReads();
    setAll();
    // Takes the length before shortening, so that what leaveOutWhatNobodyReads() dropped counts as
    // cut.
    truncateWhenTooLong(given.length());
}

// Anybody may send a message of any length, also into a label of one line.
void TextLayout::Setting::leaveOutWhatNobodyReads() {
    const qsizetype held = qsizetype(options.numberOfLines) * longestLine;
    // Two lines hold at most 2000 characters. Only truncation at the tail allows dropping the end,
    // which the other truncating modes still show.
    const qsizetype most = held > 0 ? std::min(held, longestText) : longestText;
    if (text.length() > most && styleAt(0).lineBreakMode == NSLineBreakMode::TruncatingTail)
        text = text.attributedSubstring({0, most});
}

// Breaking into lines

void TextLayout::Setting::setAll() {
    paragraphs.clear();
    lines.clear();
    double y = 0, widest = 0;
    const QString& string = text.string();
    // The start may equal the size: an empty text, or one that ends in a line break, gets a last
    // paragraph with an empty line, where a caret can stand. Line breaks belong to no paragraph's
    // range.
    for (qsizetype start = 0; start <= string.size() && !isFull(lines.size());) {
        qsizetype end = string.indexOf('\n', start);
        if (end < 0) end = string.size();
        if (!setParagraph({start, end - start}, y, widest)) break;
        start = end + 1;
    }
    // setLines() adds line spacing below the last line too; the size leaves it out.
    const double spacing = paragraphs.empty() ? 0 : paragraphs.back().style.lineSpacing;
    size = {upToPixel(widest), upToPixel(qMax(0.0, y - spacing))};
}

// False when the room had ended before it.
bool TextLayout::Setting::setParagraph(NSRange range, double& y, double& widest) {
    Paragraph paragraph{range, styleAt(range.location), lines.size(), y, {}};
    const auto layout = std::make_shared<QTextLayout>();
    const QList<Line> own = setLines(*layout, paragraph, y, widest);
    if (own.isEmpty()) return false;
    lines += own;
    // Of 200,000 short ones Qt's layouts would take more memory than there is, and seconds to make.
    constexpr std::size_t enough = 500;
    // Beyond the first 500, only paragraphs of more than 1000 characters keep their layout, being
    // the slowest to set anew.
    if (paragraphs.size() < enough || range.length > longestLine) paragraph.layout = layout;
    y += range.end() < text.length() ? paragraph.style.paragraphSpacing : 0;
    paragraphs.push_back(std::move(paragraph));
    return true;
}

// One that wasn't kept is set anew.
std::shared_ptr<const QTextLayout> TextLayout::Setting::layoutOf(const Paragraph& paragraph) const {
    if (paragraph.layout) return paragraph.layout;
    const auto layout = std::make_shared<QTextLayout>();
    // Starting from the same top and first line, the limits of height and number end the paragraph
    // where they did before.
    double y = paragraph.top, widest = 0;
    setLines(*layout, paragraph, y, widest);
    return layout;
}

QList<TextLayout::Line> TextLayout::Setting::setLines(QTextLayout& layout, const Paragraph& paragraph,
                                                      double& y, double& widest) const {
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
            // Qt doesn't take back a line once created, so it goes far above the text, out of
            // sight.
            line.setPosition({0, -Unlimited});
            break;
        }
        const double used = line.naturalTextWidth();
        // Counts from the full width even where centred lines were broken narrower: with a width
        // of 200, no indent and 90 used, the line starts at 55.
        const double x = indent + shift(paragraph.style.alignment, options.width - indent - used);
        const double baseline = y + extent.ascent;
        const bool justified = paragraph.style.alignment == NSTextAlignment::Justified;
        // Subtracting Qt's own ascent brings the letters onto the baseline worked out here,
        // whatever line height Qt has in mind.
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

bool TextLayout::Setting::isCentred(const NSParagraphStyle& style) const {
    return style.alignment == NSTextAlignment::Center && options.width < Unlimited;
}

// A centred text doesn't leave a few characters to its last line: rather all lines are shorter, as far as
// that breaks no word.
double TextLayout::Setting::widthForEvenLines(QTextLayout& layout) const {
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
    // Reads what the first count left in last, before further counts overwrite it.
    if (count < 2 || last > stub || isCut) return options.width;
    // No narrower width could hold the text in as many lines. From this mean the loop widens by
    // half the point size until there are no more lines than before and no word sticks out.
    double width = natural / count;
    const QTextOption usual = layout.textOption();
    QTextOption wholeWords = usual;
    // WordWrap lets a long word stick out instead of breaking it, which then shows in widest.
    wholeWords.setWrapMode(QTextOption::WordWrap);
    layout.setTextOption(wholeWords);
    while (width < options.width && (countLines(width) > count || widest > width))
        width += step;
    // setLines() goes on with this layout and needs the option that prepare() chose.
    layout.setTextOption(usual);
    return std::min(width, options.width);
}

double TextLayout::Setting::shift(NSTextAlignment alignment, double room) const {
    // An unlimited width has no centre or right edge to align to.
    if (options.width >= Unlimited) return 0;
    if (alignment == NSTextAlignment::Center) return room / 2;
    return alignment == NSTextAlignment::Right ? room : 0;
}

TextLayout::Setting::Extent TextLayout::Setting::extentOf(NSRange range,
                                                          const NSParagraphStyle& style) const {
    Extent extent;
    for (const auto& run : text.runs()) {
        if (run.range.end() <= range.location || run.range.location >= range.end()) continue;
        if (const auto attachment = run.attributes.value(NSAttachmentAttributeName); attachment.isValid()) {
            const auto picture = attachment.value<NSTextAttachment>();
            extent.include(picture.size().height() + picture.bounds.y(), -picture.bounds.y());
        }
        const UIFont font = fontOf(run.attributes);
        const double raised = run.attributes.value(NSBaselineOffsetAttributeName).toDouble();
        extent.include(font.ascender() + raised, -font.descender() - raised);
    }
    // An empty line at the end of the text meets no run and takes its height from the default
    // font.
    if (extent.ascent == 0) extent.include(options.font.ascender(), -options.font.descender());
    const double natural = extent.ascent + extent.descent;
    double height = natural * (style.lineHeightMultiple > 0 ? style.lineHeightMultiple : 1);
    height = qMax(height, style.minimumLineHeight);
    if (style.maximumLineHeight > 0) height = qMin(height, style.maximumLineHeight);
    // The whole difference goes above the letters: 16 and 4 with a multiple of 1.5 become 26 and
    // 4. The maximum is applied last and so wins over the minimum.
    extent.ascent += height - natural;
    return extent;
}

// Truncation

void TextLayout::Setting::truncateWhenTooLong(qsizetype givenLength) {
    if (lines.isEmpty()) return;
    // A copy, since setAll() empties the lines.
    const Line last = lines.last();
    const bool tooLong = last.range.end() < givenLength || last.rect.width() > options.width + 0.5;
    if (!tooLong) return;
    // Also set for modes without an ellipsis, which is why showsEllipsis() looks into the text.
    cut = {last.range.end(), givenLength - last.range.end()};
    NSLineBreakMode mode = paragraphs.back().style.lineBreakMode;
    if (!truncates(mode)) return;
    // With a line break still to come, text is missing below this line, so the ellipsis goes to
    // its end.
    if (text.string().indexOf('\n', last.range.location) >= 0) mode = NSLineBreakMode::TruncatingTail;

    // Fixes the number of lines that the height let in before the text is set again.
    if (options.numberOfLines == 0) options.numberOfLines = int(lines.size());
    const NSAttributedString whole = text;
    const NSRange tail{last.range.location, whole.length() - last.range.location};
    double room = options.width - paragraphs.back().style.headIndent;
    // Beside some letters the ellipsis is wider than alone.
    for (bool fits = false; !fits; room -= 1) {
        // Each round cuts the whole text anew, with one point less room, until the last line holds
        // the text's end within the width. Running out of room ends the loop in any case.
        text = whole;
        cut = cutOf(tail, room, mode);
        text.replaceCharacters(cut, QString(Ellipsis));
        setAll();
        const Line& line = lines.last();
        fits = room <= 0 || (line.range.end() == text.length() && line.rect.width() <= options.width);
    }
    // Counts the characters dropped at the start as well: with 50,000 given, 2000 left and a cut
    // of 50 at 1950, the length becomes 48,050.
    cut.length += givenLength - whole.length();
}

// The stretch of the tail whose replacement by an ellipsis makes it fit the room.
NSRange TextLayout::Setting::cutOf(NSRange tail, double room, NSLineBreakMode mode) const {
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
        // The character at that point may reach beyond it. Stepping by cursor positions never
        // splits a surrogate pair.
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
    // A line that fits beside the ellipsis stays whole; the ellipsis then stands for what follows
    // the line break.
    qsizetype kept = whole.naturalTextWidth() <= left ? shown.length : fitting(left);
    while (kept > 0 && text.string()[shown.location + kept - 1].isSpace())
        kept--;
    // Reaches to the end of the text, not of the line: for a tail at 40 with 12 kept, in a text of
    // 100, the cut is 48 long from 52.
    return {shown.location + kept, text.length() - shown.location - kept};
}

bool TextLayout::Setting::showsEllipsis() const {
    return cut && text.string().mid(cut.location, 1) == Ellipsis;
}

qsizetype TextLayout::Setting::given(qsizetype shown) const {
    // The ellipsis is one character in place of cut.length. With a cut of 10 at 5, position 5
    // stays and 6, just behind the ellipsis, becomes 15.
    return !showsEllipsis() || shown <= cut.location ? shown : shown - 1 + cut.length;
}

qsizetype TextLayout::Setting::shown(qsizetype given) const {
    if (!showsEllipsis() || given <= cut.location) return given;
    // The way back: with the same cut, 7 lies inside and goes to 5, before the ellipsis, while 15
    // becomes 6.
    return given < cut.end() ? cut.location : given + 1 - cut.length;
}
