#pragma once

#include <string>

namespace engine {

// A font file may hold several faces.
struct FontFile {
    std::string path;
    int index = 0;

    bool empty() const { return path.empty(); }
    bool operator==(const FontFile&) const = default;
};

// The fonts of the machine. An empty file means that there is none.
namespace InstalledFonts {

FontFile find(const std::string& family, bool bold, bool italic);
FontFile findWithCharacter(char32_t character, bool bold, bool italic);

}

}
