/*
 * Draws a cartoon figure with QPainter from a JSON look and a mood. paint() puts the origin
 * between the feet, with y growing downward, so the body has negative heights; it then moves the
 * origin to the middle of the head for headgear, head and face. Later parts cover earlier ones, so
 * the order of the calls decides what lies behind what. The mood, read from the closing mark of a
 * line, sets the arms, the tilt of the head and the face.
 */
#include "standin/serials/ComicFigure.h"

#include <QPainter>
#include <QPainterPath>

namespace standin {
namespace {
QPen inkPen(double width, const QColor& colour = comicInk) {
    return QPen(colour, width, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin);
}

// From the first point on, through pairs of a control point and an end.
QPainterPath curveThrough(const QList<QPointF>& points) {
    QPainterPath path(points.first());
    // Five points give two curves, at i = 1 and i = 3. The list needs at least one point, and a
    // control point without an end is left out.
    for (int i = 1; i + 1 < points.size(); i += 2)
        path.quadTo(points[i], points[i + 1]);
    return path;
}

void inked(QPainter& painter, const QColor& fill) {
    painter.setPen(inkPen(3));
    painter.setBrush(fill);
}

// The ink goes down first and 6 wider, so 3 of it stay visible on either side of the coloured
// stroke.
void outlinedStroke(QPainter& painter, const QPainterPath& path, double width, const QColor& colour) {
    painter.strokePath(path, inkPen(width + 6));
    painter.strokePath(path, inkPen(width, colour));
}
}

// Only the full-width marks count; a line with any other ending, or an empty one, gives Content.
ComicFigure::Mood ComicFigure::moodOf(const QString& line) {
    return line.endsWith("！")   ? Excited
           : line.endsWith("？") ? Puzzled
           : line.endsWith("…")  ? Troubled
                                 : Content;
}

void ComicFigure::paint(QPainter& painter, const QPointF& feet, double scale, bool facesLeft) const {
    painter.save();
    painter.translate(feet);
    // The parts are drawn as facing right. A negative x scale mirrors them about the feet, and the
    // tilt of the head with them.
    painter.scale(facesLeft ? -scale : scale, scale);
    paintBody(painter);
    painter.translate(0, -130);
    // With y growing downward a negative angle turns counter-clockwise: a puzzled head leans back,
    // a troubled one forward.
    painter.rotate(mood == Puzzled ? -8 : mood == Troubled ? 6 : 0);
    paintHeadgear(painter);
    paintHead(painter);
    paintFace(painter);
    painter.restore();
}

void ComicFigure::paintBody(QPainter& painter) const {
    // The tail that goes with the ears comes first, so that the robe hides its root.
    if (look["head"] == "ears")
        outlinedStroke(painter, curveThrough({{-25, -25}, {-70, -15}, {-62, -55}, {-58, -72}, {-72, -74}}), 7,
                       colour("hair"));
    inked(painter, comicInk);
    for (const double x : {-15, 17})
        painter.drawEllipse(QPointF(x, -6), 14, 6);
    // Both arms are drawn before the robe, which then covers the places where they join the body.
    paintArm(painter, {-19, -78}, mood == Excited ? QPointF(-52, -92) : QPointF(-40, -46));
    paintArm(painter, {19, -78},
             mood == Excited    ? QPointF(62, -108)
             : mood == Troubled ? QPointF(40, -44)
                                : QPointF(56, -70));
    // paintArm() leaves the brush on skin, so pen and fill are set anew. From here on only the
    // brush changes and the ink outline stays.
    inked(painter, colour("robe"));
    painter.drawPath(
        curveThrough({{-20, -92}, {-30, -55}, {-37, -14}, {0, -5}, {37, -14}, {30, -55}, {20, -92}}));
    painter.drawPolyline(QPolygonF({{-14, -88}, {4, -66}, {16, -88}}));
    painter.setBrush(colour("sash"));
    painter.drawRoundedRect(QRectF(-30, -56, 60, 12), 4, 4);
    painter.drawPolygon(QPolygonF({{6, -46}, {0, -22}, {18, -24}}));
}

void ComicFigure::paintArm(QPainter& painter, const QPointF& shoulder, const QPointF& hand) const {
    // The factor 0.6 puts the bend outside the midpoint: for x from 19 to 56 it lies at 45 instead
    // of 37.5.
    outlinedStroke(painter, curveThrough({shoulder, {(shoulder.x() + hand.x()) * 0.6, -68}, hand}), 15,
                   colour("robe"));
    inked(painter, colour("skin"));
    painter.drawEllipse(hand, 9, 9);
}

void ComicFigure::paintHeadgear(QPainter& painter) const {
    const QString kind = look["head"].toString();
    // Runs before paintHead(), whose hair covers the inner edges of what is drawn here. An unknown
    // kind draws nothing.
    for (const double side : {-1, 1}) {
        inked(painter, colour(kind == "buns" ? "hair" : "skin"));
        if (kind == "buns") painter.drawEllipse(QPointF(side * 37, -40), 18, 18);
        if (kind == "ears") painter.drawEllipse(QPointF(side * 50, 4), 14, 16);
        if (kind != "horns") continue;
        QPainterPath horn = curveThrough({{side * 22, -36}, {side * 26, -60}, {side * 42, -72}});
        horn.addPath(curveThrough({{side * 28, -56}, {side * 20, -62}, {side * 18, -72}}));
        outlinedStroke(painter, horn, 6, colour("sash"));
    }
    inked(painter, colour("hair"));
    if (kind != "knot") return;
    painter.drawEllipse(QPointF(0, -54), 16, 15);
    outlinedStroke(painter, curveThrough({{-24, -52}, {0, -54}, {24, -58}}), 2, colour("sash"));
}

void ComicFigure::paintHead(QPainter& painter) const {
    inked(painter, colour("hair"));
    painter.drawEllipse(QPointF(0, 0), 49, 45);
    painter.setBrush(colour("skin"));
    // Six curves that end where they began. The two upper ones meet low at (5, -16), so the hair
    // beneath shows above them as a parted fringe.
    painter.drawPath(curveThrough({{5, -16},
                                   {-14, -34},
                                   {-33, -14},
                                   {-45, 2},
                                   {-38, 22},
                                   {-26, 45},
                                   {3, 45},
                                   {34, 45},
                                   {43, 20},
                                   {49, 0},
                                   {39, -15},
                                   {22, -34},
                                   {5, -16}}));
    if (look["head"] == "ears")
        outlinedStroke(painter, curveThrough({{-41, -25}, {0, -46}, {41, -25}}), 4, QColor(250, 212, 70));
    // The beard belongs to the head and not to the face, because the mouth has to be painted on
    // top of it.
    if (!look["beard"].toBool()) return;
    painter.setBrush(colour("hair"));
    painter.drawPath(curveThrough({{-22, 26}, {-22, 62}, {6, 82}, {30, 60}, {31, 25}, {5, 12}, {-22, 26}}));
}

void ComicFigure::paintFace(QPainter& painter) const {
    for (const double side : {-1, 1}) {
        // The face is centred on x = 5 and not 0, which makes the head look slightly to the side:
        // the eyes lie at -12 and 22.
        const QPointF eye(5 + side * 17, 5);
        painter.setPen(Qt::NoPen);
        painter.setBrush(QColor(240, 110, 110, 110));
        painter.drawEllipse(eye + QPointF(side * 10, 14), 7, 4);
        // Multiplying by side mirrors the brows. When excited, both inner ends drop to -11 and the
        // outer ones rise to -17; puzzled and troubled brows do the opposite.
        const double slant = side * (mood == Excited ? -3 : mood == Content ? 0 : 3);
        painter.strokePath(curveThrough({eye + QPointF(-7, -14 - slant), eye + QPointF(0, -17),
                                         eye + QPointF(7, -14 + slant)}),
                           inkPen(2.5));
        // Content eyes are closed arcs, so the eyeballs and their highlights below are skipped.
        if (mood == Content) {
            painter.strokePath(
                curveThrough({eye + QPointF(-7, 2), eye + QPointF(0, -8), eye + QPointF(7, 2)}), inkPen(3));
            continue;
        }
        painter.setBrush(comicInk);
        painter.drawEllipse(eye, 6, 8);
        painter.setBrush(Qt::white);
        painter.drawEllipse(eye + QPointF(2, -3), 2.3, 2.6);
    }
    painter.setPen(inkPen(2.5));
    painter.setBrush(QColor(200, 64, 64));
    // Excited has an open mouth and Puzzled a small round one. The others share a line whose
    // control point lies below its ends for a smile (37) or above them for a frown (23).
    if (mood == Excited)
        painter.drawPath(curveThrough({{-5, 24}, {5, 49}, {15, 24}, {5, 26}, {-5, 24}}));
    else if (mood == Puzzled)
        painter.drawEllipse(QPointF(5, 30), 4, 5);
    else
        painter.strokePath(curveThrough({{-3, 29}, {5, mood == Content ? 37.0 : 23.0}, {13, 29}}),
                           inkPen(2.5));
    painter.setBrush(QColor(160, 215, 245));
    if (mood == Troubled)
        painter.drawPath(curveThrough({{-44, -30}, {-58, -6}, {-44, -6}, {-32, -6}, {-44, -30}}));
}
}
