#include "standin/pictures/Pictures.h"

#include "standin/Topic.h"
#include "standin/pictures/Scene.h"

#include <QBuffer>
#include <QPainter>

namespace standin {
namespace {
constexpr int largestPicture = 2000;

const QJsonObject& namedScenes() {
    static const QJsonObject scenes = topicJson("pictures/scenes.json").toObject();
    return scenes;
}

// Numbers beyond the named scenes are the same motifs in other palettes.
QString recipeOf(const QString& name) {
    bool isNumber = false;
    const uint number = name.toUInt(&isNumber);
    if (!isNumber) return namedScenes()[name].toString();
    static const QStringList palettes = topicJson("pictures/palettes.json").toObject().keys();
    const uint count = namedScenes().size();
    const QString recipe = (namedScenes().begin() + number % count)->toString();
    const qsizetype palette = palettes.indexOf(recipe.section(' ', 0, 0)) + number / count * 5;
    return palettes[palette % palettes.size()] + ' ' + recipe.section(' ', 1);
}
}

QString pictureAddress(int number, QSize size) { return pictureAddress(QString::number(uint(number)), size); }

QString pictureAddress(const QString& scene, QSize size) {
    if (recipeOf(scene).isEmpty()) fault("no scene " + scene);
    return served(QStringLiteral("/drawn/%1x%2/%3.jpg").arg(size.width()).arg(size.height()).arg(scene));
}

PictureName::PictureName(const QString& fileName) : stem(fileName.section('.', 0, 0)) {
    longestSide = stem.endsWith("_c") ? 360 : stem.endsWith("_e") ? 750 : 0;
    if (longestSide) stem.chop(2);
}

QSize PictureName::fitted(QSize original) const {
    if (!longestSide || std::max(original.width(), original.height()) <= longestSide) return original;
    return original.scaled(longestSide, longestSide, Qt::KeepAspectRatio).expandedTo({1, 1});
}

QByteArray jpegOf(const QImage& image) {
    QBuffer buffer;
    image.save(&buffer, "JPEG", 92);
    return buffer.data();
}

ServerAnswer answerWithImage(const QImage& image) {
    return {200, {{"Content-Type", "image/jpeg"}}, jpegOf(image)};
}

// "<width>x<height>/<scene>.jpg"
QImage drawScene(const QString& scene, QSize size) {
    QImage image(size, QImage::Format_RGB32);
    QPainter painter(&image);
    Scene(recipeOf(scene)).paint(painter, image.rect());
    return image;
}

STANDIN_PATH(drawn, "/drawn/") {
    const QString measures = call.rest.section('/', 0, 0);
    const QSize size(measures.section('x', 0, 0).toInt(), measures.section('x', 1).toInt());
    const PictureName name(call.rest.section('/', 1));
    const QString recipe = recipeOf(name.stem);
    if (recipe.isEmpty() || size.isEmpty() || std::max(size.width(), size.height()) > largestPicture)
        return {404, {}, {}};
    return answerWithImage(drawScene(name.stem, name.fitted(size)));
}
}
