/*
 * Follows the nested tags with a state, so that a tag counts only in its proper place and text
 * only inside a label. A navPoint opens an entry, its label and content fill it, and its end tag
 * closes it; OutlineReader keeps the entries.
 */
#include "engine/epub/NCXReader.h"

#include "engine/text/Strings.h"

namespace engine {

Outline NCXReader::read(const std::string& path) {
    NCXReader reader;
    reader.readFile(path);
    return reader.takeOutline();
}

void NCXReader::onStartTag(const char* tag, const char** attributes) {
    const std::string name = toLowerCase(withoutPrefix(tag));
    if (state == State::Outside && name == "navmap") {
        state = State::Map;
    } else if ((state == State::Map || state == State::Point) && name == "navpoint") {
        // The entry around it stays open, so a point within a point becomes its child.
        startEntry();
        state = State::Point;
    } else if (state == State::Point && name == "navlabel") {
        state = State::Label;
    } else if (state == State::Label && name == "text") {
        state = State::Text;
    } else if (state == State::Point && name == "content") {
        setTarget(attributes, "src");
    } else if (state == State::Text && name == "br") {
        // Keeps the words on both sides of a line break apart.
        appendLabel(" ", 1);
    }
}

void NCXReader::onEndTag(const char* tag) {
    const std::string name = toLowerCase(withoutPrefix(tag));
    if (state == State::Map && name == "navmap") {
        state = State::Outside;
    } else if (state == State::Point && name == "navpoint") {
        endEntry();
        // After a child its parent is still open and may have more children; only the outermost
        // point leads back to the map.
        state = isInEntry() ? State::Point : State::Map;
    } else if (state == State::Label && name == "navlabel") {
        state = State::Point;
    } else if (state == State::Text && name == "text") {
        state = State::Label;
    }
}

void NCXReader::onText(const char* text, std::size_t length) {
    if (state == State::Text) appendLabel(text, length);
}

}
