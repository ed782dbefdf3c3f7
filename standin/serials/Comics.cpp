/*
 * Turns the script of a comic into the pictures of a chapter, its title and an HTML page that
 * shows them. comicPictures() gives each page an image of its own and lets ComicPage fill it,
 * which picks scenes and talk by a running beat and the cast by speaker. Nothing is random, so the
 * same book, place, page and title lead to the same panels. The script is found by the book's
 * "work", so hasComic() has to hold before pages are drawn.
 */
#include "standin/serials/Comics.h"

#include "standin/Topic.h"
#include "standin/pictures/Pictures.h"
#include "standin/pictures/Scene.h"
#include "standin/serials/ComicFigure.h"

#include <QPainter>
#include <QPainterPath>

namespace standin {
namespace {
constexpr QSize comicPageSize(750, 1080);

const QJsonObject& comicScripts() {
    // Read and parsed on the first call, then kept for later ones.
    static const QJsonObject scripts = topicJson("serials/comics.json").toObject();
    return scripts;
}

// Pages count from 0 in the code but from 1 in the names: place 2, page 0 is "page2-1.jpg". The
// HTML page uses the same function, so its links match the files.
QString comicPictureName(int place, int page) { return QString("page%1-%2.jpg").arg(place).arg(page + 1); }

QFont lettering(int size) {
    QFont font("LXGW WenKai", -1, QFont::Bold);
    // The size is set in pixels, as the page is, so the lettering fits its balloons whatever the
    // resolution of the device.
    font.setPixelSize(size);
    return font;
}

// A page is three rows of panels. In a wide one the two figures talk; two narrow ones show each up close.
class ComicPage {
public:
    ComicPage(QPainter& painter, const QJsonObject& script) : painter(painter), script(script) {}

    void paint(int place, int page, const QString& title) {
        constexpr double margin = 24, gutter = 16, rowHeight = 328;
        for (int row = 0; row < 3; ++row) {
            // Three rows of 328 and two gutters of 16 below a margin of 24 end at 1040, which
            // leaves room for the footer at 1044.
            const QRectF area(margin, margin + row * (rowHeight + gutter), 750 - 2 * margin, rowHeight);
            // A chapter has 18 rows but starts only 5 beats after the one before, so neighbours
            // share much of their material in shifted places. Place 2, page 1, row 0 has beat 5 +
            // 3 + 0 = 8.
            beat = (place - 1) * 5 + page * 3 + row;
            // The remainder gives each page one row of close-ups: the second row on page 0, the
            // first on page 1, the third on page 2, and so on again.
            if (page == 0 && row == 0)
                titlePanel(area, title);
            else if ((page + row) % 3 == 1)
                closeUps(area, gutter, page % 2 ? 0.56 : 0.44);
            else
                widePanel(area);
        }
        painter.setFont(lettering(18));
        painter.setPen(QColor(130, 124, 116));
        painter.drawText(QRectF(0, 1044, 750, 32), Qt::AlignCenter,
                         QString("%1 · %2").arg(title).arg(page + 1));
    }

private:
    // Wraps round at the end of the list, which must not be empty; the number must not be
    // negative.
    QJsonValue pick(const char* list, int number) const {
        const QJsonArray all = script[list].toArray();
        return all[number % all.size()];
    }
    Scene scene() const { return Scene(pick("scenes", beat).toString()); }
    // Talk runs one beat behind the scenes, as the title panel is silent. Beat 0 occurs only in
    // that panel, so pick() does not get -1 from here.
    QString line(int speaker) const { return pick("talk", beat - 1)[speaker].toString(); }
    ComicFigure figure(int speaker) const {
        return ComicFigure(comicScripts()["cast"][pick("cast", speaker).toString()].toObject(),
                           ComicFigure::moodOf(line(speaker)));
    }

    // The clip keeps figures and rays inside the panel. It is lifted before the frame is drawn, or
    // the outer half of the frame's line would be cut off.
    void panel(const QRectF& area, const std::function<void()>& fill) {
        painter.save();
        painter.setClipRect(area);
        fill();
        painter.restore();
        painter.setPen(QPen(comicInk, 5, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
        painter.setBrush(Qt::NoBrush);
        painter.drawRect(area);
    }

    void titlePanel(const QRectF& area, const QString& title) {
        panel(area, [&] {
            scene().paint(painter, area);
            ComicFigure(comicScripts()["cast"][pick("cast", 0).toString()].toObject(), ComicFigure::Excited)
                .paint(painter, area.bottomRight() + QPointF(-140, 24), 1.45, true);
            QPainterPath words;
            // The title splits at its first space: "第3话 衔木填海" puts the number in small letters
            // above the name in large ones.
            words.addText(area.topLeft() + QPointF(44, 100), lettering(40), title.section(' ', 0, 0));
            words.addText(area.topLeft() + QPointF(38, 200), lettering(88), title.section(' ', 1));
            // The fill covers the inner half of this stroke, which leaves an ink outline 6.5 wide
            // around the letters.
            painter.strokePath(words, QPen(comicInk, 13, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
            painter.fillPath(words, QColor(255, 244, 205));
        });
    }

    void widePanel(const QRectF& area) {
        panel(area, [&] {
            scene().paint(painter, area);
            const QPointF left = area.bottomLeft() + QPointF(95, -8),
                          right = area.bottomRight() + QPointF(-95, -8);
            figure(0).paint(painter, left, 1.02, false);
            figure(1).paint(painter, right, 1.08, true);
            balloon(line(0), area.topLeft() + QPointF(255, 72), left + QPointF(55, -150));
            balloon(line(1), area.topLeft() + QPointF(425, 196), right + QPointF(-58, -112));
        });
    }

    // For a width of 702 and a share of 0.44 the cut lies at 308.88; half a gutter on each side
    // leaves panels ending at 300.88 and starting at 316.88.
    void closeUps(const QRectF& area, double gutter, double share) {
        const double cut = area.width() * share;
        closeUp(area.adjusted(0, 0, cut - area.width() - gutter / 2, 0), 0);
        closeUp(area.adjusted(cut + gutter / 2, 0, 0, 0), 1);
    }

    void closeUp(const QRectF& area, int speaker) {
        panel(area, [&] {
            const QPointF face(area.center().x() + (speaker ? 35 : -35), area.bottom() - 95);
            rays(area, face, speaker ? QColor(196, 226, 240) : QColor(255, 222, 150));
            // A head sits 130 above the feet, and 130 * 1.5 = 195, so feet 195 below the face
            // bring the head exactly there. The legs fall outside the panel and are clipped.
            figure(speaker).paint(painter, face + QPointF(0, 195), 1.5, speaker == 1);
            balloon(line(speaker), {area.center().x() + (speaker ? -25 : 25), area.top() + 60},
                    face + QPointF(speaker ? -72 : 72, -85));
        });
    }

    void rays(const QRectF& area, const QPointF& centre, const QColor& colour) {
        painter.fillRect(area, colour);
        painter.setPen(Qt::NoPen);
        painter.setBrush(colour.lighter(118));
        // Twenty wedges, each 8 degrees wide with a gap of 10. Their length of 600 exceeds the
        // diagonal of a close-up, so they reach its edges from any centre.
        for (int angle = 0; angle < 360; angle += 18)
            painter.drawPolygon(QPolygonF({centre, centre + QLineF::fromPolar(600, angle).p2(),
                                           centre + QLineF::fromPolar(600, angle + 8).p2()}));
    }

    void balloon(const QString& words, const QPointF& centre, const QPointF& mouth) {
        constexpr int letter = 25;
        // Up to seven characters stay on one line; longer words are halved, the first line taking
        // the odd one. Nine characters give 5 and 4, or 6 and 3 if the sixth is punctuation, and
        // the box widens with the first line.
        qsizetype perLine = words.size() <= 7 ? words.size() : (words.size() + 1) / 2;
        if (perLine < words.size() && words[perLine].isPunct()) ++perLine; // no line begins with it
        const QString text = words.left(perLine) + (perLine < words.size() ? '\n' + words.mid(perLine) : "");
        QRectF box(0, 0, double(perLine) * letter + 64, perLine < words.size() ? 102 : 76);
        box.moveCenter(centre);
        QPainterPath body, tail;
        body.addRoundedRect(box, 80, 100, Qt::RelativeSize);
        // The tail's base runs across the direction to the mouth, 26 to either side of the centre,
        // so it stays equally broad at any angle.
        const QLineF across = QLineF(centre, mouth).normalVector().unitVector();
        const QPointF side = QPointF(across.dx(), across.dy()) * 26;
        tail.addPolygon(QPolygonF({centre + side, mouth, centre - side, centre + side}));
        painter.setPen(QPen(comicInk, 3, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
        painter.setBrush(Qt::white);
        // Uniting the shapes removes the line where the tail meets the balloon.
        painter.drawPath(body.united(tail));
        painter.setFont(lettering(letter));
        painter.drawText(box, Qt::AlignCenter, text);
    }

    QPainter& painter;
    const QJsonObject script;
    int beat = 0; // counts the rows of panels
};

QByteArray drawComicPage(const Row& book, int place, int page, const QString& title) {
    QImage image(comicPageSize, QImage::Format_RGB32);
    image.fill(QColor(253, 250, 243));
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    ComicPage(painter, comicScripts()[book.text("work")].toObject()).paint(place, page, title);
    // Painting has to be finished before the image is read for encoding.
    painter.end();
    return jpegOf(image);
}
}

bool hasComic(const Row& book) { return comicScripts().contains(book.text("work")); }

QString comicTitle(const Row& book, qsizetype index) {
    const QStringList titles = comicScripts()[book.text("work")]["titles"].toString().split(' ');
    // The list of titles serves the chapters from the fourth on: index 3 gives "第4话" with the
    // first title, and the list repeats when used up. Adding the size keeps the remainder from
    // going negative for lower indexes, given at least three titles.
    return QString("第%1话 %2").arg(index + 1).arg(titles[(index + titles.size() - 3) % titles.size()]);
}

QList<ZipEntry> comicPictures(const Row& book, int place, const QString& title, bool draws) {
    QList<ZipEntry> pictures;
    for (int page = 0; page < comicPagesOfChapter; ++page) {
        const QByteArray picture = draws ? drawComicPage(book, place, page, title) : QByteArray();
        // Without drawing, an entry has the same name and consists of zeros only. Padding does not
        // shorten, so a picture above comicPageBytes would keep its own length and differ from the
        // undrawn entry.
        pictures.append(
            {comicPictureName(place, page).toUtf8(), picture.leftJustified(comicPageBytes, '\0')});
    }
    return pictures;
}

QByteArray comicChapterPage(int place) {
    QString body;
    for (int page = 0; page < comicPagesOfChapter; ++page)
        body += "<div><img src='" + comicPictureName(place, page) + "' alt=''/></div>\n";
    return ("<?xml version='1.0' encoding='UTF-8'?>\n<html xmlns='http://www.w3.org/1999/xhtml'><body>\n" +
            body + "</body></html>\n")
        .toUtf8();
}
}
