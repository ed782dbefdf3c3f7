#include "platform/core/PictureReader.h"

#include <QBuffer>

#include <cmath>

namespace {
double pointsIn(QSize size) { return double(size.width()) * size.height(); }

struct Passes {
    int count = 0;
    bool areKept = false; // the whole picture lies in memory until the last one
};

// Behind a photograph's end phones may put a film.
Passes passesOf(const QByteArray& photograph) {
    Passes passes;
    for (qsizetype at = photograph.indexOf('\xFF', 2); at >= 0 && at < photograph.size() - 3;
         at = photograph.indexOf('\xFF', at)) {
        const auto byte = [&](int place) { return uchar(photograph[at + place]); };
        const int kind = byte(1);
        if (kind == 0xD9) break;
        if (kind == 0xC2) passes.areKept = true;
        if (kind == 0xDA) ++passes.count;
        const bool isAlone = kind <= 0x01 || (kind >= 0xD0 && kind <= 0xD8);
        at += kind == 0xFF ? 1 : isAlone ? 2 : 2 + (byte(2) << 8 | byte(3));
    }
    return passes;
}

// Some ten passes are usual. A photograph of 10 kilobytes may ask for 30,000.
bool asksForTooMuch(double points, const Passes& passes) {
    return points > 200e6 || passes.count > 100 || passes.count * points > 1e9 ||
           (passes.areKept && points > 50e6);
}

// Several screens, or a long strip as wide as one.
QSize largestShown(QSize size) {
    constexpr double mostPoints = 8e6, mostInStrip = 40e6, screenWidth = 1200;
    const double narrowest = std::min(size.width(), size.height());
    const double part = std::max(std::sqrt(mostPoints / pointsIn(size)),
                                 std::min(screenWidth / narrowest, std::sqrt(mostInStrip / pointsIn(size))));
    return part < 1 ? (size * part).expandedTo({1, 1}) : size;
}
}

PictureReader::PictureReader(QIODevice* device) : QImageReader(device) { keepWithinReason(); }
PictureReader::PictureReader(const QString& file) : QImageReader(file) { keepWithinReason(); }

void PictureReader::keepWithinReason() {
    static const QByteArrayList pixels{"png", "jpeg", "gif", "bmp", "ico", "webp"};
    setDecideFormatFromContent(true);
    setAutoTransform(true);
    const QByteArray kind = format();
    if (!pixels.contains(kind)) return setDevice(nullptr);
    isIcon = kind == "ico";
    const QSize natural = QImageReader::size();
    const bool liesThereThrice = kind == "webp" && supportsAnimation(); // in memory, while it is read
    if (liesThereThrice && pointsIn(natural) > 10e6) return setDevice(nullptr);
    const Passes passes = kind == "jpeg" ? passesOf(device()->peek(device()->size())) : Passes();
    if (asksForTooMuch(pointsIn(natural), passes)) return setDevice(nullptr);
    if (const QSize shown = largestShown(natural); shown != natural) setScaledSize(shown);
}

QSize PictureReader::turned(QSize size) const {
    return transformation() & QImageIOHandler::TransformationRotate90 ? size.transposed() : size;
}

QSize PictureReader::size() const { return turned(QImageReader::size()); }

void PictureReader::fitInto(QSize most) {
    const QSize natural = QImageReader::size();
    const QSize fitted = natural.scaled(turned(most), Qt::KeepAspectRatio).expandedTo({1, 1});
    const QSize current = scaledSize().isValid() ? scaledSize() : natural;
    if (fitted.width() < current.width() || fitted.height() < current.height()) setScaledSize(fitted);
}

// Qt draws and scales points whose colour has a number without asking whether the file has that many colours.
// An icon may hold a larger picture than it says: then that is shown as large as it said.
QImage PictureReader::read() {
    const QSize wanted = isIcon && !scaledSize().isValid() ? size() : scaledSize();
    const bool scalesItself = supportsOption(QImageIOHandler::ScaledSize);
    if (!scalesItself) setScaledSize({});
    QImage image = QImageReader::read();
    if (!scalesItself) setScaledSize(wanted);
    const bool hasNumbers = image.format() <= QImage::Format_Indexed8 && !image.isNull();
    if (hasNumbers) image.setColorCount(1 << image.depth());
    if (scalesItself || !wanted.isValid() || image.isNull()) return image;
    return image.scaled(wanted, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
}

QImage PictureReader::imageIn(const QByteArray& data, QSize most) {
    QBuffer buffer;
    buffer.setData(data);
    PictureReader reader(&buffer);
    if (!most.isEmpty()) reader.fitInto(most);
    return reader.read();
}

bool PictureReader::isCutOff(const QByteArray& data) {
    static const QList<std::pair<QByteArray, QByteArray>> kinds{
        {"\xFF\xD8", "\xFF\xD9"}, {"GIF8", ";"}, {"\x89PNG", "IEND"}};
    const QByteArray end = data.right(16);
    return std::ranges::any_of(
        kinds, [&](const auto& kind) { return data.startsWith(kind.first) && !end.contains(kind.second); });
}
