#pragma once

#include "engine/canvas/IZQOutputSystem.h"

#include <string_view>

#include <QImage>

namespace engine {

PictureFormat pictureFormatOf(std::string_view bytes);
// SVG, of which only the size is known here.
bool isDrawingFile(std::string_view bytes);
// Read from the picture's header; an empty size when the bytes are no picture, or one too large to be
// decoded.
QSize pictureSizeOf(std::string_view bytes);
// At the natural size when width or height is 0. Null when the bytes are no picture, or one too large.
QImage decodePicture(std::string_view bytes, int width, int height);

}
