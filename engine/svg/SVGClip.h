#pragma once

#include "engine/canvas/IZQOutputPath.h"

#include <memory>
#include <string_view>

namespace engine {

class BaseLabel;
class CSVGLabel;

// The area inside which that part of the drawing shows, made of the shapes of a "clipPath" tag. Null when the
// drawing has no such tag, or none that can be told from its shapes.
std::unique_ptr<IZQOutputPath> makeSVGClip(const CSVGLabel& drawing, std::string_view id,
                                           const BaseLabel& part, std::unique_ptr<IZQOutputPath> area);

}
