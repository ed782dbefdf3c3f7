#include "engine/xml/HtmlNesting.h"

#include "engine/text/Strings.h"
#include "engine/xml/TagSyntax.h"

#include <algorithm>

namespace engine {

namespace {

using std::string_view;

constexpr string_view headings[] = {"h1", "h2", "h3", "h4", "h5", "h6"};
constexpr string_view tableParts[] = {"tr", "td", "th", "tbody", "thead", "tfoot", "caption"};
constexpr string_view cells[] = {"td", "th", "caption"};
constexpr string_view lists[] = {"ul", "ol"};
constexpr string_view siblings[][2] = {{"p", "p"},   {"li", "li"}, {"dt", "dd"},
                                       {"tr", "tr"}, {"td", "th"}, {"option", "option"}};
constexpr string_view otherBlocks[] = {"p",      "div",    "li",         "ul",      "ol",      "dl",
                                       "dt",     "dd",     "blockquote", "pre",     "body",    "table",
                                       "form",   "center", "address",    "section", "article", "aside",
                                       "header", "footer", "nav",        "figure",  "main",    "figcaption"};

}

bool isEndTagOf(string_view open, string_view endTag) {
    return equalsIgnoreCase(open, endTag) || (isOneOf(headings, open) && isOneOf(headings, endTag));
}

bool shieldsFromEndTag(string_view open, string_view endTag) {
    if (equalsIgnoreCase(endTag, "table")) return false;
    if (isOneOf(tableParts, endTag)) return equalsIgnoreCase(open, "table");
    if (equalsIgnoreCase(endTag, "li") && isOneOf(lists, open)) return true;
    return isOneOf(cells, open);
}

bool isEndedByNext(string_view open, string_view next) {
    return std::ranges::any_of(
        siblings, [&](const auto& names) { return isOneOf(names, open) && isOneOf(names, next); });
}

bool shieldsFromNext(string_view open, string_view next) {
    if (equalsIgnoreCase(next, "p")) return isBlockElement(open);
    return equalsIgnoreCase(open, "dl") || shieldsFromEndTag(open, next);
}

bool isBlockElement(string_view name) {
    return isOneOf(otherBlocks, name) || isOneOf(headings, name) || isOneOf(tableParts, name);
}

}
