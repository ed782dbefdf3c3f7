#pragma once

#include <string>
#include <string_view>

class QImage;

namespace engine {

// A picture file that is a drawing, on a bitmap of that size or of its own for 0. Null when it can't be read.
QImage drawDrawingFile(std::string_view file, const std::string& path, int width, int height);

}
