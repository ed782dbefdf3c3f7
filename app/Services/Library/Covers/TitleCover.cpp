/*
 * Draws a cloth-bound cover for a book without a picture: a coloured ground with a gold frame, the
 * title in the largest font that suits it, and a footnote. Everything is laid out on a face of 98
 * by 140 and scaled to the rectangle asked for.
 */
#include "app/Services/Library/Covers/TitleCover.h"

#include "platform/ui/UILabel.h"
#include "platform/ui/text/TextLayout.h"

#include <QLinearGradient>
#include <QTextBoundaryFinder>

namespace {
const QRectF face(0, 0, 98, 140);
// Its centre is at 51, that of the frame and not of the face (49), so the text stands a little
// away from the spine.
const QRectF titleArea(15, 17, 72, 78);
const QRectF footnoteArea(15, 110, 72, 14);
const QColor gold(236, 214, 166);

QColor clothFor(const QString& title) {
    static const QList<QColor> cloths{{47, 79, 111}, {52, 99, 86},   {138, 59, 56}, {88, 70, 114},
                                      {150, 96, 50}, {42, 100, 115}, {66, 72, 86}};
    const QByteArray bytes = title.toUtf8();
    // The colour follows from the title's bytes alone, so a book keeps it each time it is drawn.
    return cloths[qChecksum(bytes) % cloths.size()];
}

void drawCloth(QPainter& painter, const QColor& cloth) {
    QLinearGradient light(face.topLeft(), face.bottomRight());
    light.setColorAt(0, cloth.lighter(122));
    light.setColorAt(1, cloth.darker(112));
    painter.fillRect(face, light);

    QColor line = gold;
    line.setAlphaF(0.55);
    painter.setPen(QPen(line, 0.5));
    // A pen 0.5 wide, centred on 10.25, covers 10 to 10.5, so the line's edges fall on half
    // points.
    painter.drawRect(face.adjusted(10.25, 7.25, -6.25, -7.25));
    painter.drawLine(QPointF(titleArea.center().x() - 8, 102.25),
                     QPointF(titleArea.center().x() + 8, 102.25));
}

bool cutsAWord(const QString& text, const UIFont& font, double width) {
    QTextBoundaryFinder breaks(QTextBoundaryFinder::Line, text);
    // Goes from one allowed line break to the next. A piece wider than the area would have to be
    // split inside; Chinese may break between most characters, so this mainly concerns long Latin
    // words. Empty text has no pieces and gives false.
    for (qsizetype start = 0, end = breaks.toNextBoundary(); end > 0; end = breaks.toNextBoundary()) {
        if (boundingSize(text.sliced(start, end - start).trimmed(), font).width() > width) return true;
        start = end;
    }
    return false;
}

// In the first of the fonts in which all of it fits, with whole words, or else as much as fits in the last.
void drawText(QPainter& painter, const QString& text, const QRectF& area, const QList<UIFont>& fonts,
              const QColor& color) {
    const auto label = make<UILabel>(QRectF({}, area.size()));
    label->setTextColor(color);
    label->setTextAlignment(NSTextAlignment::Center);
    label->setNumberOfLines(0);
    label->setText(text);
    // When no font passes, the label is left with the last one, so the list must run from large to
    // small.
    for (const UIFont& font : fonts) {
        label->setFont(font);
        const bool fits = label->sizeThatFits(area.size()).height() <= area.height();
        if (fits && !cutsAWord(text, font, area.width())) break;
    }
    // The label draws from its own origin, so the painter is moved to the area and back again.
    painter.translate(area.topLeft());
    label->drawRect(painter, label->bounds());
    painter.translate(-area.topLeft());
}
}

UIImage titleCover(const QString& title, const QString& footnote) {
    // The strings are captured by value because the drawing can run after this function has
    // returned.
    return UIImage(face.size(), [title, footnote](QPainter& painter, const QRectF& rect) {
        painter.translate(rect.topLeft());
        painter.scale(rect.width() / face.width(), rect.height() / face.height());
        const QString words = QString(title).replace('_', ' '); // of a file's name
        const bool isShort = words.size() <= 8;
        // Up to eight characters start at 16, longer titles at 13; both then step down through 11,
        // 10 and 9.
        const UIFont large = UIFont::face("Times-Bold", isShort ? 16 : 13);
        drawCloth(painter, clothFor(title));
        drawText(painter, words, titleArea,
                 {large, large.fontWithSize(11), large.fontWithSize(10), large.fontWithSize(9)},
                 QColor(252, 247, 235));
        drawText(painter, footnote, footnoteArea, {UIFont::systemFontOfSize(8.5)}, gold);
    });
}
