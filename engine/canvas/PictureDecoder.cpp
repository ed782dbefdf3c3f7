#include "engine/canvas/PictureDecoder.h"

#include "engine/canvas/PixelMemory.h"

#include <cmath>

#include <QBuffer>
#include <QImageReader>

namespace engine {

namespace {

using namespace std::string_view_literals;

constexpr double MaxPixels = 16e6;

// Qt's name of the format. Vector formats are not among them: they would need fonts of the platform.
const char* decoderNameOf(std::string_view bytes) {
    static constexpr struct {
        std::string_view start;
        const char* name;
    } known[] = {
        {"\x89PNG\r\n\x1A\n"sv, "png"}, {"\xFF\xD8\xFF"sv, "jpeg"}, {"GIF8"sv, "gif"}, {"BM"sv, "bmp"},
        {"\0\0\1\0"sv, "ico"},          {"\0\0\2\0"sv, "ico"}};
    for (auto& [start, name] : known)
        if (bytes.starts_with(start)) return name;
    if (bytes.starts_with("RIFF") && bytes.substr(0, 16).substr(8, 4) == "WEBP") return "webp";
    return nullptr;
}

struct Source {
    QByteArray data;
    QBuffer buffer;
    QImageReader reader;

    explicit Source(std::string_view bytes)
        : data(QByteArray::fromRawData(bytes.data(), static_cast<qsizetype>(bytes.size()))), buffer(&data) {
        buffer.open(QIODevice::ReadOnly);
        reader.setAutoDetectImageFormat(false);
        reader.setFormat(decoderNameOf(bytes));
        reader.setDevice(&buffer);
    }
};

// A book may ask for any size; memory is ours.
QSize withinReason(QSize size) {
    double pixels = static_cast<double>(size.width()) * size.height();
    return pixels <= MaxPixels ? size : size * std::sqrt(MaxPixels / pixels);
}

}

PictureFormat pictureFormatOf(std::string_view bytes) {
    const char* decoder = decoderNameOf(bytes);
    std::string_view name = decoder ? decoder : "";
    if (name == "bmp") return PictureFormat::Bmp;
    if (name == "gif") return PictureFormat::Gif;
    if (name == "ico") return PictureFormat::Ico;
    if (name == "jpeg") return PictureFormat::Jpeg;
    if (name == "png") return PictureFormat::Png;
    return PictureFormat::Unknown;
}

QSize pictureSizeOf(std::string_view bytes) {
    if (!decoderNameOf(bytes)) return {};
    Source source(bytes);
    QSize size = source.reader.size();
    return !size.isEmpty() ? size : source.reader.read().size();
}

QImage decodePicture(std::string_view bytes, int width, int height) {
    if (!decoderNameOf(bytes)) return {};
    Source source(bytes);
    QSize natural = source.reader.size();
    QSize wanted = withinReason(width > 0 && height > 0 ? QSize(width, height) : natural);
    if (wanted.isValid() && wanted != natural) source.reader.setScaledSize(wanted);
    QImage image;
    if (wanted == natural && source.reader.imageFormat() == QImage::Format_RGB32)
        image = makeImageToFill(natural, QImage::Format_RGB32);
    if (!source.reader.read(&image)) return {};
    // Opaque pixels are the same in both formats.
    if (image.format() == QImage::Format_RGB32)
        image.reinterpretAsFormat(QImage::Format_ARGB32_Premultiplied);
    return std::move(image).convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

}
