#include "engine/svg/CSVGShapeLabel.h"

#include "engine/css/CSSParsing.h"
#include "engine/svg/SVGNumbers.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

#include <algorithm>

namespace engine {

namespace {

using Paint = CSVGShapeLabel::Paint;

void setColour(Paint& paint, std::string_view text, bool blackWhenUnknown) {
    if (text.empty()) return;
    paint.isOn = text != "none" && text != "transparent";
    paint.colour = parseCSSColor(text);
    if (paint.colour == -1 && blackWhenUnknown) paint.colour = 0;
}

void setOpacity(Paint& paint, std::string_view text) {
    if (text.empty()) return;
    float opacity = 1;
    takeSVGNumber(text, opacity);
    paint.opacity = std::clamp(opacity, 0.0f, 1.0f);
}

}

CSVGShapeLabel::CSVGShapeLabel(TagKind kind, int startIndex, SharedAttributes attributes)
    : BaseLabel(kind, startIndex, std::move(attributes)) {
    setColour(fill, textOf("fill"), true);
    setColour(stroke, textOf("stroke"), true);
    strokeWidth = stringToFloat(textOf("stroke-width"), strokeWidth);
    readStyle(getStyleAttribute());
    const std::string* opacity = getAttributes()->find("opacity");
    setOpacity(fill, opacity ? *opacity : textOf("fill-opacity"));
    setOpacity(stroke, opacity ? *opacity : textOf("stroke-opacity"));
}

void CSVGShapeLabel::readStyle(std::string_view style) {
    for (std::string_view declaration : splitString(style, ";")) {
        size_t colon = declaration.find(':');
        if (colon == std::string_view::npos) continue;
        std::string_view name = trimWhiteSpace(declaration.substr(0, colon));
        std::string_view value = trimWhiteSpace(declaration.substr(colon + 1));
        if (name == "fill") setColour(fill, value, false);
        if (name == "stroke") setColour(stroke, value, false);
        if (name == "stroke-width") strokeWidth = stringToFloat(value, strokeWidth);
        if (name == "fill-opacity" || name == "opacity") setOpacity(fill, value);
        if (name == "stroke-opacity" || name == "opacity") setOpacity(stroke, value);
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
