#pragma once

#include "standin/http/Messages.h"

#include <QImage>

namespace standin {
// For seeds: the address of a drawn picture, 900 by 600. A number gives one of many; a name is one of
// "pictures/scenes.json", such as "tea" or "snow". Other sizes are cut from its middle.
QString pictureAddress(int number, QSize size = {900, 600});
QString pictureAddress(const QString& scene, QSize size = {900, 600});
QImage drawScene(const QString& scene, QSize size);

// "a_c.jpg" and "a_e.jpg" are smaller copies of "a.jpg".
struct PictureName {
    explicit PictureName(const QString& fileName);
    QSize fitted(QSize original) const;

    QString stem;
    int longestSide = 0; // 0 for the original
};

QByteArray jpegOf(const QImage& image);
ServerAnswer answerWithImage(const QImage& image);
}
