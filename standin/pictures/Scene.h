#pragma once

#include <QColor>
#include <QJsonObject>

class QPainter;
class QPainterPath;

namespace standin {
// A small landscape. Its recipe names a palette of "pictures/palettes.json" and then, from back to front,
// motifs of "pictures/motifs.svg": "dawn sun peaks lake boat". A motif with "~" in front is mirrored.
class Scene {
public:
    explicit Scene(const QString& recipe);

    // "sky", "haze", "far", "mid", "near", "accent", "paper"; and "ink", for words in the sky.
    QColor colour(const QString& name) const { return QColor(palette[name].toString()); }

    // As wide as the area; a high one shows more sky.
    void paint(QPainter& painter, const QRectF& area) const;
    void paintIn(QPainter& painter, const QPainterPath& shape) const;

private:
    QStringList motifs;
    QJsonObject palette;
};
}
