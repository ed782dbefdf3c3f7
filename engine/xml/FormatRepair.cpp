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

}

/// Whether the element goes on where it can't: blocks begin in it, and its end tag stands in one of them or
/// outside of the paragraph in which it began; or bold text and the like around it ends before it does.
bool MarkupRepair::goesOnElsewhere(std::string_view name, std::size_t end) {
    if (!isFormat(name) || carried.size() == mostCarried) return false;
    std::size_t at = document.find('<', end);
    bool leavesParagraph = false, hasBlocks = false;
    std::vector<std::string_view> blocks, formats;
    std::size_t endOfOuter = document.npos;
    for (std::size_t inner = 0; at != document.npos && formatWork.trySpend(1); at = document.find('<', at)) {
        const std::string_view rest = document.substr(at);
        const bool isEndTag = rest.starts_with("</");
        const std::string_view tag = nameAt(rest.substr(isEndTag ? 2 : 1));
        const std::size_t length = std::max<std::size_t>(findTagEnd(rest), 1);
        at += length;
        if (rest.substr(0, length).ends_with("/>")) continue;
        if (blocks.size() + formats.size() > furthestSearch) return false;
        if (equalsIgnoreCase(tag, name)) {
            const bool hasTextBehindOuter =
                endOfOuter != document.npos && xmlSpaces.findFirstNotOf(document, endOfOuter) < at - length;
            if (isEndTag && inner == 0)
                return !blocks.empty() || (leavesParagraph && hasBlocks) || hasTextBehindOuter;
            inner += isEndTag ? -1 : 1;
        } else if (isFormat(tag) && !isEndTag) {
            formats.push_back(tag);
        } else if (isFormat(tag)) {
            const auto open = std::find_if(formats.rbegin(), formats.rend(), [&](std::string_view format) {
                return equalsIgnoreCase(format, tag);
            });
            if (open != formats.rend())
                formats.erase(open.base() - 1);
            else if (isFormatOpen(tag))
                endOfOuter = at;
        } else if (isBlockElement(tag) && !isEndTag) {
            if (blocks.empty() && isTablePart(tag)) return false; // of a table around it all
            if (!blocks.empty() && isEndedByNext(blocks.back(), tag)) blocks.pop_back();
            blocks.push_back(tag);
            hasBlocks = true;
        } else if (isBlockElement(tag)) {
            const auto open = std::find_if(blocks.rbegin(), blocks.rend(),
                                           [&](std::string_view block) { return isEndTagOf(block, tag); });
            const bool isAround = open == blocks.rend();
            if (isAround && (leavesParagraph || !equalsIgnoreCase(tag, "p"))) return false;
            leavesParagraph = leavesParagraph || isAround;
            if (!isAround) blocks.erase(open.base() - 1, blocks.end());
        }
    }
    return false;
}

bool MarkupRepair::isFormatOpen(std::string_view name) const {
    const std::size_t furthest = openElements.size() - std::min(openElements.size(), furthestSearch);
    for (std::size_t i = openElements.size(); i-- > furthest && !isBlockElement(openElements[i].name);)
        if (equalsIgnoreCase(openElements[i].name, name)) return true;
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
    carried.push_back({name, output.substr(start), depthAroundParagraph()});
    output.resize(start);
}

std::size_t MarkupRepair::depthAroundParagraph() const {
    const std::size_t furthest = openElements.size() - std::min(openElements.size(), furthestSearch);
    std::size_t inner = openElements.size();
    while (inner > furthest && !isBlockElement(openElements[inner - 1].name))
        --inner;
    const bool isInParagraph = inner > furthest && equalsIgnoreCase(openElements[inner - 1].name, "p");
    return inner - isInParagraph;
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
