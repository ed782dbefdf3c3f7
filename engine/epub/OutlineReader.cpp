/*
 * Builds a table of contents as one flat list in reading order, in which each entry carries its
 * depth instead of holding its children. Subclasses open an entry, give it a target, label text
 * and picture text in pieces as the parser meets them, and close it again. Those calls go to the
 * innermost open entry, so one must be open. Labels stay raw until the outline is handed over,
 * when spaces are tidied and gaps filled.
 */
#include "engine/epub/OutlineReader.h"

#include "engine/text/Characters.h"
#include "engine/text/Unicode.h"

#include <string_view>

namespace engine {

namespace {

constexpr std::size_t mostLines = 50'000, longestLabel = 1000;

/// A file's line ends and indents are no part of its labels.
std::u16string withSingleSpaces(std::u16string_view text) {
    std::u16string result;
    for (const char16_t c : text) {
        if (!isWhiteSpace(c)) {
            result += c;
        } else if (!result.empty() && result.back() != u' ') {
            // Spaces at the start are dropped because the result is still empty: " a \n b " gives
            // "a b".
            result += u' ';
        }
    }
    if (result.ends_with(u' ')) result.pop_back();
    return result;
}

}

void OutlineReader::startEntry() {
    NavEntry entry;
    entry.order = static_cast<int>(outline.size());
    entry.depth = static_cast<int>(openEntries.size());
    // Places are kept rather than pointers, since the list may move its entries as it grows. This
    // must come before the push below, while the size is still the new entry's place.
    openEntries.push_back(outline.size());
    outline.push_back(std::move(entry));
    if (outline.size() == mostLines) cutShort();
}

void OutlineReader::setTarget(const char** attributes, const char* name) {
    if (const char* link = attributeValue(attributes, name)) outline[openEntries.back()].setTarget(link);
}

void OutlineReader::appendLabel(const char* text, std::size_t length) {
    std::u16string& label = outline[openEntries.back()].label;
    // The limit counts raw text, before line ends and indents are collapsed.
    if (label.size() >= longestLabel) return;
    utf8ToUtf16Array({text, length}, label);
    cutText(label, longestLabel);
}

void OutlineReader::setPictureText(const char** attributes) {
    const char* text = attributeValue(attributes, "alt");
    if (!text) return;
    std::u16string& label = pictureTexts[openEntries.back()];
    utf8ToUtf16Array(text, label);
    cutText(label, longestLabel);
}

Outline OutlineReader::takeOutline() {
    for (std::size_t i = 0; i < outline.size(); ++i) {
        NavEntry& entry = outline[i];
        entry.label = withSingleSpaces(entry.label);
        if (entry.label.empty()) entry.label = withSingleSpaces(pictureTexts[i]);
        if (entry.label.empty()) entry.label = u"...";
    }
    return std::move(outline);
}

}
