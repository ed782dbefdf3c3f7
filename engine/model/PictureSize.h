#pragma once

#include <string>

namespace engine {

struct PictureSize {
    int width = 0;
    int height = 0;
};

// As the file has it; 0 and 0 when it is no picture. A file that isn't found the one way (through the
// program's resource reader or not) is tried the other way.
PictureSize readPictureSize(const std::string& path, bool throughPlatform);

// How much a picture counts as text.
int weighPicture(double area, float factor);

}
