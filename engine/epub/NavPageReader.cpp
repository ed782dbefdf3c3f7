/*
 * Reads a navigation page up to three times, each time with another idea of what makes an entry,
 * and keeps the first outline that isn't empty. The first two tries take the list items of a
 * fitting nav, the last one takes links wherever they stand. Headings without a link are completed
 * only afterwards, when their children are known.
 */
#include "engine/epub/NavPageReader.h"

#include "engine/text/Strings.h"

#include <algorithm>
#include <string_view>

namespace engine {

namespace {

/// A heading without a link of its own leads to the first entry below it.
void completeHeadings(Outline& outline) {
    // Goes from back to front so that a target climbs several levels: with depths 0, 1, 2 and a
    // link only in the last, the second takes it first and the first then takes it from the
    // second.
    for (std::size_t i = outline.size(); i-- > 1;) {
        NavEntry& heading = outline[i - 1];
        if (!heading.file.empty() || outline[i].depth <= heading.depth) continue;
        heading.file = outline[i].file;
        heading.fragment = outline[i].fragment;
    }
}

/// Of "epub:type", whatever prefix the page has for that, or "role".
std::string_view typeIn(const char** attributes) {
    for (; attributes[0] && attributes[1]; attributes += 2) {
        const std::string name = toLowerCase(attributes[0]);
        if (name.ends_with(":type") || name == "role") return attributes[1];
    }
    return {};
}
}

Outline NavPageReader::read(const std::string& path) {
    for (const Source source : {Source::Contents, Source::UnnamedList, Source::AllLinks}) {
        // A new reader for each try, so no state is left from the one before.
        NavPageReader reader(source);
        reader.readFile(path);
        if (reader.outline.empty()) continue;
        completeHeadings(reader.outline);
        return reader.takeOutline();
    }
    return {};
}

void NavPageReader::onStartTag(const char* tag, const char** attributes) {
    const std::string name = toLowerCase(withoutPrefix(tag));
    if (name == "br" && isInEntry()) appendLabel(" ", 1);
    if (name == "nav") {
        const std::string written = toLowerCase(typeIn(attributes));
        const auto types = splitString(written, " ");
        const auto isContents = [](std::string_view type) { return type == "toc" || type == "doc-toc"; };
        isInContents = source == Source::UnnamedList ? types.empty() : std::ranges::any_of(types, isContents);
    }
    const bool isLink = source == Source::AllLinks && name == "a" && attributeValue(attributes, "href");
    // Comes before setTarget, because with AllLinks the same tag both opens the entry and holds
    // its target.
    if (isLink || (isInContents && name == "li")) startEntry();
    if (isInEntry() && name == "a") setTarget(attributes, "href");
    if (isInEntry() && name == "img") setPictureText(attributes);
}

void NavPageReader::onEndTag(const char* tag) {
    const std::string name = toLowerCase(withoutPrefix(tag));
    if (name == (source == Source::AllLinks ? "a" : "li") && isInEntry()) endEntry();
    // The first fitting nav is enough; a second one would be added to the same outline.
    if (name == "nav" && isInContents) interrupt();
}

void NavPageReader::onText(const char* text, std::size_t length) {
    if (isInEntry()) appendLabel(text, length);
}

}
