#include "engine/css/CSSStyleSheet.h"

#include <cstddef>
#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    engine::CSSStyleSheet sheet;
    sheet.parseText(text, "/book.epub:style.css");
    engine::CSSStyleSheet::parseInlineStyle(text, "/book.epub:page.xhtml");
    return 0;
}
