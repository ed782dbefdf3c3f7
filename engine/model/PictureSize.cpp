/*
 * Asks the open book's pictures for a size, and turns an area into a count of characters.
 */
#include "engine/model/PictureSize.h"

#include "engine/book/BookResources.h"

namespace engine {

PictureSize readPictureSize(const std::string& path, bool throughPlatform) {
    return BookResources::getInstance().getPictures().naturalSize(path, throughPlatform);
}

int weighPicture(double area, float factor) {
    constexpr double areaOfOneCharacter = 1837.5;
    // Rounds down twice: an area of 3675 makes 3 characters, and a factor of 0.5 leaves 1.
    return static_cast<int>(static_cast<float>(static_cast<int>(area / areaOfOneCharacter + 1)) * factor);
}

}
