// Bold text and the like that begins before a paragraph and ends in one, as in "<b><p>Title</b> and text":
// the tag moves into the paragraphs, so that it ends where the page says.
#include "engine/text/ByteSet.h"
#include "engine/text/Strings.h"
#include "engine/xml/HtmlNesting.h"
#include "engine/xml/MarkupRepair.h"
#include "engine/xml/TagSyntax.h"

#include <algorithm>

namespace engine {

namespace {

constexpr NameSet formats({"a", "b", "i", "u", "s", "em", "strong", "font", "tt", "big", "small", "strike",
                           "cite", "code", "span"});
constexpr std::size_t mostCarried = 10;

}

/// Whether a block follows at once and the element's end tag stands in one that is still open there.
bool MarkupRepair::endsInBlock(std::string_view name, std::size_t end) {
    if (!formats.contains(name) || carried.size() == mostCarried) return false;
    std::size_t at = end;
    std::string_view next = name;
    for (std::size_t tags = 0; formats.contains(next) && tags < mostCarried; ++tags) {
        at = xmlSpaces.findFirstNotOf(document, at);
        if (at == document.npos || document[at] != '<') return false;
        next = nameAt(document.substr(at + 1));
        if (formats.contains(next)) at += findTagEnd(document.substr(at));
    }
    if (!isBlockElement(next)) return false;
    at = end;

    std::vector<std::string_view> blocks;
    for (std::size_t inner = 0; at != document.npos && formatWork.trySpend(1); at = document.find('<', at)) {
        const std::string_view rest = document.substr(at);
        const bool isEndTag = rest.starts_with("</");
        const std::string_view tag = nameAt(rest.substr(isEndTag ? 2 : 1));
        const std::size_t length = std::max<std::size_t>(findTagEnd(rest), 1);
        at += length;
        if (rest.substr(0, length).ends_with("/>")) continue;
        if (equalsIgnoreCase(tag, name)) {
            if (isEndTag && inner == 0) return !blocks.empty();
            inner += isEndTag ? -1 : 1;
        } else if (isBlockElement(tag) && !isEndTag) {
            if (!blocks.empty() && isEndedByNext(blocks.back(), tag)) blocks.pop_back();
            blocks.push_back(tag);
        } else if (isBlockElement(tag)) {
            const auto open = std::find_if(blocks.rbegin(), blocks.rend(),
                                           [&](std::string_view block) { return isEndTagOf(block, tag); });
            if (open == blocks.rend()) return false; // of a block around it all
            blocks.erase(open.base() - 1, blocks.end());
        }
    }
    return false;
}

/// Takes the tag out; reopenCarried puts it where there is something to show.
void MarkupRepair::carry(std::string_view name, std::size_t end) {
    if (isOutsideRoot()) open("html", "<html>");
    replace(0, "");
    const std::size_t start = output.size();
    position += 1 + name.size();
    readAttributes(end - 1);
    position = end;
    replace(0, "");
    carried.push_back({name, output.substr(start), openElements.size()});
    output.resize(start);
}

void MarkupRepair::reopenCarried() {
    while (!carried.empty() && carried.back().depth > openElements.size())
        carried.pop_back();
    if (isInTableOutsideCells()) return;
    std::size_t opened = 0; // in the innermost block
    const std::size_t furthest = openElements.size() - std::min(openElements.size(), furthestSearch);
    for (std::size_t i = openElements.size(); i-- > furthest && !isBlockElement(openElements[i].name);)
        opened += openElements[i].isCarried;
    for (; opened < carried.size(); ++opened) {
        open(carried[opened].name, carried[opened].tag);
        openElements.back().isCarried = true;
    }
}

/// Whether the end tag is that of a carried element, which then ends.
bool MarkupRepair::endsCarried(std::string_view name) {
    const std::size_t count = std::min(openElements.size(), furthestSearch);
    for (std::size_t depth = 0; depth < count; ++depth) {
        const OpenElement& open = openElements[openElements.size() - 1 - depth];
        if (isBlockElement(open.name)) break;
        if (!equalsIgnoreCase(open.name, name)) continue;
        if (!open.isCarried) return false;
        for (std::size_t i = 0; i <= depth; ++i)
            closeInnermost();
        break;
    }
    const auto found = std::find_if(carried.rbegin(), carried.rend(), [&](const Carried& format) {
        return equalsIgnoreCase(format.name, name);
    });
    if (found == carried.rend()) return false;
    carried.erase(found.base() - 1);
    return true;
}

}
