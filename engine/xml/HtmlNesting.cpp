/*
 * Answers questions about HTML nesting from fixed sets of names and keeps no state between calls.
 * MarkupRepair walks its open elements from the innermost outwards and asks two things of each:
 * does it end at this tag, and if not, does it stop the search. The order matters, because an open
 * "p" both ends at the next "p" and shields what lies around it.
 */
#include "engine/xml/HtmlNesting.h"

#include "engine/xml/TagSyntax.h"

namespace engine {

namespace {

using std::string_view;

constexpr NameSet headings({"h1", "h2", "h3", "h4", "h5", "h6"});
constexpr NameSet tableParts({"tr", "td", "th", "tbody", "thead", "tfoot", "caption"});
constexpr NameSet cells({"td", "th", "caption"});
constexpr NameSet rowsAndCells({"tr", "td", "th"});
constexpr NameSet groups({"table", "tbody", "thead", "tfoot"});
constexpr NameSet groupsAndRows({"table", "tbody", "thead", "tfoot", "tr"});
constexpr NameSet columns({"col", "colgroup"});
constexpr NameSet lists({"ul", "ol"});
// A name stands twice where an element ends only at its own kind, since each set takes two names.
// Rows and cells have separate pairs, so a new "td" ends a "th" but not the "tr" around them.
constexpr NameSet<2> siblings[] = {NameSet({"p", "p"}),   NameSet({"li", "li"}),
                                   NameSet({"dt", "dd"}), NameSet({"tr", "tr"}),
                                   NameSet({"td", "th"}), NameSet({"option", "option"})};
constexpr NameSet blocks({"p",       "div",     "li",         "ul",      "ol",    "dl",     "dt",
                          "dd",      "pre",     "blockquote", "body",    "table", "form",   "center",
                          "address", "section", "article",    "aside",   "nav",   "header", "footer",
                          "figure",  "main",    "figcaption", "caption", "tr",    "td",     "th",
                          "tbody",   "thead",   "tfoot",      "h1",      "h2",    "h3",     "h4",
                          "h5",      "h6"});
constexpr NameSet formats({"a", "b", "i", "u", "s", "em", "strong", "font", "tt", "big", "small", "strike",
                           "cite", "code", "span"});
// Neither blocks nor formats, yet rules apply to them: without this set, hasNestingRules would
// deny "option" and MarkupRepair would skip closeBefore for it.
constexpr NameSet others({"option", "col", "colgroup", "script", "style"});

}

bool hasNestingRules(string_view name) {
    return blocks.contains(name) || formats.contains(name) || others.contains(name) || isVoidElement(name);
}

bool isEndTagOf(string_view open, string_view endTag) {
    return equalsIgnoreCase(open, endTag) || (headings.contains(open) && headings.contains(endTag));
}

// The order of the checks decides: "</table>" gets out of cells, "</tr>" gets out of a cell but
// stops at the nearest table, and "</div>" stops at the cell.
bool shieldsFromEndTag(string_view open, string_view endTag) {
    if (equalsIgnoreCase(endTag, "table")) return false;
    if (tableParts.contains(endTag)) return equalsIgnoreCase(open, "table");
    if (equalsIgnoreCase(endTag, "li") && lists.contains(open)) return true;
    return cells.contains(open);
}

// Given the same name twice, it tells whether the name has a sibling rule at all, which
// closeBefore uses to skip its search.
bool isEndedByNext(string_view open, string_view next) {
    return std::ranges::any_of(
        siblings, [&](const auto& names) { return names.contains(open) && names.contains(next); });
}

// A "dl" stops the search so that a "dt" in an inner list leaves the outer "dd" open.
bool shieldsFromNext(string_view open, string_view next) {
    if (equalsIgnoreCase(next, "p")) return isBlockElement(open);
    return equalsIgnoreCase(open, "dl") || shieldsFromEndTag(open, next);
}

bool isBlockElement(string_view name) { return blocks.contains(name); }

bool isFormat(string_view name) { return formats.contains(name); }

bool isTablePart(string_view name) { return tableParts.contains(name) || columns.contains(name); }

bool holdsOnlyTableParts(string_view name) { return groupsAndRows.contains(name); }

// A "td" may stand in a row, a group or right in the table, a "tr" in the latter two, and a
// "caption" only in the table.
bool canHoldTablePart(string_view open, string_view part) {
    if (equalsIgnoreCase(part, "col") && equalsIgnoreCase(open, "colgroup")) return true;
    if (!rowsAndCells.contains(part)) return equalsIgnoreCase(open, "table");
    return groups.contains(open) || (equalsIgnoreCase(open, "tr") && !equalsIgnoreCase(part, "tr"));
}

bool isHeading(string_view name) { return headings.contains(name); }

}
