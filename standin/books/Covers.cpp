/*
 * Draws book covers and answers requests for them as images. An address gives a book's id and a
 * size code; the row found leads through its work to a recipe, whose first word picks a design of
 * CoverPainter and whose rest describes the Scene behind it. Designs draw in fixed units of 210 by
 * 300, and drawCover sets the painter's scale beforehand, so one set of coordinates serves all
 * sizes.
 */
#include "standin/books/Covers.h"

#include "standin/Topic.h"
#include "standin/pictures/Pictures.h"
#include "standin/pictures/Scene.h"

#include <QPainter>
#include <QPainterPath>

namespace standin {
namespace {
// The units of all coordinates in the designs, not pixels.
const QRectF coverArea(0, 0, 210, 300);

struct Face {
    const char* family;
    QFont::Weight weight;
};
constexpr Face song{"Noto Serif CJK SC", QFont::Bold}, thinSong{"Noto Serif CJK SC", QFont::Normal},
    kai{"LXGW WenKai", QFont::Bold}, hei{"Noto Sans CJK SC", QFont::Bold},
    thinHei{"Noto Sans CJK SC", QFont::Normal};

// Each design draws the whole of `coverArea`.
class CoverPainter {
public:
    // Keeps references to the painter and the scene, so both must outlive it; the texts are its
    // own copies.
    CoverPainter(QPainter& painter, const Row& book, const Scene& scene)
        : painter(painter),
          scene(scene),
          title(book.text("title")),
          subTitle(book.text("subTitle")),
          author(book.text("author")),
          publisher(book.text("publisher")) {}

    void scroll() {
        scene.paint(painter, coverArea);
        // Long titles shrink so that the column stays within 162 units: three characters get 38,
        // five get 30.
        const double size = std::min(38.0, 150.0 / title.size());
        column(title, {48, 20}, size, kai, scene.colour("ink"));
        const double end = column(author, {20, 26}, 10, thinSong, scene.colour("ink"));
        // Follows the end of the author's name, so it moves down with longer names; its middle is
        // at 20, like the column's.
        seal({13.5, end + 5, 13, 13});
    }

    void poster() {
        scene.paint(painter, coverArea);
        line(subTitle, {15, 16, 180, 14}, 8, thinHei, scene.colour("ink"));
        line(title, {14, 32, 182, 46}, 36, song, scene.colour("ink"));
        line(author, {15, 80, 180, 16}, 10.5, thinSong, scene.colour("ink"));
    }

    void threadBound() {
        const QColor paper = scene.colour("paper"), cloth = scene.colour("near");
        painter.fillRect(coverArea, cloth);
        scene.paintIn(painter, circle({82, 222}, 54));
        painter.setPen(QPen(paper, 0.9));
        painter.drawLine(QLineF(190, 0, 190, 300));
        for (const double y : {30, 110, 190, 270})
            painter.drawLine(QLineF(190, y, 210, y));
        const double size = std::min(32.0, 118.0 / title.size());
        // The right edge stays at 172 for any title, clear of the binding line at 190; the label
        // grows to the left and downwards. Four characters give size 29.5, a width of 49.5 and a
        // height of 151.44. The 24 extra units leave 12 above and below the column, which
        // therefore starts at 30.
        const QRectF label(158 - size - 6, 18, size + 20, size * 1.08 * title.size() + 24);
        painter.fillRect(label, paper);
        painter.strokePath(frame(label.adjusted(3, 3, -3, -3)), QPen(cloth, 0.8));
        column(title, {label.center().x(), 30}, size, song, cloth);
        column(author, {label.left() - 15, 24}, 10, thinSong, paper);
    }

    void window() {
        painter.fillRect(coverArea, scene.colour("paper"));
        painter.strokePath(frame(coverArea.adjusted(9, 9, -9, -9)), QPen(scene.colour("mid"), 0.7));
        scene.paintIn(painter, circle({105, 106}, 76));
        painter.strokePath(circle({105, 106}, 80), QPen(scene.colour("mid"), 0.7));
        line(title, {20, 196, 170, 42}, 32, kai, scene.colour("near"));
        line(author, {20, 241, 170, 16}, 10.5, thinSong, scene.colour("near"));
        line(publisher, {20, 272, 170, 12}, 7, thinHei, scene.colour("mid"));
    }

    void band() {
        painter.fillRect(coverArea, scene.colour("paper"));
        scene.paint(painter, {0, 0, 210, 196});
        painter.fillRect(QRectF(0, 196, 210, 4), scene.colour("accent"));
        line(title, {18, 208, 176, 38}, 27, song, scene.colour("near"), Qt::AlignLeft);
        line(subTitle, {19, 246, 176, 14}, 8.5, thinHei, scene.colour("mid"), Qt::AlignLeft);
        line(author, {19, 272, 110, 16}, 10, thinSong, scene.colour("near"), Qt::AlignLeft);
        line(publisher, {120, 273, 74, 16}, 7, thinHei, scene.colour("mid"), Qt::AlignRight);
    }

    void arch() {
        const QColor gold("#e6c88a");
        painter.fillRect(coverArea, scene.colour("near").darker(125));
        painter.strokePath(frame(coverArea.adjusted(8, 8, -8, -8)), QPen(gold, 1.2));
        painter.strokePath(frame(coverArea.adjusted(11, 11, -11, -11)), QPen(gold, 0.4));
        QPainterPath door({35, 264});
        // The arc's box has its centre at (105, 172) and a radius of 70. It starts at the left end
        // and sweeps clockwise over the top; arcTo itself draws the left post up from (35, 264).
        door.arcTo(35, 102, 140, 140, 180, -180);
        door.lineTo(175, 264);
        door.closeSubpath();
        scene.paintIn(painter, door);
        painter.strokePath(door, QPen(gold, 1.2));
        line(title, {20, 28, 170, 40}, 29, song, gold);
        line(subTitle, {22, 71, 166, 14}, 8.5, thinSong, scene.colour("paper"));
        line(author, {20, 268, 170, 16}, 9.5, thinSong, scene.colour("paper"));
    }

    void comic() {
        scene.paint(painter, coverArea);
        painter.save();
        painter.rotate(-6);
        // Reaches past both sides of the cover, so that no corner of the tilted band shows.
        painter.fillRect(QRectF(-20, 38, 250, 58), scene.colour("near"));
        // The same title two units lower and to the right, as a shadow; it has to come before the
        // lighter one.
        line(title, {8, 42, 184, 52}, 42, hei, scene.colour("accent"));
        line(title, {6, 40, 184, 52}, 42, hei, scene.colour("paper"));
        // Ends the tilt, so that the strip at the foot lies level.
        painter.restore();
        painter.fillRect(QRectF(0, 276, 210, 24), scene.colour("accent"));
        line(subTitle + " · " + author, {10, 276, 190, 24}, 10, hei, scene.colour("near"));
    }

private:
    static QPainterPath circle(QPointF centre, double radius) {
        QPainterPath path;
        path.addEllipse(centre, radius, radius);
        return path;
    }

    static QPainterPath frame(const QRectF& area) {
        QPainterPath path;
        path.addRect(area);
        return path;
    }

    // Smaller than `size` where it would not fit.
    void line(const QString& text, const QRectF& area, double size, Face face, const QColor& colour,
              Qt::Alignment alignment = Qt::AlignHCenter) {
        // The text is laid out at 100 pixels and scaled as a path, so its proportions do not
        // depend on the size of the image.
        constexpr int fontSize = 100;
        QFont font(face.family, -1, face.weight);
        font.setPixelSize(fontSize);
        QPainterPath glyphs;
        // The baseline lies 38 pixels below the origin, and the origin goes to the middle of the
        // area, which centres the characters by height.
        glyphs.addText(0, 0.38 * fontSize, font, text);
        const double width = QFontMetricsF(font).horizontalAdvance(text);
        // The smaller of the wanted scale and the one that just fits. Ten characters of 100 pixels
        // each in an area 176 wide, at size 27: min(0.27, 0.176), so they come out at 17.6. The
        // lower bound of 1 avoids a division by zero for an empty text.
        const double scale = std::min(size / fontSize, area.width() / std::max(width, 1.0));
        // The part of the spare width that goes to the left of the text.
        const double share = alignment == Qt::AlignLeft ? 0 : alignment == Qt::AlignRight ? 1 : 0.5;
        const double left = area.left() + share * (area.width() - width * scale);
        painter.fillPath(QTransform(scale, 0, 0, scale, left, area.center().y()).map(glyphs), colour);
    }

    // From top to bottom; answers where it ends.
    double column(const QString& text, QPointF top, double size, Face face, const QColor& colour) {
        // Each cell is 1.08 times as high as the character, which leaves a small gap. Three
        // characters of size 10 from 26 on end at 58.4; an empty text ends where it starts.
        QRectF cell(top.x() - size / 2, top.y(), size, size * 1.08);
        for (const QChar character : text) {
            line(character, cell, size, face, colour);
            cell.translate(0, cell.height());
        }
        return cell.top();
    }

    void seal(const QRectF& area) {
        painter.fillRect(area, QColor("#b8352b"));
        line("藏", area, area.width() * 0.75, kai, Qt::white);
    }

    QPainter& painter;
    const Scene& scene;
    const QString title, subTitle, author, publisher;
};

// Needs the painter still scaled to cover units, and has to come after the design, since it
// darkens and lightens what is there.
void shadeSpine(QPainter& painter) {
    QLinearGradient shade(0, 0, 9, 0);
    shade.setStops({{0, QColor(0, 0, 0, 50)},
                    {0.45, QColor(255, 255, 255, 36)},
                    {0.7, QColor(0, 0, 0, 22)},
                    {1, QColor(0, 0, 0, 0)}});
    painter.fillRect(QRectF(0, 0, 9, coverArea.height()), shade);
}

// One letter in an address by id, two in an e-book's own.
QSize ebookCoverSize(QChar code) {
    static const QMap<QChar, int> heights{{'a', 300}, {'b', 260}, {'d', 180}, {'e', 160},
                                          {'f', 140}, {'g', 120}, {'h', 100}, {'i', 400},
                                          {'j', 360}, {'k', 220}, {'l', 200}};
    const int height = heights.value(code, 240);
    // Multiplies before it divides, as 7 / 10 alone would be 0 in whole numbers. An unknown code
    // gives 168 by 240.
    return {height * 7 / 10, height};
}

QSize paperCoverSize(QChar code) {
    static const QMap<QChar, int> sides{{'x', 54},  {'t', 70},  {'p', 90},  {'a', 100},
                                        {'f', 120}, {'l', 150}, {'b', 200}, {'e', 500}};
    // Square, which is how drawCover knows a paper book's cover.
    return QSize(1, 1) * sides.value(code, 350);
}

ServerAnswer answerWithCover(World& world, const QString& id, QSize size) {
    // An id that is not a number becomes 0 here and is looked up like any other; without a row the
    // answer is 404.
    const Row book = world.find("books", id.toLongLong());
    return book ? answerWithImage(drawCover(book, size)) : ServerAnswer{404, {}, {}};
}
}

QImage drawCover(const Row& book, QSize size) {
    static const QMap<QString, void (CoverPainter::*)()> designs{
        {"scroll", &CoverPainter::scroll}, {"poster", &CoverPainter::poster},
        {"window", &CoverPainter::window}, {"threadBound", &CoverPainter::threadBound},
        {"band", &CoverPainter::band},     {"arch", &CoverPainter::arch},
        {"comic", &CoverPainter::comic}};
    // Read once, at the first cover, and kept for as long as the program runs.
    static const QJsonValue covers = topicJson("books/covers.json");
    const QString recipe = covers[book.text("work")].toString();
    const auto design = designs.value(recipe.section(' ', 0, 0));
    // A work without a recipe ends here too: its empty text names no design, and the map answers
    // with a null pointer, which must not be called.
    if (!design) fault("no design for the cover of " + book.text("work"));

    QImage image(size, QImage::Format_RGB32);
    // A new QImage holds undefined pixels, and the cover does not fill a square one.
    image.fill(Qt::white);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    const bool isOfPaper = size.width() == size.height(); // which is a little wider, and has white beside it
    // At 350 by 350, `down` is 1.167 and `across` 1.222, so the cover is about 257 pixels wide
    // with 47 of white on each side. At 168 by 240 both are 0.8 and nothing is left over.
    const double down = size.height() / coverArea.height(), across = isOfPaper ? down * 22 / 21 : down;
    // Comes before the scaling, so that the shift is in pixels of the image.
    painter.translate((size.width() - coverArea.width() * across) / 2, 0);
    painter.scale(across, down);
    const Scene scene(recipe.section(' ', 1));
    (CoverPainter(painter, book, scene).*design)();
    shadeSpine(painter);
    return image;
}

// "<id>_<size>_….jpg"
STANDIN_PATH(covers, "/covers/") {
    const QString code = call.rest.section('_', 1, 1);
    // The added space stands in for a missing code: it is in no table, so the usual size results,
    // where indexing an empty text would be out of range.
    const QSize size = code.size() == 1 ? paperCoverSize(code[0]) : ebookCoverSize((code + ' ')[0]);
    return answerWithCover(world, call.rest.section('_', 0, 0), size);
}

// "…/<id>_cover_<size>_epub.jpg", which the application makes of an id.
STANDIN_PATH(coversById, "/imgother10/") {
    // Only the last part of the path counts: "1900000003_cover_b_epub.jpg" gives the id, and "b"
    // for 182 by 260.
    const QString name = call.rest.section('/', -1);
    return answerWithCover(world, name.section('_', 0, 0),
                           ebookCoverSize((name.section('_', 2, 2) + ' ')[0]));
}
}
