#include "engine/epub/NCXReader.h"

#include "engine/text/Unicode.h"

#include <string_view>

namespace engine {

namespace {

std::string_view withoutPrefix(std::string_view tag) { return tag.substr(tag.rfind(':') + 1); }

}

Outline NCXReader::read(const std::string& path) {
    NCXReader reader;
    reader.readFile(path);
    for (NavEntry& entry : reader.outline) {
        if (entry.label.empty()) entry.label = u"...";
    }
    return std::move(reader.outline);
}

void NCXReader::onStartTag(const char* tag, const char** attributes) {
    const std::string_view name = withoutPrefix(tag);
    text.clear();
    if (state == State::Outside && name == "navMap") {
        state = State::Map;
    } else if ((state == State::Map || state == State::Point) && name == "navPoint") {
        startPoint();
    } else if (state == State::Point && name == "navLabel") {
        state = State::Label;
    } else if (state == State::Label && name == "text") {
        state = State::Text;
    } else if (state == State::Point && name == "content") {
        if (const char* target = attributeValue(attributes, "src"))
            outline[openPoints.back()].setTarget(target);
    }
}

void NCXReader::startPoint() {
    NavEntry entry;
    entry.order = static_cast<int>(outline.size());
    entry.depth = static_cast<int>(openPoints.size());
    openPoints.push_back(outline.size());
    outline.push_back(std::move(entry));
    state = State::Point;
}

void NCXReader::onEndTag(const char* tag) {
    const std::string_view name = withoutPrefix(tag);
    if (state == State::Map && name == "navMap") {
        state = State::Outside;
    } else if (state == State::Point && name == "navPoint") {
        openPoints.pop_back();
        state = openPoints.empty() ? State::Map : State::Point;
    } else if (state == State::Label && name == "navLabel") {
        state = State::Point;
    } else if (state == State::Text && name == "text") {
        utf8ToUtf16Array(text, outline[openPoints.back()].label);
        state = State::Label;
    }
}

void NCXReader::onText(const char* piece, std::size_t length) {
    if (state == State::Text) text.append(piece, length);
}

}
