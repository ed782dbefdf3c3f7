#include "engine/model/PictureSize.h"

#include "engine/book/BookResources.h"

namespace engine {

PictureSize readPictureSize(const std::string& path, bool throughPlatform) {
    PictureStore& pictures = BookResources::getInstance().getPictures();
    PictureExtent size = pictures.naturalSize(path, throughPlatform);
    if (size.width == 0 || size.height == 0) size = pictures.naturalSize(path, !throughPlatform);
    return {size.width, size.height};
}

int weighPicture(double area, float factor) {
    constexpr double areaOfOneCharacter = 1837.5;
    return static_cast<int>(static_cast<float>(static_cast<int>(area / areaOfOneCharacter + 1)) * factor);
}

}
