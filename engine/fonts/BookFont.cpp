#include "engine/fonts/BookFont.h"

namespace engine {

std::shared_ptr<const FontFace> BookFont::face() {
    std::call_once(loaded, [this] { loadedFace = FontFace::openMemory(read(), weight >= 600, style & 1); });
    return loadedFace;
}

}
