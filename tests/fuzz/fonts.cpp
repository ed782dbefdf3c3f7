// A font that a book brings: its letters are measured, drawn and turned into outlines.
#include "engine/base/Log.h"
#include "engine/canvas/COutputPath.h"
#include "engine/fonts/GlyphLoader.h"

#include <cstdint>

using namespace engine;

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    setLogSink([](std::string_view) {});
    const std::string file(reinterpret_cast<const char*>(data), size);
    const Font font{FontFace::openMemory(FileContent(file), false, false), 700, true};
    // Most changed files end here; the calls below use the face without asking again.
    if (!font) return 0;
    font.face->familyName();
    font.face->postScriptName();
    // Plain letters, one with an accent, a Chinese one and one just above FirstPicture. The
    // results are dropped: it is enough that each call comes back.
    for (const char32_t letter :
         {U'A', U'g', U'i', U'\u00E9', U'\u6C38', char32_t(FontFace::FirstPicture + 1)}) {
        font.face->advance(letter);
        font.face->ink(letter);
        renderGlyph(font, letter, 40, TransformMatrix());
        COutputPath outline;
        addGlyphOutline(font, letter, 40, TransformMatrix(), outline);
    }
    return 0;
}
