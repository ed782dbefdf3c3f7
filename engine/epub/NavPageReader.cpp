#include "engine/epub/NavPageReader.h"

#include "engine/text/Strings.h"

#include <algorithm>
#include <string_view>

namespace engine {

namespace {

/// A heading without a link of its own leads to the first entry below it.
void completeHeadings(Outline& outline) {
    for (std::size_t i = outline.size(); i-- > 1;) {
        NavEntry& heading = outline[i - 1];
        if (!heading.file.empty() || outline[i].depth <= heading.depth) continue;
        heading.file = outline[i].file;
        heading.fragment = outline[i].fragment;
    }
}

/// Of "epub:type", whatever prefix the page has for that.
std::string_view typeIn(const char** attributes) {
    for (; attributes[0] && attributes[1]; attributes += 2)
        if (toLowerCase(attributes[0]).ends_with(":type")) return attributes[1];
    return {};
}
}

Outline NavPageReader::read(const std::string& path) {
    NavPageReader reader;
    reader.readFile(path);
    completeHeadings(reader.outline);
    return reader.takeOutline();
}

void NavPageReader::onStartTag(const char* tag, const char** attributes) {
    const std::string name = toLowerCase(withoutPrefix(tag));
    if (name == "br" && isInEntry()) appendLabel(" ", 1);
    if (name == "nav") {
        const std::string written = toLowerCase(typeIn(attributes));
        const auto types = splitString(written, " ");
        isInContents = std::ranges::find(types, "toc") != types.end();
    }
    if (isInContents && name == "li") startEntry();
    if (isInEntry() && name == "a") setTarget(attributes, "href");
    if (isInEntry() && name == "img") setPictureText(attributes);
}

void NavPageReader::onEndTag(const char* tag) {
    const std::string name = toLowerCase(withoutPrefix(tag));
    if (name == "li" && isInEntry()) endEntry();
    if (name == "nav" && isInContents) interrupt();
}

void NavPageReader::onText(const char* text, std::size_t length) {
    if (isInEntry()) appendLabel(text, length);
}

}
