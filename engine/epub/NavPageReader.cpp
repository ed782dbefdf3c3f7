#include "engine/epub/NavPageReader.h"

#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

#include <string_view>

namespace engine {

namespace {

std::string withSingleSpaces(std::string_view text) {
    std::string result;
    for (const char c : text) {
        const bool isSpace = c == ' ' || c == '\t' || c == '\n' || c == '\r';
        if (!isSpace) result += c;
        if (isSpace && !result.empty() && result.back() != ' ') result += ' ';
    }
    return std::string(trimWhiteSpace(result));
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
    for (std::size_t i = 0; i < reader.outline.size(); ++i) {
        reader.outline[i].label = utf8ToUtf16(withSingleSpaces(reader.labels[i]));
    }
    completeHeadings(reader.outline);
    return std::move(reader.outline);
}

void NavPageReader::onStartTag(const char* tag, const char** attributes) {
    const std::string_view name = tag;
    if (name == "nav") {
        const char* type = attributeValue(attributes, "epub:type");
        isInContents = type && std::string_view(type) == "toc";
    }
    if (!isInContents) return;

    if (name == "li") {
        NavEntry entry;
        entry.order = static_cast<int>(outline.size());
        entry.depth = static_cast<int>(openItems.size());
        openItems.push_back(outline.size());
        outline.push_back(std::move(entry));
        labels.emplace_back();
    } else if (name == "a" && !openItems.empty()) {
        if (const char* target = attributeValue(attributes, "href"))
            outline[openItems.back()].setTarget(target);
    }
}

void NavPageReader::onEndTag(const char* tag) {
    const std::string_view name = tag;
    if (name == "li" && !openItems.empty()) openItems.pop_back();
    if (name == "nav" && isInContents) interrupt();
}

void NavPageReader::onText(const char* piece, std::size_t length) {
    if (!openItems.empty()) labels[openItems.back()].append(piece, length);
}

}
