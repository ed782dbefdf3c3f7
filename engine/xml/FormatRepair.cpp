// Bold text and the like that goes on where it can't, as in "<b><p>Title</b> and text" or "<i>a <b>b</i>
// c</b>": its tag moves to each piece of the text, so that it ends where the page says.
#include "engine/text/ByteSet.h"
#include "engine/text/Strings.h"
#include "engine/xml/HtmlNesting.h"
#include "engine/xml/MarkupRepair.h"
#include "engine/xml/TagSyntax.h"

#include <algorithm>

namespace engine {

namespace {

constexpr std::size_t mostCarried = 10;
/// No sensible page nests tags deeper where they are wrong.
constexpr std::size_t deepestMistake = 50;

}

/// Whether the element goes on where it can't: its end tag stands in a block that begins in the element, or
/// behind the end of what lies around it.
bool MarkupRepair::goesOnElsewhere(std::string_view name, std::size_t end) {
    if (!isFormat(name) || carried.size() == mostCarried) return false;
    const std::size_t blockDepth = depthOfBlock();
    const std::string_view around = blockDepth > 0 ? openElements[blockDepth - 1].name : "";
    std::vector<std::string_view> blocks, formats, outerFormats; // the first two begin in the element
    for (std::size_t i = blockDepth; i < openElements.size() && outerFormats.size() < deepestMistake; ++i)
        if (isFormat(openElements[i].name)) outerFormats.push_back(openElements[i].name);
    bool leaves = false, hasTextBeyond = false;
    std::size_t inner = 0;
    for (std::size_t at = end; formatWork.trySpend(1);) {
        const std::size_t text = at;
        at = document.find('<', at);
        if (at == document.npos || blocks.size() + formats.size() > deepestMistake) return false;
        const bool isBeyond = leaves || !blocks.empty();
        hasTextBeyond = hasTextBeyond || (isBeyond && xmlSpaces.findFirstNotOf(document, text) < at);

        const std::string_view rest = document.substr(at);
        const bool isEndTag = rest.substr(1).starts_with('/');
        const std::string_view tag = nameAt(rest.substr(isEndTag ? 2 : 1));
        const std::size_t length = std::max<std::size_t>(findTagEnd(rest), 1);
        at += length;
        if (!hasNestingRules(tag) || rest.substr(0, length).ends_with("/>")) continue;
        const auto endsIn = [&](std::vector<std::string_view>& open) {
            const auto found = std::find_if(open.rbegin(), open.rend(), [&](std::string_view element) {
                return isEndTagOf(element, tag);
            });
            if (found == open.rend()) return false;
            const auto place = found.base() - 1;
            open.erase(place, isFormat(tag) ? place + 1 : open.end());
            return true;
        };
        if (equalsIgnoreCase(tag, name)) {
            // A link's name for a place needs no text, and must not get lost.
            if (isEndTag && inner == 0) return isBeyond && (hasTextBeyond || !equalsIgnoreCase(name, "a"));
            inner += isEndTag ? -1 : 1;
        } else if (isFormat(tag)) {
            if (!isEndTag) formats.push_back(tag);
            if (isEndTag && !endsIn(formats) && endsIn(outerFormats)) leaves = true;
        } else if (isBlockElement(tag) && isEndTag) {
            if (endsIn(blocks)) continue;
            if (isTablePart(tag) || equalsIgnoreCase(tag, "table") || equalsIgnoreCase(tag, "body"))
                return false;
            leaves = true;
        } else if (isBlockElement(tag)) {
            if (blocks.empty() && isTablePart(tag)) return false;
            if (!blocks.empty() && isEndedByNext(blocks.back(), tag)) blocks.pop_back();
            if (blocks.empty() && isEndedByNext(around, tag) && leavesOutEnds(around)) leaves = true;
            blocks.push_back(tag);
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
    // It ends with the page or the cell around it, if nothing else ends it.
    std::size_t depth = openElements.size();
    while (depth > 1 && !isTablePart(openElements[depth - 1].name) &&
           openElements.size() - depth < furthestSearch)
        --depth;
    carried.push_back({name, output.substr(start), depth});
    output.resize(start);
}

/// How many elements are open up to the innermost block.
std::size_t MarkupRepair::depthOfBlock() const {
    const std::size_t furthest = openElements.size() - std::min(openElements.size(), deepestMistake);
    std::size_t depth = openElements.size();
    while (depth > furthest && !isBlockElement(openElements[depth - 1].name))
        --depth;
    return depth;
}

void MarkupRepair::reopenCarried() {
    while (!carried.empty() && carried.back().depth > openElements.size())
        carried.pop_back();
    if (isInTableOutsideCells()) return;
    std::size_t opened = 0; // in the innermost block
    for (std::size_t i = depthOfBlock(); i < openElements.size(); ++i)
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
