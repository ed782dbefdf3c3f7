/*
 * Draws as its base class does and counts for each letter the pixels that are hard to see.
 * follow() has to name the canvas first, because its drawn element tells to which letter a glyph
 * belongs. The ink of a glyph is compared with the page before and after drawing, and inked keeps
 * the last letter and colour on each pixel. Paths and shadings are judged by the change they make.
 * In the end finish() compares the page with inked to find ink that was painted over.
 */
#include "engine/draw/LetterInk.h"

#include "engine/canvas/GlyphImage.h"
#include "engine/draw/PageCanvas.h"
#include "engine/model/BaseElement.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <utility>

namespace engine {

namespace {

// A book's own colours may be pale, but no plain text.
constexpr float LeastContrast = 1.3f, LeastContrastOfPlainText = 2;

// As much light as it gives, from 0 to 1.
float luminanceOf(uint32_t colour) {
    static const std::array<float, 256> table = [] {
        std::array<float, 256> light;
        for (size_t i = 0; i < light.size(); ++i)
            light[i] = std::pow(static_cast<float>(i) / 255, 2.2f);
        return light;
    }();
    return 0.21f * table[colour >> 16 & 0xFF] + 0.72f * table[colour >> 8 & 0xFF] +
           0.07f * table[colour & 0xFF];
}

// 1 for equally bright ones, 21 for black and white.
float contrastOf(uint32_t one, uint32_t other) {
    const auto [darker, lighter] = std::minmax({luminanceOf(one), luminanceOf(other)});
    return (lighter + 0.05f) / (darker + 0.05f);
}

// Takes what lies below as opaque. Black with alpha 0x80 over white gives 255 * 127 / 255 = 127 in
// each channel; the first 0xFF is shifted up to become the alpha.
uint32_t laidOver(uint32_t below, uint32_t colour) {
    const uint32_t alpha = colour >> 24;
    uint32_t mixed = 0xFF;
    for (const int shift : {16, 8, 0})
        mixed =
            mixed << 8 | ((colour >> shift & 0xFF) * alpha + (below >> shift & 0xFF) * (0xFF - alpha)) / 0xFF;
    return mixed;
}

struct GlyphPixel {
    int x, y;
    uint32_t colour;
};

// Those that the glyph fills. Thin ones fill none wholly.
std::vector<GlyphPixel> findInk(const GlyphImage& glyph, uint32_t colour) {
    std::vector<GlyphPixel> ink;
    // The threshold follows the glyph's fullest pixel: if that is 90, pixels above 45 count.
    // Pixels with colours of their own count only when opaque.
    int fullest = 0;
    for (const GlyphOctet& octet : glyph.octets)
        fullest = std::max<int>(fullest, *std::ranges::max_element(octet.coverage));
    for (const GlyphOctet& octet : glyph.octets)
        for (int i = 0; i < 8; ++i)
            if (octet.coverage[i] > fullest / 2) ink.push_back({octet.x + i, octet.row, colour});
    for (int i = 0; i < std::ssize(glyph.pixels); ++i)
        if (const uint32_t own = glyph.pixels[static_cast<size_t>(i)]; own >> 24 == 0xFF)
            ink.push_back({i % glyph.width, i / glyph.width, own});
    return ink;
}

}

// QImage::bits() makes a shared image copy itself, so the bitmap must stay alive and unshared
// while this object reads and draws through the pointer. There is one inked entry for each pixel.
LetterInk::LetterInk(QImage& bitmap)
    : page(bitmap.rect()),
      pixels(reinterpret_cast<const uint32_t*>(bitmap.bits())),
      inked(static_cast<size_t>(bitmap.sizeInBytes()) / sizeof(uint32_t)) {
    attachBitmap(
        {bitmap.width(), bitmap.height(), PixelFormat::Argb32, bitmap.bytesPerLine(), 96, bitmap.bits()});
}

LetterInk::Record* LetterInk::findLetter() {
    if (!canvas || !canvas->drawn || !canvas->drawn->isText()) return nullptr;
    const int number = static_cast<int>(letters.size());
    // A letter drawn in several glyphs keeps its first record and number. Growth of an
    // unordered_map doesn't move its elements, so the pointers in inked stay valid.
    return &letters.try_emplace(canvas->drawn, Record{number}).first->second;
}

// On white, a grey of 224 still reaches 1.3, but plain text needs 181 or darker to reach 2.
float LetterInk::neededContrast(uint32_t colour) const {
    constexpr uint32_t black = 0xFF000000;
    const int own = canvas->colours.text;
    const bool isPlain = colour == black || (own != -1 && colour == (black | static_cast<uint32_t>(own)));
    return isPlain ? LeastContrastOfPlainText : LeastContrast;
}

void LetterInk::drawGlyph(const GlyphImage& glyph, float x, float y) {
    Record* letter = findLetter();
    if (!letter) return CZQOutputSystem::drawGlyph(glyph, x, y);
    struct Pixel {
        size_t place;
        uint32_t colour, below;
        bool isFoot;
    };
    std::vector<Pixel> ink;
    // The feet are the lowest twelfth of the rows, at least one: rows 22 and 23 of 24.
    const int firstFoot = glyph.rows - std::max(1, glyph.rows / 12);
    // The pixels below are noted before the glyph is drawn, as drawing overwrites them.
    for (const GlyphPixel& pixel : findInk(glyph, getBrush().getColor())) {
        const QPoint place(static_cast<int>(std::lround(x)) + pixel.x,
                           static_cast<int>(std::lround(y)) + pixel.y);
        ++letter->all;
        if (!page.contains(place))
            ++letter->offPage;
        else
            ink.push_back({indexOf(place), pixel.colour, pixels[indexOf(place)], pixel.y >= firstFoot});
    }
    CZQOutputSystem::drawGlyph(glyph, x, y);

    for (const auto& [place, colour, below, isFoot] : ink) {
        const float needed = neededContrast(colour);
        Inked& before = inked[place];
        // Neighbours may touch, and feet of plain text the border below them.
        const int distance = before.letter ? std::abs(before.letter->number - letter->number) : 0;
        // Ink that should be visible but left its pixel unchanged was cut off. Ink that can't be
        // visible is blamed on the letter already there, or called pale if there is none or it is
        // this same letter.
        if (contrastOf(laidOver(below, colour), below) >= needed) {
            letter->cutOff += pixels[place] == below;
        } else if (distance == 0) {
            ++letter->pale;
            letter->lostFeet += isFoot && needed == LeastContrast;
        } else if (distance > 1) {
            ++letter->onLetters;
        }
        letter->feet += isFoot;
        // Keeps the colour that the page really shows, not the brush's, so that finish() sees only
        // later changes.
        before = {letter, pixels[place], isFoot};
    }
}

// Nobody knows before which pixels these fill; what changes can be seen.
template <class Draw>
void LetterInk::drawBesides(const Rect& bounds, Draw draw) {
    Record* letter = findLetter();
    const QRect area =
        QRectF(bounds.left, bounds.top, bounds.width(), bounds.height()).toAlignedRect() & page;
    if (!letter || area.isEmpty()) return draw();
    // One copy of all pixels from the first corner to the last, including those beside the area in
    // between, so a single offset translates the indices.
    const std::vector<uint32_t> below(pixels + indexOf(area.topLeft()),
                                      pixels + indexOf(area.bottomRight()) + 1);
    draw();
    for (int y = area.top(); y <= area.bottom(); ++y)
        for (size_t i = indexOf({area.left(), y}); i <= indexOf({area.right(), y}); ++i)
            letter->besides += contrastOf(pixels[i], below[i - indexOf(area.topLeft())]) >= LeastContrast;
}

// On the page, with room for lines and shadows.
Rect LetterInk::boundsOf(const IZQOutputPath& path) const {
    constexpr float room = 20;
    Rect bounds;
    // The bounds are those of the path before the transform, so they are mapped to page pixels
    // first and widened afterwards.
    if (!canvas || !path.getBounds(0, bounds)) return {};
    bounds = canvas->transform.mapRect(bounds);
    return {bounds.left - room, bounds.top - room, bounds.right + room, bounds.bottom + room};
}

void LetterInk::strokePath(const IZQOutputPath& path) {
    drawBesides(boundsOf(path), [&] { CZQOutputSystem::strokePath(path); });
}

void LetterInk::fillPath(const IZQOutputPath& path) {
    drawBesides(boundsOf(path), [&] { CZQOutputSystem::fillPath(path); });
}

void LetterInk::drawPath(const IZQOutputPath& path, bool fill, bool stroke, const ShadowRecord* shadow) {
    drawBesides(boundsOf(path), [&] { CZQOutputSystem::drawPath(path, fill, stroke, shadow); });
}

void LetterInk::fillAxialShading(const AxialShading& shading) {
    // A shading has no outline of its own, so the bounds of the clip stand for it.
    drawBesides(canvas ? canvas->transform.mapRect(getClipBounds()) : Rect(),
                [&] { CZQOutputSystem::fillAxialShading(shading); });
}

LetterInk::Records LetterInk::finish() {
    // A pixel is charged to the last letter on it. A faint later tint, below the least contrast,
    // doesn't count as covering.
    for (size_t i = 0; i < inked.size(); ++i)
        if (Record* letter = inked[i].letter;
            letter && contrastOf(pixels[i], inked[i].colour) >= LeastContrast) {
            ++letter->covered;
            letter->lostFeet += inked[i].isFoot;
        }
    // The records move to the caller while inked still points to them, so nothing may be drawn
    // through this object afterwards.
    detach();
    return std::exchange(letters, {});
}

}
