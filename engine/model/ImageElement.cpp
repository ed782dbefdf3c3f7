#include "engine/model/ImageElement.h"

#include "engine/model/PictureSize.h"
#include "engine/text/Numbers.h"
#include "engine/text/Paths.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float imageEpsilon = 0.001f;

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

std::string_view withoutBraces(std::string_view text) {
    size_t first = text.find_first_not_of("{}");
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of("{}") - first + 1);
}

}

ImageElement::ImageElement(int width, int height, std::string source, std::string altText,
                           std::string_view cutText)
    : BoxElement(ElementType::Image),
      width(width),
      height(height),
      source(std::move(source)),
      altText(std::move(altText)),
      cuts(parseCuts(cutText)),
      format(formatOf(this->source)) {}

ImageElement::ImageElement(const ImageElement& other)
    : BoxElement(other),
      shownWidth(other.shownWidth),
      shownHeight(other.shownHeight),
      width(other.width),
      height(other.height),
      source(other.source),
      altText(other.altText),
      readThroughPlatform(other.readThroughPlatform),
      widthFactor(other.widthFactor),
      heightFactor(other.heightFactor),
      cuts(other.cuts),
      format(other.format) {}

int ImageElement::getImageWidth(ImagePlacement placement, float roomWidth, float roomHeight) {
    if (width <= 0) determineSize(placement, roomWidth, roomHeight);
    return width;
}

int ImageElement::getImageHeight(ImagePlacement placement, float roomWidth, float roomHeight) {
    if (height <= 0) determineSize(placement, roomWidth, roomHeight);
    return height;
}

void ImageElement::determineSize(ImagePlacement placement, float roomWidth, float roomHeight) {
    if (width != 0 && height != 0) return;
    PictureSize natural = readPictureSize(source, readThroughPlatform);
    if (placement == ImagePlacement::FullScreen &&
        chooseCut(natural.width, natural.height, roomWidth, roomHeight))
        return;
    if (widthFactor <= imageEpsilon || roomWidth <= imageEpsilon || roomHeight <= imageEpsilon) {
        width = natural.width;
        height = natural.height;
        return;
    }
    width = static_cast<int>(widthFactor * roomWidth);
    if (height != 0) return;
    if (std::abs(heightFactor) >= imageEpsilon)
        height = static_cast<int>(heightFactor * roomHeight);
    else if (natural.width > 0)
        height = static_cast<int>(static_cast<float>(width) / natural.width * natural.height);
}

void ImageElement::resetScaledSize() {
    if (std::abs(widthFactor) < imageEpsilon) return;
    width = 0;
    height = 0;
}

bool ImageElement::isEnlarged() const { return shownWidth > width && shownHeight > height; }

bool ImageElement::isMagnified() const {
    return (width > 0 && shownWidth >= 2.0f * width) || (height > 0 && shownHeight >= 2.0f * height);
}

bool ImageElement::chooseCut(int naturalWidth, int naturalHeight, float roomWidth, float roomHeight) {
    cutChosen = false;
    if (cuts.empty() || roomHeight <= 0) return false;
    if (naturalWidth == 0 || naturalHeight == 0) {
        PictureSize natural = readPictureSize(source, readThroughPlatform);
        naturalWidth = natural.width;
        naturalHeight = natural.height;
    }
    float shape = roomWidth / roomHeight;
    chosenCut =
        *std::ranges::min_element(cuts, {}, [=](const Cut& cut) { return std::abs(cut.aspect - shape); });
    cutNaturalWidth = naturalWidth;
    cutNaturalHeight = naturalHeight;
    cutChosen = true;
    return true;
}

// "4:3;0,0;100,75|0,0;50,50": parts of the picture, each with the shape of the screens that it is meant for.
std::vector<ImageElement::Cut> ImageElement::parseCuts(std::string_view text) {
    std::vector<Cut> cuts;
    for (std::string_view entry : splitString(text, "|")) {
        auto parts = splitString(withoutBraces(trimWhiteSpace(entry)), ";");
        if (parts.size() != 2 && parts.size() != 3) continue;
        Cut cut{0, {}};
        if (parts.size() == 3) {
            Point shape = parsePair(parts[0], ':');
            if (shape.y != 0) cut.aspect = shape.x / shape.y;
        }
        Point first = parsePair(parts[parts.size() - 2], ',');
        Point second = parsePair(parts.back(), ',');
        cut.rect = {first.x, first.y, second.x, second.y};
        cuts.push_back(cut);
    }
    return cuts;
}

bool ImageElement::isSame(const BaseElement& other) const {
    return other.getType() == ElementType::Image &&
           equalsIgnoreCase(stripBookPathPrefix(source),
                            stripBookPathPrefix(static_cast<const ImageElement&>(other).source));
}

bool ImageElement::applyRelativePosition(const Rect& container, bool horizontal, bool vertical) {
    return applyStyledPosition(container, horizontal, vertical);
}

int ImageElement::getWeight(float imageFactor) {
    if (width == 0 && height == 0) determineSize(ImagePlacement::Inline, 0, 0);
    if (width < 1 || height < 1) return 1;
    return weighPicture(static_cast<double>(width) * height, imageFactor);
}

}
