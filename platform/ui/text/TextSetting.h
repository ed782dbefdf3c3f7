#pragma once

#include "platform/ui/text/TextLayout.h"

#include <QTextLayout>

#include <deque>

constexpr qsizetype longestText = 50'000; // characters; a label shows no more

// A text that is set in lines, for a TextLayout. Places are those of the text as it is shown: one that is cut
// was given with more characters.
struct TextLayout::Setting {
    // A list measures a row and shows it, several times each; a long text is set only once.
    static std::shared_ptr<const Setting> of(const NSAttributedString& text, const Options& options);
    Setting(const NSAttributedString& given, const Options& chosen);

    // A paragraph is set by itself: styles and line breaks end with it.
    struct Paragraph {
        NSRange range; // in the shown text
        NSParagraphStyle style;
        qsizetype firstLine;
        double top;
        std::shared_ptr<QTextLayout> layout; // not of all; see layoutOf
    };

    // What the line must hold above and below its baseline.
    struct Extent {
        double ascent = 0;
        double descent = 0;

        void include(double above, double below) {
            ascent = qMax(ascent, above);
            descent = qMax(descent, below);
        }
    };

    NSAttributedString text; // as shown
    Options options;
    std::deque<Paragraph> paragraphs;
    QList<Line> lines;
    NSRange cut{NSRange::NotFound, 0}; // what the ellipsis stands for, in the text as given
    QSizeF size;

    qsizetype given(qsizetype shown) const;
    qsizetype shown(qsizetype given) const;

    // Breaking into lines, and cutting what is too long: TextSetting.cpp.
    void leaveOutWhatNobodyReads();
    void setAll();
    bool isFull(qsizetype count) const { return options.numberOfLines > 0 && count >= options.numberOfLines; }
    bool setParagraph(NSRange range, double& y, double& widest);
    std::shared_ptr<const QTextLayout> layoutOf(const Paragraph& paragraph) const;
    QList<Line> setLines(QTextLayout& layout, const Paragraph& paragraph, double& y, double& widest) const;
    bool isCentred(const NSParagraphStyle& style) const;
    double widthForEvenLines(QTextLayout& layout) const;
    double shift(NSTextAlignment alignment, double room) const;
    Extent extentOf(NSRange range, const NSParagraphStyle& style) const;
    void truncateWhenTooLong(qsizetype givenLength);
    NSRange cutOf(NSRange tail, double room, NSLineBreakMode mode) const;
    bool showsEllipsis() const;

    // What the text's attributes mean: TextFormats.cpp.
    NSParagraphStyle styleAt(qsizetype index) const;
    UIFont fontOf(const QVariantMap& attributes) const;
    QColor colorOf(const QVariantMap& attributes) const;
    void prepare(QTextLayout& layout, const Paragraph& paragraph) const;
    QList<QTextLayout::FormatRange> formatsOf(NSRange paragraph, const QString& string,
                                              const QList<NSRange>& emoji) const;
    QTextCharFormat formatOf(const QVariantMap& attributes) const;

    // Where its parts stand: TextLayout.cpp.
    const Paragraph& paragraphOf(const Line& line) const;
    QRectF rectOf(const Line& line, qsizetype start, qsizetype end) const;
    qsizetype positionIn(const Line& line, double x) const;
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

    // TextPainting.cpp.
    void drawText(QPainter& painter, const QPointF& position, const QRectF& visible) const;
    void drawShadows(QPainter& painter, const QPointF& position) const;
    void drawDecorations(QPainter& painter, const QPointF& position) const;
    void drawEmoji(QPainter& painter, const QPointF& position, const QRectF& visible) const;
    void drawAttachments(QPainter& painter, const QPointF& position,
                         const NSAttributedString::Run& run) const;
};
