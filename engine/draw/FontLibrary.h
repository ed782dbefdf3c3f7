#pragma once

#include <memory>
#include <mutex>
#include <string>

struct FT_LibraryRec_;
struct FT_FaceRec_;

namespace engine {

// FreeType, of which one instance serves the whole process: opening and closing of faces is serialised here.
class FontLibrary {
public:
    static std::shared_ptr<FontLibrary> shared();
    FontLibrary();
    ~FontLibrary();
    FontLibrary(const FontLibrary&) = delete;
    FontLibrary& operator=(const FontLibrary&) = delete;

    // Null when there is no such font, or it has no Unicode character map.
    FT_FaceRec_* open(const std::string& path, int index);
    // The data must outlive the face.
    FT_FaceRec_* openMemory(const std::string& data);
    void close(FT_FaceRec_* face);

private:
    FT_FaceRec_* withUnicodeMap(FT_FaceRec_* face);

    std::mutex mutex;
    FT_LibraryRec_* library = nullptr;
};

}
