#pragma once

#include "engine/epub/OutlineReader.h"

#include <string>

namespace engine {

/// Reads the table of contents from a navigation file of the older kind (NCX).
class NCXReader : public OutlineReader {
public:
    /// The targets are relative to the file. Empty when there is no such file.
    static Outline read(const std::string& path);

protected:
    void onStartTag(const char* tag, const char** attributes) override;
    void onEndTag(const char* tag) override;
    void onText(const char* text, std::size_t length) override;

private:
    NCXReader() { setHtmlMode(true); }

    enum class State { Outside, Map, Point, Label, Text };

    State state = State::Outside;
};

}
