#include "engine/svg/CSVGShapeLabel.h"

#include "engine/css/CSSStyle.h"
#include "engine/svg/SVGNumbers.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

#include <algorithm>

namespace engine {

namespace {

void setOpacity(float& target, std::string_view text) {
    if (text.empty()) return;
    float opacity = 1;
    takeSVGNumber(text, opacity);
    target = std::clamp(opacity, 0.0f, 1.0f);
}

}

CSVGShapeLabel::CSVGShapeLabel(TagKind kind, int startIndex, SharedAttributes attributes)
    : BaseLabel(kind, startIndex, std::move(attributes)) {
    readStyle(getStyleAttribute());
    const std::string* opacity = getAttributes()->find("opacity");
    setOpacity(fillOpacity, opacity ? *opacity : textOf("fill-opacity"));
    setOpacity(strokeOpacity, opacity ? *opacity : textOf("stroke-opacity"));
}

CSVGShapeLabel::Paint CSVGShapeLabel::getFill() const {
    const CSSStyle* style = getComputedStyle();
    const int32_t colour = style ? style->drawnFill : DrawnPaint::Unset;
    return {colour != DrawnPaint::None, std::max(colour, 0), fillOpacity};
}

CSVGShapeLabel::Paint CSVGShapeLabel::getStroke() const {
    const CSSStyle* style = getComputedStyle();
    const int32_t colour = style ? style->drawnStroke : DrawnPaint::Unset;
    return {colour >= 0, std::max(colour, 0), strokeOpacity};
}

float CSVGShapeLabel::getStrokeWidth() const {
    const CSSStyle* style = getComputedStyle();
    return style ? static_cast<float>(style->drawnStrokeWidth) / 100 : 1;
}

void CSVGShapeLabel::readStyle(std::string_view style) {
    for (std::string_view declaration : splitString(style, ";")) {
        size_t colon = declaration.find(':');
        if (colon == std::string_view::npos) continue;
        std::string_view name = trimWhiteSpace(declaration.substr(0, colon));
        std::string_view value = trimWhiteSpace(declaration.substr(colon + 1));
        if (name == "fill-opacity" || name == "opacity") setOpacity(fillOpacity, value);
        if (name == "stroke-opacity" || name == "opacity") setOpacity(strokeOpacity, value);
    }
}

const std::string& CSVGShapeLabel::textOf(std::string_view attribute) const {
    static const std::string none;
    const std::string* text = getAttributes()->find(attribute);
    return text ? *text : none;
}

float CSVGShapeLabel::numberOf(std::string_view attribute) const { return stringToFloat(textOf(attribute)); }

CSVGImageLabel::CSVGImageLabel(int startIndex, SharedAttributes attributes)
    : CSVGShapeLabel(TagKind::SvgImage, startIndex, std::move(attributes)) {
    auto integer = [this](std::string_view name) { return static_cast<float>(stringToInt(textOf(name))); };
    float x = integer("x"), y = integer("y");
    bounds = {x, y, x + integer("width"), y + integer("height")};
}

}
