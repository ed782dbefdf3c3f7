#include "engine/model/PictureSize.h"

#include "engine/draw/IBookRender.h"
#include "engine/entry/Application.h"

namespace engine {

PictureSize readPictureSize(const std::string& path, bool throughPlatform) {
    PictureSize size;
    IBookRender* render = Application::getInstance().getBookRender();
    if (!render) return size;
    render->getImageFileSize(path, &size.width, &size.height, throughPlatform);
    if (size.width == 0 || size.height == 0)
        render->getImageFileSize(path, &size.width, &size.height, !throughPlatform);
    return size;
}

int weighPicture(double area, float factor) {
    constexpr double areaOfOneCharacter = 1837.5;
    return static_cast<int>(static_cast<float>(static_cast<int>(area / areaOfOneCharacter + 1)) * factor);
}

}
