// What stands in the tables of HTML pages, as browsers see it: rows in tables, cells in rows, all else in
// cells.
#include "engine/text/ByteSet.h"
#include "engine/text/Strings.h"
#include "engine/xml/HtmlNesting.h"
#include "engine/xml/MarkupRepair.h"
#include "engine/xml/TagSyntax.h"

#include <algorithm>

namespace engine {

namespace {

constexpr std::size_t mostEmptied = 20;
constexpr NameSet pictures({"img", "image", "svg", "video", "audio"});

}

/// Ends what can't hold this part of a table, and gives a cell the row that it lacks. False outside of
/// tables.
bool MarkupRepair::closeBeforeTablePart(std::string_view name) {
    const std::size_t count = std::min(openElements.size(), furthestSearch);
    const auto elementAt = [&](std::size_t depth) -> OpenElement& {
        return openElements[openElements.size() - 1 - depth];
    };
    std::size_t table = 0;
    while (table < count && !equalsIgnoreCase(elementAt(table).name, "table"))
        ++table;
    if (table == count) return false;
    elementAt(table).hasRows = true;

    std::size_t depth = 0;
    while (elementAt(depth).isLoose || !canHoldTablePart(elementAt(depth).name, name))
        ++depth;
    for (; depth > 0; --depth)
        closeInnermost();
    const bool isCell = equalsIgnoreCase(name, "td") || equalsIgnoreCase(name, "th");
    if (isCell && !equalsIgnoreCase(openElements.back().name, "tr")) open("tr", "<tr>");
    return true;
}

bool MarkupRepair::isInTableOutsideCells() const {
    return mode == HtmlPage && !openElements.empty() && openElements.back().holdsOnlyParts;
}

/// What stands in a table outside of its cells would not show: it gets a cell, or ends a table that has no
/// end tag.
void MarkupRepair::makeRoomInTable(std::size_t content) {
    if (!hasContentBeforeTablePart(content)) return;
    const std::size_t count = std::min(openElements.size(), furthestSearch);
    for (std::size_t depth = 0; depth < count; ++depth) {
        const OpenElement& table = openElements[openElements.size() - 1 - depth];
        if (!equalsIgnoreCase(table.name, "table")) continue;
        if (!table.hasRows || !leavesOutEnds("table")) break;
        for (std::size_t i = 0; i <= depth; ++i)
            closeInnermost();
        return closeEnded();
    }
    if (equalsIgnoreCase(openElements.back().name, "tr")) return open("td", "<td>");
    open("tr", "<tr>");
    openElements.back().isLoose = true;
    open("td", "<td colspan=\"all\">");
}

bool MarkupRepair::hasContentBeforeTablePart(std::size_t start) const {
    constexpr int furthestTags = 20;
    constexpr std::string_view blanks[] = {"&nbsp;", "&#160;", "\u00A0"};
    std::string_view rest = document.substr(start);
    for (int tags = 0; tags < furthestTags;) {
        rest.remove_prefix(std::min(xmlSpaces.findFirstNotOf(rest), rest.size()));
        const auto blank =
            std::ranges::find_if(blanks, [&](std::string_view text) { return rest.starts_with(text); });
        if (rest.empty()) return false;
        if (blank != std::end(blanks)) {
            rest.remove_prefix(blank->size());
            continue;
        }
        if (rest.front() != '<') return true;
        const bool isEndTag = rest.starts_with("</");
        const std::string_view name = nameAt(rest.substr(isEndTag ? 2 : 1));
        if (isTablePart(name) || isScript(name)) return false;
        if (equalsIgnoreCase(name, "table")) return !isEndTag;
        if (!isEndTag && pictures.contains(name)) return true;
        const std::size_t end = rest.starts_with("<!--") ? rest.find("-->") : findTagEnd(rest);
        rest.remove_prefix(std::min(end, rest.size()));
        if (rest.starts_with("-->")) rest.remove_prefix(3);
        ++tags;
    }
    return true;
}

/// Whether the end tag is that of a tag around rows or cells, which closeInnermost has ended.
bool MarkupRepair::endsEmptied(std::string_view name) {
    while (!emptied.empty() && emptied.back().depth > openElements.size())
        emptied.pop_back();
    for (std::size_t i = emptied.size(); i-- > 0;) {
        if (!equalsIgnoreCase(emptied[i].name, name)) continue;
        const std::size_t first =
            std::max(emptied[i].depth, openElements.size() - std::min(openElements.size(), furthestSearch));
        for (std::size_t open = first; open < openElements.size(); ++open)
            if (isEndTagOf(openElements[open].name, name)) return false;
        emptied.erase(emptied.begin() + static_cast<std::ptrdiff_t>(i));
        return true;
    }
    return false;
}

void MarkupRepair::noteEmptied(std::string_view name) {
    if (emptied.size() == mostEmptied) emptied.erase(emptied.begin());
    emptied.push_back({name, openElements.size()});
}

}
