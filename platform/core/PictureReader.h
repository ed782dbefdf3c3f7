#pragma once

#include <QImageReader>

// Reads pictures that others have made: by what is in them, whatever their names say, and only pictures of
// pixels. A drawing (SVG) may take hours, and may show files of this machine. What claims to be huge is no
// picture either, and large ones are read smaller, as a phone shows them. Photographs stand upright, however
// the phone was held.
class PictureReader : public QImageReader {
public:
    explicit PictureReader(QIODevice* device);
    explicit PictureReader(const QString& file);

    QSize size() const;
    void fitInto(QSize most); // never larger than it is
    QImage read();

    // Null when it is no picture.
    static QImage imageIn(const QByteArray& data, QSize most = {});
    static bool isCutOff(const QByteArray& data); // it lacks its end; imageIn may be grey from there on

private:
    void keepWithinReason();
    QSize turned(QSize size) const; // between the file's rows and what is shown

    bool isIcon = false; // which the format doesn't tell any more once the size is known
};
