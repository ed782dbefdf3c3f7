#pragma once

#include "engine/epub/NavEntry.h"
#include "engine/xml/XMLReader.h"

#include <string>
#include <vector>

namespace engine {

/// Reads the table of contents from a navigation file of the older kind (NCX).
class NCXReader : public XMLReader {
public:
    /// The targets are relative to the file. Empty when there is no such file.
    static Outline read(const std::string& path);

protected:
    void onStartTag(const char* tag, const char** attributes) override;
    void onEndTag(const char* tag) override;
    void onText(const char* text, std::size_t length) override;

private:
    enum class State { Outside, Map, Point, Label, Text };

    void startPoint();

    Outline outline;

    /// The places in the outline of the points that are still open, the innermost last.
    std::vector<std::size_t> openPoints;
    State state = State::Outside;
    std::string text;
};

}
