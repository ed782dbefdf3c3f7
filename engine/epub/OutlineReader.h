#pragma once

#include "engine/epub/NavEntry.h"
#include "engine/xml/XMLReader.h"

#include <cstddef>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine {

/// What the readers of tables of contents share: entries that lie in one another.
class OutlineReader : public XMLReader {
protected:
    void startEntry();
    void endEntry() { openEntries.pop_back(); }
    bool isInEntry() const { return !openEntries.empty(); }

    // These tell of the innermost entry that is open.
    void setTarget(const char** attributes, const char* name);
    void appendLabel(const char* text, std::size_t length);
    /// Shown where an entry has no other text.
    void setPictureText(const char** attributes);

    /// Hands the outline over, with "..." for missing labels.
    Outline takeOutline();

    Outline outline;

private:
    /// Their places in the outline, the innermost last.
    std::vector<std::size_t> openEntries;
    std::unordered_map<std::size_t, std::u16string> pictureTexts;
};

}
