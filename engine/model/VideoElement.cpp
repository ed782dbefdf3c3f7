#include "engine/model/VideoElement.h"

#include "engine/model/PictureSize.h"

#include <cmath>

namespace engine {

namespace {

constexpr float videoEpsilon = 0.001f;

}

VideoElement::VideoElement(std::string source, std::string poster, float width, float height)
    : BoxElement(ElementType::Video),
      source(std::move(source)),
      width(width),
      height(height),
      poster(std::move(poster)) {}

void VideoElement::setFlags(bool withControls, bool autoplays, bool loops) {
    controls = withControls;
    autoplay = autoplays;
    loop = loops;
}

float VideoElement::getVideoWidth(float roomWidth, float roomHeight) {
    if (width <= 0) determineSize(roomWidth, roomHeight);
    return width;
}

float VideoElement::getVideoHeight(float roomWidth, float roomHeight) {
    if (height <= 0) determineSize(roomWidth, roomHeight);
    return height;
}

void VideoElement::determineSize(float roomWidth, float roomHeight) {
    if (width != 0 && height != 0) return;
    PictureSize natural = readPictureSize(poster, readThroughPlatform);
    if (widthFactor <= videoEpsilon || roomWidth <= videoEpsilon || roomHeight <= videoEpsilon) {
        width = static_cast<float>(natural.width);
        height = static_cast<float>(natural.height);
        return;
    }
    width = widthFactor * roomWidth;
    if (natural.width != 0) height = width / natural.width * natural.height;
}

void VideoElement::resetScaledSize() {
    if (std::abs(widthFactor) < videoEpsilon) return;
    width = 0;
    height = 0;
}

bool VideoElement::applyRelativePosition(const Rect& container, bool horizontal, bool vertical) {
    return applyStyledPosition(container, horizontal, vertical);
}

int VideoElement::getWeight(float imageFactor) {
    if (width == 0 && height == 0) determineSize(0, 0);
    return width > 0 && height > 0 ? weighPicture(width * height, imageFactor) : 1;
}

}
