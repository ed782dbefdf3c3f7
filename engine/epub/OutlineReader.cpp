#include "engine/epub/OutlineReader.h"

#include "engine/text/Unicode.h"

namespace engine {

void OutlineReader::startEntry() {
    NavEntry entry;
    entry.order = static_cast<int>(outline.size());
    entry.depth = static_cast<int>(openEntries.size());
    openEntries.push_back(outline.size());
    outline.push_back(std::move(entry));
}

void OutlineReader::setTarget(const char** attributes, const char* name) {
    if (const char* link = attributeValue(attributes, name)) outline[openEntries.back()].setTarget(link);
}

void OutlineReader::appendLabel(const char* text, std::size_t length) {
    utf8ToUtf16Array({text, length}, outline[openEntries.back()].label);
}

Outline OutlineReader::takeOutline() {
    for (NavEntry& entry : outline) {
        if (entry.label.empty()) entry.label = u"...";
    }
    return std::move(outline);
}

}
