#pragma once

#include "engine/epub/OutlineReader.h"

#include <string>

namespace engine {

/// Reads the table of contents from a navigation page, the kind that newer books have in place of an NCX
/// file: nested lists of links. Where no list is called the contents, it reads one that is called nothing,
/// and where there are no such lists either, as in older books, all links of the page.
class NavPageReader : public OutlineReader {
public:
    /// The targets are relative to the page.
    static Outline read(const std::string& path);

protected:
    void onStartTag(const char* tag, const char** attributes) override;
    void onEndTag(const char* tag) override;
    void onText(const char* text, std::size_t length) override;

private:
    enum class Source { Contents, UnnamedList, AllLinks };

    explicit NavPageReader(Source source) : source(source) { setHtmlMode(true); }

    const Source source;
    bool isInContents = false;
};

}
