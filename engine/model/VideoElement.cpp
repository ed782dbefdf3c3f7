/*
 * Works out how large a video is shown, from its declared size, its share of the room or its
 * poster, and what it weighs in a reading amount. Both declared sides must be positive to count;
 * otherwise the poster is read for its size.
 */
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
    const bool hasRoom = roomWidth > videoEpsilon && roomHeight > videoEpsilon;
    const bool hasShape = natural.width > 0 && natural.height > 0, hasFactor = widthFactor > videoEpsilon;
    // Without room a share has nothing to be a share of, so the poster's own size is the answer,
    // even when that is empty.
    if (!hasRoom || (hasShape && !hasFactor))
        return {static_cast<float>(natural.width), static_cast<float>(natural.height)};
    // Without a poster nothing tells its shape before it plays, and it has to be tapped for that.
    const PictureSize shape = hasShape ? natural : PictureSize{16, 9};
    // Half of a room 800 wide gives 400, and at 16 to 9 a height of 225. The room's height does
    // not limit it.
    const float shown = hasFactor ? widthFactor * roomWidth : roomWidth;
    return {shown, shown / static_cast<float>(shape.width) * static_cast<float>(shape.height)};
}

int VideoElement::weigh(float factor) const {
    // No room is passed, so the weight does not depend on the page. A video without a size weighs
    // as much as one character.
    const Size size = getSize();
    return size.width > 0 && size.height > 0 ? weighPicture(size.width * size.height, factor) : 1;
}

}
