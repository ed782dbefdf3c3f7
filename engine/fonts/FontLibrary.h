#pragma once

#include <memory>
#include <string_view>

struct FT_LibraryRec_;
struct FT_MemoryRec_;
struct FT_FaceRec_;

namespace engine {

// An instance of FreeType. Each face has its own, so that no thread waits while another opens a font.
class FontLibrary {
public:
    FontLibrary();
    ~FontLibrary();
    FontLibrary(const FontLibrary&) = delete;
    FontLibrary& operator=(const FontLibrary&) = delete;

    // Null when there is no such font, or it has no Unicode character map. The face ends with the library,
    // which the data must outlive.
    FT_FaceRec_* open(std::string_view data, int index);

private:
    // What FreeType may take.
    struct Limits {
        long longestList = 64 << 20; // in bytes
        long blocks = 1 << 20;
    };

    Limits left;
    std::unique_ptr<FT_MemoryRec_> memory;
    FT_LibraryRec_* library = nullptr;
};

}
