/*
 * Recognises pictures by their first bytes, tells their size and decodes them through Qt into
 * premultiplied 32-bit images. For a size the cheapest way comes first: the svg tag of a drawing,
 * then the header of a PNG or JPEG read by hand, and only then Qt's reader. Decoding checks the
 * size and a photograph's passes before any pixel is read, since a small file can ask for much
 * memory and time. Pictures beyond the limit are refused, those above 16 million pixels are scaled
 * down, and damaged ones keep the rows that could be read.
 */
#include "engine/canvas/PictureDecoder.h"

#include "engine/canvas/PixelMemory.h"
#include "engine/text/Characters.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <cmath>
#include <libdeflate.h>
#include <optional>
#include <utility>
#include <vector>

#include <QBuffer>
#include <QImageReader>

namespace engine {

namespace {

using namespace std::string_view_literals;

constexpr double MaxPixels = 16e6;

// Qt's name of the format. Vector formats are not among them: they would need fonts of the platform.
const char* decoderNameOf(std::string_view bytes) {
    // The sv suffix keeps the zero bytes. Without it the starts of "ico" would end at their first
    // zero, be empty and match whatever comes.
    static constexpr struct {
        std::string_view start;
        const char* name;
    } known[] = {
        {"\x89PNG\r\n\x1A\n"sv, "png"}, {"\xFF\xD8\xFF"sv, "jpeg"}, {"GIF8"sv, "gif"}, {"BM"sv, "bmp"},
        {"\0\0\1\0"sv, "ico"},          {"\0\0\2\0"sv, "ico"}};
    for (auto& [start, name] : known)
        if (bytes.starts_with(start)) return name;
    constexpr size_t kind = 8; // behind the length
    if (bytes.starts_with("RIFF") && bytes.size() > kind && bytes.substr(kind).starts_with("WEBP"))
        return "webp";
    return nullptr;
}

// To draw it at any size, all of its points are read.
bool isHuge(QSize size, double most = 200e6) {
    // The product is taken as double, because 50,000 * 50,000 is already too much for an int.
    return static_cast<double>(size.width()) * size.height() > most;
}

struct Passes {
    int count = 0;
    bool areKept = false; // the whole picture lies in memory until the last one
};

// Behind a photograph's end phones may put a film.
Passes passesOf(std::string_view photograph) {
    Passes passes;
    // The caller has checked the first three bytes, so the subtraction can't wrap. The bound keeps
    // the four bytes from at readable, and npos ends the loop as well.
    for (size_t at = photograph.find('\xFF', 2); at < photograph.size() - 3;
         at = photograph.find('\xFF', at)) {
        const auto byte = [&](size_t place) { return static_cast<unsigned char>(photograph[at + place]); };
        const int kind = byte(1);
        if (kind == 0xD9) break;
        if (kind == 0xC2) passes.areKept = true;
        if (kind == 0xDA) ++passes.count;
        // These markers have no length behind them. FF 00, which stands for a plain FF inside the
        // compressed data, is passed over in the same way.
        const bool isAlone = kind <= 0x01 || (kind >= 0xD0 && kind <= 0xD8);
        // A length counts its own two bytes but not the marker: 00 10 moves on by 2 + 16 = 18.
        at += kind == 0xFF ? 1 : isAlone ? 2 : 2 + (byte(2) << 8 | byte(3));
    }
    return passes;
}

// Some ten passes are usual. A photograph of 10 kilobytes may ask for 30,000.
bool asksForTooMuch(std::string_view bytes, QSize size) {
    if (isHuge(size)) return true;
    if (!bytes.starts_with("\xFF\xD8\xFF")) return false;
    const Passes passes = passesOf(bytes);
    const double points = static_cast<double>(size.width()) * size.height();
    // The limits work together: 30 passes over 40 million points are within the first and the
    // last, but make 1.2e9 points to go through and are refused.
    return passes.count > 100 || passes.count * points > 1e9 || (passes.areKept && points > 50e6);
}

// The order of the members matters: buffer points to data, and reader is given buffer, so reader
// must be destroyed first. The bytes aren't copied and must outlive the object.
struct Source {
    QByteArray data;
    QBuffer buffer;
    QImageReader reader;

    explicit Source(std::string_view bytes)
        : data(QByteArray::fromRawData(bytes.data(), static_cast<qsizetype>(bytes.size()))), buffer(&data) {
        buffer.open(QIODevice::ReadOnly);
        // Only the decoder chosen by decoderNameOf is to run; with detection on, Qt might turn to
        // another one.
        reader.setAutoDetectImageFormat(false);
        reader.setFormat(decoderNameOf(bytes));
        reader.setDevice(&buffer);
        // Reading applies the noted turn, but the reader's size and scaled size are those of the
        // picture as stored. That is why the users of isTurned swap width and height themselves.
        reader.setAutoTransform(true);
    }

    // Whether a photograph's rows are shown as its columns.
    bool isTurned() const { return reader.transformation() & QImageIOHandler::TransformationRotate90; }
};

// What stands before it are declarations and remarks.
std::string_view findDrawingTag(std::string_view bytes) {
    constexpr size_t longestStart = 16 << 10;
    const size_t first = bytes.substr(0, 64).find_first_not_of("\xEF\xBB\xBF \t\r\n");
    if (first == bytes.npos || bytes[first] != '<') return {};
    // The tag must begin within the first 16 kilobytes, so a long text isn't searched to its end
    // for it. Its closing bracket may lie further on and isn't part of the result.
    const size_t tag = bytes.substr(0, longestStart).find("<svg");
    const size_t end = tag == bytes.npos ? tag : bytes.find('>', tag);
    // A drawing inside a web page doesn't make the page a drawing.
    const bool isPage = bytes.substr(0, tag).find("<html") != bytes.npos;
    return end == bytes.npos || isPage ? std::string_view() : bytes.substr(tag, end - tag);
}

std::string_view attributeOf(std::string_view tag, std::string_view name) {
    // A match counts only with white space before it and an equals sign and a quote right behind,
    // so "width" isn't found in "stroke-width". The tag must begin with its bracket, otherwise a
    // match at 0 would read the character before it. Without a closing quote the value is the rest
    // of the tag.
    for (size_t at = tag.find(name); at != tag.npos; at = tag.find(name, at + 1)) {
        const size_t quote = at + name.size() + 1;
        const bool isWhole = std::string_view(" \t\r\n").find(tag[at - 1]) != tag.npos &&
                             quote < tag.size() && tag[quote - 1] == '=' &&
                             (tag[quote] == '"' || tag[quote] == '\'');
        if (isWhole) return tag.substr(quote + 1, tag.find(tag[quote], quote + 1) - quote - 1);
    }
    return {};
}

// In pixels; 0 for a part of the room around it.
float drawnLength(std::string_view text) {
    // "2.54cm" gives 96 pixels, and "100%" gives 0, which drawingSizeOf treats like a missing
    // length. A number without a unit is in pixels already.
    static constexpr std::pair<std::string_view, float> units[] = {
        {"%", 0},   {"pt", 96 / 72.0f}, {"mm", 96 / 25.4f}, {"cm", 96 / 2.54f},
        {"in", 96}, {"pc", 16},         {"em", 16}};
    const float number = stringToFloat(text);
    for (const auto& [unit, pixels] : units)
        if (trimWhiteSpace(text).ends_with(unit)) return number * pixels;
    return number;
}

QSize drawingSizeOf(std::string_view tag) {
    constexpr float largest = 10000;
    float width = drawnLength(attributeOf(tag, "width")), height = drawnLength(attributeOf(tag, "height"));
    std::vector<float> viewed;
    std::string box(attributeOf(tag, "viewBox"));
    std::ranges::replace_if(
        box, [](char c) { return c == ',' || isWhiteSpace(static_cast<unsigned char>(c)); }, ' ');
    for (std::string_view part : splitString(box, " "))
        viewed.push_back(stringToFloat(part));
    const bool hasShape = viewed.size() == 4 && viewed[2] > 0 && viewed[3] > 0;
    const float shape = hasShape ? viewed[2] / viewed[3] : 2;
    // The sides are completed in this order, so that one given side sets the other by the shape. A
    // width of 200 with a viewBox of 400 by 100 gives a height of 200 / 4 = 50; a tag that tells
    // nothing gives 300 by 150.
    if (width <= 0 && height <= 0) width = hasShape ? viewed[2] : 300;
    if (width <= 0) width = height * shape;
    if (height <= 0) height = width / shape;
    const auto whole = [&](float length) { return static_cast<int>(std::clamp(length, 1.0f, largest)); };
    return {whole(width), whole(height)};
}

int numberIn(std::string_view bytes, size_t at, size_t length, bool isReversed = false) {
    // A caller may ask beyond the end: it gets 0, or the number made of the bytes that are left.
    if (at >= bytes.size()) return 0;
    std::string part(bytes.substr(at, length));
    if (isReversed) std::ranges::reverse(part);
    unsigned value = 0;
    for (const char byte : part)
        value = value << 8 | static_cast<unsigned char>(byte);
    return static_cast<int>(value);
}

// Phones note how they were held, and leave the photograph as it was taken.
bool tellsOfATurn(std::string_view note) {
    constexpr size_t start = 6, entrySize = 12; // of the table behind "Exif"
    constexpr int orientation = 0x112;
    if (!note.starts_with("Exif")) return false;
    const std::string_view table = note.substr(std::min(start, note.size()));
    const bool isReversed = table.starts_with("II");
    const auto number = [&](size_t at, size_t length) { return numberIn(table, at, length, isReversed); };
    // The table begins with a count of two bytes. As entry isn't moved past it, the tag of a
    // record lies at entry + 2 and its value at entry + 10. Values from 5 to 8 are the turns that
    // swap rows and columns.
    size_t entry = static_cast<unsigned>(number(4, 4));
    for (int left = number(entry, 2); left > 0 && entry < table.size(); --left, entry += entrySize)
        if (number(entry + 2, 2) == orientation) return number(entry + 10, 2) >= 5;
    return false;
}

// What nearly all pictures say at their start. To load a decoder for it takes as long as to lay out some
// pages. Nothing for the rest, which a decoder knows; an empty size where the photograph is cut off.
std::optional<QSize> findStatedSize(std::string_view bytes) {
    const auto number = [&](size_t at, size_t length) { return numberIn(bytes, at, length); };
    constexpr size_t header = 12, headerSize = 17;
    if (bytes.starts_with("\x89PNG") && bytes.substr(std::min(header, bytes.size())).starts_with("IHDR") &&
        bytes.size() >= header + headerSize + 4) {
        // The sum covers the header's name and its 13 bytes, from 12 to 28, and stands at 29. When
        // it doesn't match, the question goes on to Qt's reader.
        const auto sum = static_cast<int>(libdeflate_crc32(0, bytes.data() + header, headerSize));
        const QSize size(number(header + 4, 4), number(header + 8, 4));
        return sum == number(header + headerSize, 4) && !size.isEmpty() ? std::optional(size) : std::nullopt;
    }
    if (!bytes.starts_with("\xFF\xD8\xFF")) return std::nullopt;
    constexpr size_t longestStart = 9;
    size_t at = 2;
    bool isTurned = false;
    // Walks over the notes and tables before the frame, whose height stands at 5 and width at 7
    // behind the marker's start; hence the nine bytes that must be there.
    while (at + longestStart <= bytes.size()) {
        const int kind = number(at, 2);
        const bool isFrame = kind >= 0xFFC0 && kind <= 0xFFC2;
        const bool isNote = kind >= 0xFFE0 && kind <= 0xFFFE;
        const bool isTable = kind == 0xFFDB || kind == 0xFFC4 || kind == 0xFFDD;
        const QSize size(number(at + 7, 2), number(at + 5, 2));
        if (isFrame && !size.isEmpty()) return isTurned ? size.transposed() : size;
        // Other markers, and a frame without a size, are left to Qt's reader.
        if (!isNote && !isTable) return std::nullopt;
        const auto length = static_cast<size_t>(number(at + 2, 2));
        if (kind == 0xFFE1) isTurned = isTurned || tellsOfATurn(bytes.substr(at + 4, length));
        at += 2 + length;
    }
    // This is an answer, not a missing one: pictureSizeOf returns the empty size without loading a
    // decoder.
    return QSize();
}

// A book may ask for any size; memory is ours.
QSize withinReason(QSize size) {
    // The root spreads the reduction over both sides: 8000 by 8000 has four times the pixels
    // allowed, so each side is halved to 4000.
    double pixels = static_cast<double>(size.width()) * size.height();
    return pixels <= MaxPixels ? size : size * std::sqrt(MaxPixels / pixels);
}

// The rows before the place where a picture is cut off or damaged; the others stay empty.
QImage readSoundRows(std::string_view bytes) {
    constexpr size_t readAtOnce = 8192; // by the decoder of PNG, which makes nothing of a smaller rest
    const std::string padded = std::string(bytes) + std::string(readAtOnce, '\0');
    Source source(padded);
    const QSize size = source.reader.size();
    if (size.isEmpty() || withinReason(size) != size) return {};
    QImage image(size, source.reader.imageFormat());
    // The rows that aren't reached keep this filling, so it must be done before reading.
    image.fill(image.hasAlphaChannel() ? Qt::transparent : Qt::white);
    // The reader writes into an image of the right size and format and otherwise makes its own.
    // The same address afterwards shows that the rows are in this one. The result of read is
    // ignored, since it fails for damaged pictures.
    const uchar* const filled = image.constBits();
    source.reader.read(&image);
    return image.constBits() == filled ? image : QImage();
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
    // WebP ends here too, although decodePicture can read it.
    return PictureFormat::Unknown;
}

bool isDrawingFile(std::string_view bytes) { return !findDrawingTag(bytes).empty(); }

QSize pictureSizeOf(std::string_view bytes) {
    if (const std::string_view tag = findDrawingTag(bytes); !tag.empty()) return drawingSizeOf(tag);
    if (!decoderNameOf(bytes)) return {};
    if (const auto stated = findStatedSize(bytes)) return isHuge(*stated) ? QSize() : *stated;
    Source source(bytes);
    const QSize size = source.reader.size();
    // When the header tells no size, the whole picture is decoded for it. The turn is already
    // applied then, so nothing is swapped.
    if (size.isEmpty()) return source.reader.read().size();
    if (isHuge(size)) return {};
    return source.isTurned() ? size.transposed() : size;
}

QImage decodePicture(std::string_view bytes, int width, int height) {
    if (!decoderNameOf(bytes)) return {};
    Source source(bytes);
    const QSize natural = source.reader.size();
    const PictureFormat format = pictureFormatOf(bytes);
    if (asksForTooMuch(bytes, natural)) return {};
    const bool liesThereThrice = format != PictureFormat::Gif && source.reader.supportsAnimation();
    if (liesThereThrice && isHuge(natural, 10e6)) return {};
    // Scaling comes before the turn: a turned photograph wanted at 300 by 400 is asked for at 400
    // by 300.
    const QSize asked = source.isTurned() ? QSize(height, width) : QSize(width, height);
    const QSize wanted = withinReason(asked.isEmpty() ? natural : asked);
    const bool isScaled = wanted.isValid() && wanted != natural;
    const bool readerScales = source.reader.supportsOption(QImageIOHandler::ScaledSize);
    if (isScaled && readerScales) source.reader.setScaledSize(wanted);
    QImage image;
    if (wanted == natural && source.reader.imageFormat() == QImage::Format_RGB32)
        image = makeImageToFill(natural, QImage::Format_RGB32);
    const bool isSound = source.reader.read(&image);
    if (!isSound) image = readSoundRows(bytes);
    if (image.isNull()) return {};
    // Qt scales points whose colour has a number without asking whether the file has that many colours.
    if (image.format() <= QImage::Format_Indexed8) image.setColorCount(1 << image.depth());
    const bool isIcon = format == PictureFormat::Ico; // may hold more than it says
    // Rescued rows have the natural size, so they are scaled here even when the reader can scale.
    if ((isScaled || isIcon) && (!readerScales || !isSound))
        image = image.scaled(wanted, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    // Opaque pixels are the same in both formats.
    if (image.format() == QImage::Format_RGB32)
        image.reinterpretAsFormat(QImage::Format_ARGB32_Premultiplied);
    return std::move(image).convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

}
