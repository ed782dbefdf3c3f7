#include "engine/epub/NCXReader.h"

#include <string_view>

namespace engine {

Outline NCXReader::read(const std::string& path) {
    NCXReader reader;
    reader.readFile(path);
    return reader.takeOutline();
}

void NCXReader::onStartTag(const char* tag, const char** attributes) {
    const std::string_view name = withoutPrefix(tag);
    if (state == State::Outside && name == "navMap") {
        state = State::Map;
    } else if ((state == State::Map || state == State::Point) && name == "navPoint") {
        startEntry();
        state = State::Point;
    } else if (state == State::Point && name == "navLabel") {
        state = State::Label;
    } else if (state == State::Label && name == "text") {
        state = State::Text;
    } else if (state == State::Point && name == "content") {
        setTarget(attributes, "src");
    } else if (state == State::Text && name == "br") {
        appendLabel(" ", 1);
    }
}

void NCXReader::onEndTag(const char* tag) {
    const std::string_view name = withoutPrefix(tag);
    if (state == State::Map && name == "navMap") {
        state = State::Outside;
    } else if (state == State::Point && name == "navPoint") {
        endEntry();
        state = isInEntry() ? State::Point : State::Map;
    } else if (state == State::Label && name == "navLabel") {
        state = State::Point;
    } else if (state == State::Text && name == "text") {
        state = State::Label;
    }
}

void NCXReader::onText(const char* text, std::size_t length) {
    if (state == State::Text) appendLabel(text, length);
}

}
