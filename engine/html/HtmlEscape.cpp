/*
 * Makes text fit for two places in HTML: attributes in double quotes and CSS strings in single
 * quotes.
 */
#include "engine/html/HtmlEscape.h"

#include "engine/text/Strings.h"

namespace engine {

std::string escapeHtmlAttribute(std::string_view text) {
    return replaceAll(escapeXmlEntities(text), "\"", "&quot;");
}

std::string quoteForCSS(std::string_view text) {
    std::string quoted = "'";
    for (char c : text) {
        bool isPlain = static_cast<unsigned char>(c) >= ' ' &&
                       std::string_view("'\"\\<>&").find(c) == std::string_view::npos;
        // The space ends the escape, so that a digit behind it stays apart: "<1" becomes "\3c 1".
        quoted += isPlain ? std::string(1, c) : formatString("\\%x ", static_cast<unsigned char>(c));
    }
    return quoted + "'";
}

}
