#include "standin/pictures/Scene.h"

#include "standin/Topic.h"

#include <QPainter>
#include <QPainterPath>
#include <QSvgRenderer>

namespace standin {
Scene::Scene(const QString& recipe) : motifs(recipe.split(' ')) {
    static const QJsonValue palettes = topicJson("pictures/palettes.json");
    palette = palettes[motifs.takeFirst()].toObject();
    if (palette.isEmpty()) fault("no palette for the scene " + recipe);
}

// The motifs are drawn for 300 by 200, with what matters in the 200 in the middle.
void Scene::paint(QPainter& painter, const QRectF& area) const {
    static const QString library = QString::fromUtf8(topicFile("pictures/motifs.svg"));
    const double scale = std::max(area.width() / 300, std::min(area.width(), area.height()) / 200);
    const QSizeF seen = area.size() / scale;
    const double top = seen.height() > 200 ? 200 - seen.height() : (200 - seen.height()) * 0.6;

    QString layers;
    for (const QString& motif : motifs) {
        const QString name = motif.section('~', -1);
        if (!library.contains("id=\"" + name + '"')) fault("no motif " + name);
        layers += QStringLiteral("<use xlink:href='#%1' transform='scale(%2 1)'/>")
                      .arg(name)
                      .arg(name == motif ? 1 : -1);
    }
    QString drawing = QString(library).replace("</defs>", "</defs>" + layers);
    for (const QString& name : palette.keys())
        drawing.replace('{' + name + '}', palette[name].toString());

    QLinearGradient sky(area.topLeft(), area.bottomLeft());
    sky.setStops({{0.1, colour("sky")}, {0.8, colour("haze")}});
    painter.save();
    painter.fillRect(area, sky);
    painter.setClipRect(area, Qt::IntersectClip);
    QSvgRenderer renderer(drawing.toUtf8());
    renderer.setViewBox(QRectF({-seen.width() / 2, top}, seen));
    renderer.render(&painter, area);
    painter.restore();
}

// Through a picture, because the edges of a clip are jagged.
void Scene::paintIn(QPainter& painter, const QPainterPath& shape) const {
    QImage layer(painter.device()->width(), painter.device()->height(), QImage::Format_ARGB32_Premultiplied);
    layer.fill(Qt::transparent);
    QPainter inner(&layer);
    inner.setTransform(painter.transform());
    paint(inner, shape.boundingRect().adjusted(-2, -2, 2, 2));
    inner.end();
    QBrush brush(layer);
    brush.setTransform(painter.transform().inverted());
    painter.fillPath(shape, brush);
}
}
