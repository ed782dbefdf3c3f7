#pragma once

#include <QImageReader>

// Reads pictures that others have made: by what is in them, whatever their names say, and only pictures of
// pixels. A drawing (SVG) may take hours, and may show files of this machine.
class PictureReader : public QImageReader {
public:
    explicit PictureReader(QIODevice* device);
    explicit PictureReader(const QString& file);

    static QImage imageIn(const QByteArray& data); // null when it is no picture
    static bool isCutOff(const QByteArray& data);  // it lacks its end; imageIn may be grey from there on

private:
    void refuseWhatTakesHours();
};
