#pragma once

#include "engine/base/Geometry.h"

#include <optional>

namespace engine {

class BaseLabel;

// The "viewBox" of a tag; nothing when it has none that could be shown.
std::optional<Rect> readViewBox(const BaseLabel& tag);
// From that part of a drawing to the place where it shows, as the tag's "preserveAspectRatio" says.
TransformMatrix fitViewBox(const Rect& viewBox, const Rect& place, const BaseLabel& tag);

}
