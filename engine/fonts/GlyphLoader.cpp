/*
 * Draws one character as a picture, or adds its outline to a path. Both ways hold a
 * FontFace::Locked throughout, because FreeType keeps the size and the loaded glyph in the face,
 * where the next load overwrites them. For a picture the matrix's scale goes into the font size
 * and the outline takes the rest; for a path the glyph is loaded at its plain size and PathBuilder
 * maps each point through the whole matrix. A glyph that can't be loaded gives an empty picture or
 * leaves the path as it was.
 */
#include "engine/fonts/GlyphLoader.h"

#include "engine/canvas/IZQOutputPath.h"

#include <algorithm>
#include <cmath>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

namespace engine {

namespace {

// Without embedded bitmaps a font that has both gives its outline, the only form that loadGlyph
// accepts.
constexpr FT_Int32 LoadFlags = FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP | FT_LOAD_IGNORE_GLOBAL_ADVANCE_WIDTH;
constexpr float MaxPixelSize = 4096;
const double SlantTangent = std::tan(10 * M_PI / 180);

// FreeType's 16.16 numbers: 0.5 becomes 32768. The clamp keeps the whole part within its signed 16
// bits.
FT_Fixed toFixed(double value) {
    return static_cast<FT_Fixed>(std::lround(std::clamp<double>(value, -0x7FFF, 0x7FFF) * 0x10000));
}

// The glyph is loaded at its size on the screen, so that only turning is left to the matrix.
float scaleOf(const TransformMatrix& m) { return std::sqrt(std::abs(m.a * m.d - m.b * m.c)); }

// The size stays set from glyph to glyph; the face's field for its users remembers it.
bool setSize(FT_Face face, float size) {
    // Put this way round, the test refuses NaN too. A matrix that flattens the glyph has scale 0
    // and ends here, before turnOutline would divide by it.
    if (!(size > 0) || size > MaxPixelSize) return false;
    // In 64ths of a pixel, as 72 dots per inch make a point one pixel: size 16 is 1024. Sizes that
    // round to the same number count as one.
    auto* wanted = reinterpret_cast<void*>(std::lround(size * 64));
    if (face->generic.data == wanted) return true;
    face->generic.data = wanted;
    return FT_Set_Char_Size(face, 0, std::lround(size * 64), 72, 72) == 0;
}

bool loadGlyph(const FontFace::Locked& face, const Font& font, char32_t character, float size) {
    if (!setSize(face, size)) return false;
    if (!face.load(FT_Get_Char_Index(face, character), LoadFlags)) return false;
    if (face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) return false;
    if (int extra = font.extraWeight()) {
        // The first product is the em in 64ths of a pixel. At 72 pixels that is 4608, so an extra
        // weight of 100 gives 64, a stroke one pixel thicker.
        FT_Pos strength = FT_MulFix(face->units_per_EM, face->size->metrics.y_scale) / 72 * extra / 100;
        FT_Outline_Embolden(&face->glyph->outline, strength);
    }
    if (font.isSlanted()) {
        // The tangent is about 0.176: a point 10 pixels above the baseline moves 1.76 to the
        // right, and one on the baseline stays.
        FT_Matrix slant{0x10000, toFixed(SlantTangent), 0, 0x10000};
        FT_Outline_Transform(&face->glyph->outline, &slant);
    }
    return true;
}

// The scale is in the glyph already, so it is divided out here and must not be 0. Flipping the y
// axis changes the sign of b and c only. With a = 0, b = 1, c = -1, d = 0 the scale is 1, and a
// point right of the origin goes below the baseline: a quarter turn clockwise on the page.
void turnOutline(FT_Outline& outline, const TransformMatrix& matrix, float scale) {
    bool upright = std::abs(matrix.a - scale) < 0.001f && std::abs(matrix.d - scale) < 0.001f &&
                   std::abs(matrix.b) < 0.001f && std::abs(matrix.c) < 0.001f;
    if (upright) return;
    // The font's y axis points up, the page's down.
    FT_Matrix turn{toFixed(matrix.a / scale), toFixed(-matrix.c / scale), toFixed(-matrix.b / scale),
                   toFixed(matrix.d / scale)};
    FT_Outline_Transform(&outline, &turn);
}

// A matrix can stretch a small glyph to any length, and a font can bring one of any size.
bool fitsInPicture(const FT_Outline& outline) {
    constexpr auto longestSide = static_cast<FT_Pos>(MaxPixelSize) * 64;
    FT_BBox box;
    // The control box also holds the curves' control points, so it is never smaller than the
    // outline, and it is quicker to get than the exact box.
    FT_Outline_Get_CBox(&outline, &box);
    return box.xMax - box.xMin <= longestSide && box.yMax - box.yMin <= longestSide;
}

// The average of the pixels that come to lie in each.
std::vector<uint32_t> shrinkPicture(const FT_Bitmap& bitmap, int width, int rows) {
    // Multiplied in 64 bits, since place times length may not fit an int.
    const auto edge = [](int place, int of, unsigned all) {
        return static_cast<int>(static_cast<int64_t>(place) * static_cast<int>(all) / of);
    };
    std::vector<uint32_t> pixels;
    pixels.reserve(static_cast<size_t>(width) * rows);
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < width; ++column) {
            const int left = edge(column, width, bitmap.width), top = edge(row, rows, bitmap.rows);
            // At least one pixel, so the count below is never 0. From 136 pixels to 20, the first
            // column averages pixels 0 to 5 and the second 6 to 12. From 10 to 16, the first two
            // columns both take pixel 0.
            const int right = std::max(edge(column + 1, width, bitmap.width), left + 1);
            const int bottom = std::max(edge(row + 1, rows, bitmap.rows), top + 1);
            uint32_t sums[4] = {}; // blue, green, red, alpha
            for (int y = top; y < bottom; ++y)
                for (int x = left; x < right; ++x)
                    for (int part = 0; part < 4; ++part)
                        sums[part] += bitmap.buffer[y * bitmap.pitch + 4 * x + part];
            const uint32_t count = (right - left) * (bottom - top);
            // FreeType's colours are already multiplied by their alpha, so each part can be
            // averaged alone without dark or bright fringes.
            pixels.push_back(sums[3] / count << 24 | sums[2] / count << 16 | sums[1] / count << 8 |
                             sums[0] / count);
        }
    return pixels;
}

// Emoji are pictures of one size.
GlyphImage renderColoured(const FontFace::Locked& face, char32_t character, float size) {
    // The size must be selected before the load, which takes the picture from the selected set.
    if (!(size > 0) || size > MaxPixelSize || face->num_fixed_sizes == 0 || FT_Select_Size(face, 0) != 0 ||
        !face.load(face.findGlyph(character), FT_LOAD_COLOR))
        return {};
    const FT_GlyphSlot slot = face->glyph;
    if (slot->bitmap.pixel_mode != FT_PIXEL_MODE_BGRA || slot->bitmap.width == 0) return {};
    const float scale = size / static_cast<float>(face->size->metrics.y_ppem);
    const auto scaled = [scale](auto length) {
        return static_cast<int>(std::lround(static_cast<float>(length) * scale));
    };
    // The bearings are scaled like the picture, so it keeps its place on the baseline: at a scale
    // of 0.25, 136 pixels become 34. Tiny sizes still get one pixel, as shrinkPicture divides by
    // both sides.
    const int width = std::max(scaled(slot->bitmap.width), 1), rows = std::max(scaled(slot->bitmap.rows), 1);
    return {scaled(slot->bitmap_left),
            scaled(slot->bitmap_top),
            width,
            rows,
            {},
            shrinkPicture(slot->bitmap, width, rows)};
}

// Receives the walk of FT_Outline_Decompose. FreeType doesn't tell when a contour ends, so each
// move closes the one before, and the caller must close the last.
struct PathBuilder {
    IZQOutputPath& path;
    TransformMatrix matrix;
    bool open = false;

    Point map(const FT_Vector* vector) const {
        // From 64ths to pixels and from y up to y down first, because the matrix is made for the
        // page.
        Point point{static_cast<float>(vector->x) / 64, static_cast<float>(-vector->y) / 64};
        matrix.mapPoint(point);
        return point;
    }
    void close() {
        if (open) path.closeFigure();
        open = false;
    }
    static int move(const FT_Vector* to, void* user) {
        auto& self = *static_cast<PathBuilder*>(user);
        self.close();
        Point point = self.map(to);
        self.path.moveTo(point.x, point.y);
        self.open = true;
        // Anything but 0 would stop the walk.
        return 0;
    }
    static int line(const FT_Vector* to, void* user) {
        auto& self = *static_cast<PathBuilder*>(user);
        Point point = self.map(to);
        self.path.lineTo(point.x, point.y);
        return 0;
    }
    static int conic(const FT_Vector* control, const FT_Vector* to, void* user) {
        auto& self = *static_cast<PathBuilder*>(user);
        self.path.quadTo(self.map(control), self.map(to));
        return 0;
    }
    static int cubic(const FT_Vector* control1, const FT_Vector* control2, const FT_Vector* to, void* user) {
        auto& self = *static_cast<PathBuilder*>(user);
        self.path.cubicTo(self.map(control1), self.map(control2), self.map(to));
        return 0;
    }
};

}

GlyphImage renderGlyph(const Font& font, char32_t character, float size, const TransformMatrix& matrix) {
    float scale = scaleOf(matrix);
    FontFace::Locked face(*font.face);
    if (font.face->hasPictures()) return renderColoured(face, character, size * scale);
    if (!loadGlyph(face, font, character, size * scale)) return {};
    FT_GlyphSlot slot = face->glyph;
    turnOutline(slot->outline, matrix, scale);
    // Turning and checking come first: rendering makes a bitmap as big as the outline's box and
    // puts it in the slot in the outline's place.
    if (!fitsInPicture(slot->outline) || FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0) return {};
    const FT_Bitmap& bitmap = slot->bitmap;
    int width = static_cast<int>(bitmap.width), rows = static_cast<int>(bitmap.rows);
    return {slot->bitmap_left,
            slot->bitmap_top,
            width,
            rows,
            makeOctets(bitmap.buffer, width, rows, bitmap.pitch),
            {}};
}

void addGlyphOutline(const Font& font, char32_t character, float size, const TransformMatrix& matrix,
                     IZQOutputPath& path) {
    FontFace::Locked face(*font.face);
    if (!loadGlyph(face, font, character, size)) return;
    // The two zeros are shift and delta: points arrive unchanged, in the 64ths that map expects.
    FT_Outline_Funcs functions{
        PathBuilder::move, PathBuilder::line, PathBuilder::conic, PathBuilder::cubic, 0, 0};
    PathBuilder builder{path, matrix};
    FT_Outline_Decompose(&face->glyph->outline, &functions, &builder);
    builder.close();
}

}
