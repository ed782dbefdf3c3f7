#include "platform/core/PictureReader.h"

#include <QBuffer>

namespace {
// A photograph comes in some ten passes over all its pixels. One of 10 kilobytes may ask for 30,000.
bool hasEndlessPasses(QIODevice& photograph) {
    constexpr int mostPasses = 100;
    return photograph.peek(photograph.size()).count("\xFF\xDA") > mostPasses;
}
}

PictureReader::PictureReader(QIODevice* device) : QImageReader(device) { refuseWhatTakesHours(); }
PictureReader::PictureReader(const QString& file) : QImageReader(file) { refuseWhatTakesHours(); }

void PictureReader::refuseWhatTakesHours() {
    static const QByteArrayList pixels{"png", "jpeg", "gif", "bmp", "ico", "webp"};
    setDecideFormatFromContent(true);
    const QByteArray kind = format();
    if (!pixels.contains(kind) || (kind == "jpeg" && hasEndlessPasses(*device()))) setDevice(nullptr);
}

QImage PictureReader::imageIn(const QByteArray& data) {
    QBuffer buffer;
    buffer.setData(data);
    return PictureReader(&buffer).read();
}

bool PictureReader::isCutOff(const QByteArray& data) {
    static const QList<std::pair<QByteArray, QByteArray>> kinds{
        {"\xFF\xD8", "\xFF\xD9"}, {"GIF8", ";"}, {"\x89PNG", "IEND"}};
    const QByteArray end = data.right(16);
    return std::ranges::any_of(
        kinds, [&](const auto& kind) { return data.startsWith(kind.first) && !end.contains(kind.second); });
}
