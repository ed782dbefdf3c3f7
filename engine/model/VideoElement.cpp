#include "engine/model/VideoElement.h"

#include "engine/model/PictureSize.h"

namespace engine {

namespace {

constexpr float videoEpsilon = 0.001f;

}

VideoElement::VideoElement(std::string source, std::string poster, float width, float height)
    : ObjectElement(ElementType::Video),
      source(std::move(source)),
      width(width),
      height(height),
      poster(std::move(poster)) {}

void VideoElement::setFlags(bool withControls, bool autoplays, bool loops) {
    controls = withControls;
    autoplay = autoplays;
    loop = loops;
}

Size VideoElement::getSize(float roomWidth, float roomHeight) const {
    if (width > 0 && height > 0) return {width, height};
    const PictureSize natural = readPictureSize(poster, readThroughPlatform);
    if (widthFactor <= videoEpsilon || roomWidth <= videoEpsilon || roomHeight <= videoEpsilon)
        return {static_cast<float>(natural.width), static_cast<float>(natural.height)};
    Size size{widthFactor * roomWidth, 0};
    if (natural.width != 0) size.height = size.width / natural.width * natural.height;
    return size;
}

int VideoElement::weigh(float factor) const {
    const Size size = getSize();
    return size.width > 0 && size.height > 0 ? weighPicture(size.width * size.height, factor) : 1;
}

}
