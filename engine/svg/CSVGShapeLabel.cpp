/*
 * Works out how a shape is painted. A property comes from the shape's own computed style, unless
 * only the style of whoever uses the shape declares it; styleFor makes that choice, and fill,
 * stroke, pen and fill rule go through it. Attributes are read as text or numbers for the
 * constructors of the shapes.
 */
#include "engine/svg/CSVGShapeLabel.h"

#include "engine/canvas/IZQOutputPen.h"
#include "engine/css/CSSStyle.h"
#include "engine/text/Numbers.h"

namespace engine {

namespace {

CSVGShapeLabel::Paint makePaint(int32_t colour, float opacity, const std::string& gradient) {
    const auto alpha = static_cast<uint32_t>(colour) >> 24; // 0 for opaque
    // 0x80FF0000 has an alpha of 128, so an opacity of 1 becomes about 0.5 and the colour
    // 0xFF0000. None is a mark and not a colour, so its top byte is left alone.
    if (colour != CSSPaint::None && alpha != 0) opacity *= static_cast<float>(alpha) / 255;
    return {colour != CSSPaint::None, colour & 0xFFFFFF, opacity, gradient};
}

}

CSVGShapeLabel::CSVGShapeLabel(TagKind kind, int startIndex, SharedAttributes attributes)
    : BaseLabel(kind, startIndex, std::move(attributes)) {}

const CSSStyle* CSVGShapeLabel::styleFor(CSSPropertyId property, const CSSStyle* user) const {
    const CSSStyle* own = getComputedStyle();
    // Null when the shape has no computed style, even if the user has one; the callers then use
    // their defaults.
    return user && own && !own->isDeclared(property) && user->isDeclared(property) ? user : own;
}

// The text of a page is black for a drawing, which turns its colours by itself on a dark page.
int32_t CSVGShapeLabel::colourOf(int32_t paint, const CSSStyle* user) const {
    if (paint != CSSPaint::OfText) return paint;
    const CSSStyle* style =
        user && user->isDeclared(CSSPropertyId::Color) ? user : styleFor(CSSPropertyId::Color, user);
    // A color of -1 counts as not set and gives black, whose alpha of 0 makePaint takes for
    // opaque.
    return style && style->color != -1 ? style->color : 0;
}

CSVGShapeLabel::Paint CSVGShapeLabel::getFill(const CSSStyle* user) const {
    const CSSStyle* style = styleFor(CSSPropertyId::Fill, user);
    // Colour, opacity and gradient come from the one style chosen for the fill. Without a style
    // the shape is filled in opaque black, while getStroke then gives no line.
    return style
               ? makePaint(colourOf(style->fill, user), style->fillOpacity * style->opacity, style->fillLink)
               : Paint{.isOn = true};
}

CSVGShapeLabel::Paint CSVGShapeLabel::getStroke(const CSSStyle* user) const {
    const CSSStyle* style = styleFor(CSSPropertyId::Stroke, user);
    return style ? makePaint(colourOf(style->stroke, user), style->strokeOpacity * style->opacity,
                             style->strokeLink)
                 : Paint();
}

float CSVGShapeLabel::getStrokeWidth(const CSSStyle* user) const {
    const CSSStyle* style = styleFor(CSSPropertyId::StrokeWidth, user);
    return style ? style->strokeWidth : 1;
}

void CSVGShapeLabel::setUpPen(IZQOutputPen& pen, const CSSStyle* user) const {
    static const CSSStyle usual;
    const auto styleOf = [&](CSSPropertyId property) -> const CSSStyle& {
        // Chosen for each property by itself, so the dashes may be the user's while the caps are
        // the shape's.
        const CSSStyle* style = styleFor(property, user);
        return style ? *style : usual;
    };
    pen.setWidth(getStrokeWidth(user));
    pen.setLineCap(styleOf(CSSPropertyId::StrokeCap).strokeCap);
    pen.setLineJoin(styleOf(CSSPropertyId::StrokeJoin).strokeJoin);
    pen.setMiterLimit(styleOf(CSSPropertyId::MiterLimit).miterLimit);
    const std::vector<float>& dashes = styleOf(CSSPropertyId::Dashes).dashes;
    pen.setDashPattern(dashes.data(), static_cast<int>(dashes.size()),
                       styleOf(CSSPropertyId::DashOffset).dashOffset);
    pen.setDashStyle(dashes.empty() ? IZQOutputPen::Solid : IZQOutputPen::Dashed);
}

bool CSVGShapeLabel::isFilledEvenOdd(const CSSStyle* user) const {
    const CSSStyle* style = styleFor(CSSPropertyId::FillRule, user);
    return style && style->fillRule == FillRule::EvenOdd;
}

const std::string& CSVGShapeLabel::textOf(std::string_view attribute) const {
    // Static, because a reference to it is returned.
    static const std::string none;
    const std::string* text = getAttributes()->find(attribute);
    return text ? *text : none;
}

float CSVGShapeLabel::numberOf(std::string_view attribute) const { return stringToFloat(textOf(attribute)); }

CSVGImageLabel::CSVGImageLabel(int startIndex, SharedAttributes attributes)
    : CSVGShapeLabel(TagKind::SvgImage, startIndex, std::move(attributes)) {
    auto integer = [this](std::string_view name) { return static_cast<float>(stringToInt(textOf(name))); };
    float x = integer("x"), y = integer("y");
    // The edges, not the size: an x of 10 and a width of 30 put the right edge at 40.
    bounds = {x, y, x + integer("width"), y + integer("height")};
}

}
