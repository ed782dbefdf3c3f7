#include "engine/epub/NavPageReader.h"

#include "engine/text/Characters.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <string_view>

namespace engine {

namespace {

/// A page's line ends and indents are no part of its labels.
std::u16string withSingleSpaces(std::u16string_view text) {
    std::u16string result;
    for (const char16_t c : text) {
        if (!isWhiteSpace(c)) {
            result += c;
        } else if (!result.empty() && result.back() != u' ') {
            result += u' ';
        }
    }
    if (result.ends_with(u' ')) result.pop_back();
    return result;
}

/// A heading without a link of its own leads to the first entry below it.
void completeHeadings(Outline& outline) {
    for (std::size_t i = outline.size(); i-- > 1;) {
        NavEntry& heading = outline[i - 1];
        if (!heading.file.empty() || outline[i].depth <= heading.depth) continue;
        heading.file = outline[i].file;
        heading.fragment = outline[i].fragment;
    }
}

}

Outline NavPageReader::read(const std::string& path) {
    NavPageReader reader;
    reader.readFile(path);
    for (NavEntry& entry : reader.outline)
        entry.label = withSingleSpaces(entry.label);
    completeHeadings(reader.outline);
    return reader.takeOutline();
}

void NavPageReader::onStartTag(const char* tag, const char** attributes) {
    const std::string_view name = tag;
    if (name == "nav") {
        const char* type = attributeValue(attributes, "epub:type");
        const auto types = splitString(type ? type : "", " ");
        isInContents = std::ranges::find(types, "toc") != types.end();
    }
    if (isInContents && name == "li") startEntry();
    if (isInEntry() && name == "a") setTarget(attributes, "href");
}

void NavPageReader::onEndTag(const char* tag) {
    const std::string_view name = tag;
    if (name == "li" && isInEntry()) endEntry();
    if (name == "nav" && isInContents) interrupt();
}

void NavPageReader::onText(const char* text, std::size_t length) {
    if (isInEntry()) appendLabel(text, length);
}

}
