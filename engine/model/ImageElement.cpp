/*
 * Works out how large a picture is to be, which part of it suits a page and whether a place
 * stretches it. The constructor derives the format and the cuts once from the texts it gets, while
 * the picture's own size is read whenever a method needs it. isEnlarged, isMagnified and weigh
 * build on getSize, which prefers a given size; isReadable and findCut ask the picture itself.
 */
#include "engine/model/ImageElement.h"

#include "engine/model/PictureSize.h"
#include "engine/text/Numbers.h"
#include "engine/text/Paths.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// Rooms and height factors below this count as none.
constexpr float imageEpsilon = 0.001f;

// Goes by the ending alone, in any case of letters. Without a dot, rfind gives npos, npos + 1 is
// 0, and the whole source is compared.
ImageFormat formatOf(std::string_view source) {
    std::string extension = toLowerCase(source.substr(source.rfind('.') + 1));
    if (extension == "png") return ImageFormat::Png;
    if (extension == "bmp") return ImageFormat::Bmp;
    if (extension == "tif" || extension == "tiff") return ImageFormat::Tiff;
    if (extension == "gif") return ImageFormat::Gif;
    return ImageFormat::Other;
}

// "12,34" or "4:3"; what is no whole number reads as 0.
Point parsePair(std::string_view text, char separator) {
    size_t middle = text.find(separator);
    if (middle == std::string_view::npos) return {static_cast<float>(stringToInt(text)), 0};
    return {static_cast<float>(stringToInt(text.substr(0, middle))),
            static_cast<float>(stringToInt(text.substr(middle + 1)))};
}

// Strips braces at both ends only: "{0,0;50,50}" becomes "0,0;50,50".
std::string_view withoutBraces(std::string_view text) {
    size_t first = text.find_first_not_of("{}");
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of("{}") - first + 1);
}

}

// The format is taken from this->source because the parameter of that name has been moved from by
// then. The member source must therefore be declared before format.
ImageElement::ImageElement(int width, int height, std::string source, std::string altText,
                           std::string_view cutText)
    : ObjectElement(ElementType::Image),
      width(width),
      height(height),
      source(std::move(source)),
      altText(std::move(altText)),
      cuts(parseCuts(cutText)),
      format(formatOf(this->source)) {}

PictureSize ImageElement::getSize(float roomWidth, float roomHeight) const {
    // Only a full pair of given sides counts here; with one of them 0, the picture's own size or
    // the room decides.
    if (width != 0 && height != 0) return {width, height};
    const PictureSize natural = readPictureSize(source, readThroughPlatform);
    if (!isShareOfRoom() || roomWidth <= imageEpsilon || roomHeight <= imageEpsilon) return natural;
    // The height comes from the first of these that is there: the given height, the share of the
    // room, the picture's own proportions. Half of a room 600 wide is 300, so a picture of 400 by
    // 200 gets 300 / 400 * 200 = 150.
    PictureSize size{static_cast<int>(widthFactor * roomWidth), height};
    if (size.height != 0) return size;
    if (std::abs(heightFactor) >= imageEpsilon)
        size.height = static_cast<int>(heightFactor * roomHeight);
    else if (natural.width > 0)
        size.height = static_cast<int>(static_cast<float>(size.width) / natural.width * natural.height);
    return size;
}

bool ImageElement::isReadable() const { return readPictureSize(source, readThroughPlatform).width > 0; }

// Both sides must exceed the picture's own, whereas isMagnified needs just one side at twice its
// own or more. A picture of 100 by 50 in a place of 300 by 150 at scale 2 covers 150 by 75:
// enlarged, but not magnified.
bool ImageElement::isEnlarged(const Rect& place, float scale) const {
    const PictureSize own = getSize();
    return !isShareOfRoom() && std::lround(place.width() / scale) > own.width &&
           std::lround(place.height() / scale) > own.height;
}

bool ImageElement::isMagnified(const Rect& place, float scale) const {
    const PictureSize own = getSize();
    // Without the check for 0, a picture of unknown size would pass as magnified, since 0 >= 2 * 0
    // holds.
    if (isShareOfRoom() || own.width <= 0 || own.height <= 0) return false;
    return std::lround(place.width() / scale) >= 2 * own.width ||
           std::lround(place.height() / scale) >= 2 * own.height;
}

std::optional<ImageElement::Cut> ImageElement::findCut(float pageWidth, float pageHeight) const {
    if (cuts.empty() || pageHeight <= 0) return std::nullopt;
    const float shape = pageWidth / pageHeight;
    // A page of 600 by 800 has the shape 0.75, so a cut for 0.5 wins over one for 4:3. Of equally
    // near ones the first wins.
    const NamedCut& nearest = *std::ranges::min_element(
        cuts, {}, [=](const NamedCut& cut) { return std::abs(cut.aspect - shape); });
    if (nearest.rect.width() == 0 || nearest.rect.height() == 0) return std::nullopt; // misspelt
    return Cut{nearest.rect, readPictureSize(source, readThroughPlatform)};
}

// "4:3;0,0;100,75|0,0;50,50": parts of the picture, each with the shape of the screens that it is meant for.
std::vector<ImageElement::NamedCut> ImageElement::parseCuts(std::string_view text) {
    std::vector<NamedCut> cuts;
    for (std::string_view entry : splitString(text, "|")) {
        auto parts = splitString(withoutBraces(trimWhiteSpace(entry)), ";");
        if (parts.size() != 2 && parts.size() != 3) continue;
        NamedCut cut{0, {}};
        if (parts.size() == 3) {
            Point shape = parsePair(parts[0], ':');
            // A cut without a usable shape keeps the aspect 0, and so suits narrow pages best.
            if (shape.y != 0) cut.aspect = shape.x / shape.y;
        }
        // Counted from the end, since the shape in front may be left out.
        Point first = parsePair(parts[parts.size() - 2], ',');
        Point second = parsePair(parts.back(), ',');
        cut.rect = {first.x, first.y, second.x, second.y};
        cuts.push_back(cut);
    }
    return cuts;
}

// The other object must be an image too, as the cast doesn't check it. Only the sources are
// compared, not sizes or cuts.
bool ImageElement::isSameObject(const ObjectElement& other) const {
    return equalsIgnoreCase(stripBookPathPrefix(source),
                            stripBookPathPrefix(static_cast<const ImageElement&>(other).source));
}

int ImageElement::weigh(float factor) const {
    const PictureSize size = getSize();
    if (size.width < 1 || size.height < 1) return 1;
    // Multiplied as double, because large sides could overflow an int: 100,000 by 100,000 is
    // 10,000,000,000.
    return weighPicture(static_cast<double>(size.width) * size.height, factor);
}

}
