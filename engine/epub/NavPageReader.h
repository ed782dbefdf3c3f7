#pragma once

#include "engine/epub/NavEntry.h"
#include "engine/xml/XMLReader.h"

#include <string>
#include <vector>

namespace engine {

/// Reads the table of contents from a navigation page, the kind that newer books have in place of an NCX
/// file: nested lists of links.
class NavPageReader : public XMLReader {
public:
    /// The targets are relative to the page.
    static Outline read(const std::string& path);

protected:
    void onStartTag(const char* tag, const char** attributes) override;
    void onEndTag(const char* tag) override;
    void onText(const char* text, std::size_t length) override;

private:
    NavPageReader() { setHtmlMode(true); }

    Outline outline;

    /// The text of each entry as it stands in the page.
    std::vector<std::string> labels;

    /// The places in the outline of the list items that are still open, the innermost last.
    std::vector<std::size_t> openItems;
    bool isInContents = false;
};

}
