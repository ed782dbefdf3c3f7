#pragma once

#include <string_view>

#include <QSize>

namespace engine {

// Pictures that are drawings of SVG, by their names.
bool isDrawingFile(std::string_view path);

// As the drawing says; empty when the bytes are none.
QSize drawingSizeOf(std::string_view bytes);

}
