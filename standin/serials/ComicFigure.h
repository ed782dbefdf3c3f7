#pragma once

#include <QColor>
#include <QJsonObject>

class QPainter;

namespace standin {
inline constexpr QColor comicInk(38, 32, 36);

// One of the "cast" of "serials/comics.json": a large head on a small body, 200 high.
class ComicFigure {
public:
    enum Mood { Content, Excited, Puzzled, Troubled };
    static Mood moodOf(const QString& line); // by how it ends

    ComicFigure(const QJsonObject& look, Mood mood) : look(look), mood(mood) {}
    void paint(QPainter& painter, const QPointF& feet, double scale, bool facesLeft) const;

private:
    QColor colour(const char* part) const { return QColor(look[part].toString()); }
    void paintBody(QPainter& painter) const;
    void paintArm(QPainter& painter, const QPointF& shoulder, const QPointF& hand) const;
    void paintHeadgear(QPainter& painter) const;
    void paintHead(QPainter& painter) const;
    void paintFace(QPainter& painter) const;

    QJsonObject look;
    Mood mood;
};
}
