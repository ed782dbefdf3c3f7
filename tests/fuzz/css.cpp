/*
 * Parses the input as a style sheet and as an inline style, then applies each rule of the sheet to
 * a fresh style and asks that for its matrix and text colour at one moment.
 */
#include "engine/css/CSSStyle.h"

#include <cstddef>
#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    engine::CSSStyleSheet sheet;
    sheet.parseText(text, "/book.epub:style.css");
    engine::CSSStyleSheet::parseInlineStyle(text, "/book.epub:page.xhtml");

    for (const auto& [selector, rule] : sheet.getRules()) {
        constexpr int time = 500;
        engine::CSSStyle style;
        style.applyDeclarations(*rule.declarations, &sheet);
        engine::TransformMatrix matrix;
        style.getAnimatedMatrix(matrix, {0, 0, 100, 100}, time);
        style.getTextColor(-1, true, time);
    }
    return 0;
}
