#include "engine/css/CSSPropertyId.h"

#include <unordered_map>

namespace engine {

namespace {

// In the order of the ids, from 1 on.
constexpr std::string_view names[] = {
    "font-size",
    "font-family",
    "line-height",
    "text-align",
    "vertical-align",
    "color",
    "text-indent",
    "font-weight",
    "white-space",
    "font-style",
    "text-decoration",
    "margin",
    "margin-top",
    "margin-bottom",
    "margin-left",
    "margin-right",
    "padding",
    "padding-top",
    "padding-bottom",
    "padding-left",
    "padding-right",
    "float",
    "width",
    "height",
    "background",
    "background-color",
    "background-image",
    "background-repeat",
    "background-position",
    "background-size",
    "border",
    "border-width",
    "border-top-width",
    "border-right-width",
    "border-bottom-width",
    "border-left-width",
    "border-style",
    "border-top-style",
    "border-right-style",
    "border-bottom-style",
    "border-left-style",
    "border-color",
    "border-top-color",
    "border-right-color",
    "border-bottom-color",
    "border-left-color",
    "border-radius",
    "border-top-left-radius",
    "border-top-right-radius",
    "border-bottom-right-radius",
    "border-bottom-left-radius",
    "border-top",
    "border-right",
    "border-bottom",
    "border-left",
    "zq-border-length-topleft",
    "zq-border-length-topright",
    "zq-border-length-righttop",
    "zq-border-length-rightbottom",
    "zq-border-length-bottomright",
    "zq-border-length-bottomleft",
    "zq-border-length-leftbottom",
    "zq-border-length-lefttop",
    "clip",
    "zq-drop-caps-lines",
    "list-style",
    "list-style-type",
    "list-style-position",
    "list-style-image",
    "page-break-before",
    "page-break-after",
    "page-break-inside",
    "box-shadow",
    "text-shadow",
    "clear",
    "position",
    "top",
    "bottom",
    "left",
    "right",
    "overflow",
    "display",
    "letter-spacing",
    "word-spacing",
    "animation",
    "animation-name",
    "animation-duration",
    "animation-timing-function",
    "animation-delay",
    "animation-iteration-count",
    "animation-direction",
    "@font-face",
    "@import",
    "@important",
    "@page",
    "@media",
    "@charset",
    "@namespace",
    "@keyframes",
    "transform",
    "transform-origin",
    "text-stroke-width",
    "text-stroke-color",
    "zq-image-cut-vertical",
    "zq-image-cut-horizontal",
    "zq-vertical-align-inpage",
    "zq-margin-top-inpage",
    "zq-margin-bottom-inpage",
    "zq-padding-top-inpage",
    "zq-padding-bottom-inpage",
    "zq-style",
};
static_assert(std::size(names) == size_t(CSSPropertyId::Style));

std::unordered_map<std::string_view, CSSPropertyId> makeTable() {
    std::unordered_map<std::string_view, CSSPropertyId> table;
    int32_t id = 0;
    for (std::string_view name : names)
        table.emplace(name, CSSPropertyId(++id));
    return table;
}

}

CSSPropertyId cssPropertyId(std::string_view name) {
    static const auto table = makeTable();
    const auto found = table.find(name);
    return found == table.end() ? CSSPropertyId::None : found->second;
}

}
