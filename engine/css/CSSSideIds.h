/*
 * Tables of property ids that let code handle the four sides or corners of a box in one loop, with
 * the same index for the same side in each table of sides. A shorthand's values can be dealt out
 * by index in the order in which they are written.
 */
#pragma once

#include "engine/css/CSSPropertyId.h"

#include <array>

namespace engine {

// The longhands of the four sides, in the order in which shorthands name them: top, right, bottom, left.
using SideIds = std::array<CSSPropertyId, 4>;

// The enum Side counts left, top, right, bottom instead, so its values must not be used as indexes
// here: SideLeft is 0, but entry 0 is Top.
constexpr SideIds offsetIds{CSSPropertyId::Top, CSSPropertyId::Right, CSSPropertyId::Bottom,
                            CSSPropertyId::Left};
constexpr SideIds marginIds{CSSPropertyId::MarginTop, CSSPropertyId::MarginRight, CSSPropertyId::MarginBottom,
                            CSSPropertyId::MarginLeft};
constexpr SideIds paddingIds{CSSPropertyId::PaddingTop, CSSPropertyId::PaddingRight,
                             CSSPropertyId::PaddingBottom, CSSPropertyId::PaddingLeft};
constexpr SideIds borderWidthIds{CSSPropertyId::BorderTopWidth, CSSPropertyId::BorderRightWidth,
                                 CSSPropertyId::BorderBottomWidth, CSSPropertyId::BorderLeftWidth};
constexpr SideIds borderStyleIds{CSSPropertyId::BorderTopStyle, CSSPropertyId::BorderRightStyle,
                                 CSSPropertyId::BorderBottomStyle, CSSPropertyId::BorderLeftStyle};
constexpr SideIds borderColorIds{CSSPropertyId::BorderTopColor, CSSPropertyId::BorderRightColor,
                                 CSSPropertyId::BorderBottomColor, CSSPropertyId::BorderLeftColor};
// From the top left corner clockwise.
constexpr SideIds radiusIds{CSSPropertyId::BorderTopLeftRadius, CSSPropertyId::BorderTopRightRadius,
                            CSSPropertyId::BorderBottomRightRadius, CSSPropertyId::BorderBottomLeftRadius};

}
