#include "platform/core/PictureReader.h"

#include <QBuffer>

PictureReader::PictureReader(QIODevice* device) : QImageReader(device) { refuseDrawings(); }
PictureReader::PictureReader(const QString& file) : QImageReader(file) { refuseDrawings(); }

void PictureReader::refuseDrawings() {
    static const QByteArrayList pixels{"png", "jpeg", "gif", "bmp", "ico", "webp"};
    setDecideFormatFromContent(true);
    if (!pixels.contains(format())) setDevice(nullptr);
}

QImage PictureReader::imageIn(const QByteArray& data) {
    QBuffer buffer;
    buffer.setData(data);
    return PictureReader(&buffer).read();
}
