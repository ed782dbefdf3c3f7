#pragma once

#include "engine/canvas/CZQOutputSystem.h"

#include <unordered_map>
#include <vector>

#include <QImage>

namespace engine {

class BaseElement;
struct PageCanvas;

// Draws like any other canvas, and follows what becomes of each letter's ink.
class LetterInk : public CZQOutputSystem {
public:
    // In pixels: those that the letter fills, and what is wrong with some of them.
    struct Record {
        int number = 0; // in the order of their drawing
        int all = 0;
        int offPage = 0;
        int cutOff = 0;
        int onLetters = 0; // in the colour of another letter
        int pale = 0;      // in the colour of anything else
        int covered = 0;   // later
        int besides = 0;   // seen of its outline, its shadow or its gradient
        int feet = 0;      // in its lowest rows
        int lostFeet = 0;  // of these, pale or covered
    };
    using Records = std::unordered_map<const BaseElement*, Record>;

    explicit LetterInk(QImage& bitmap);

    // It tells what is being drawn.
    void follow(const PageCanvas& painted) { canvas = &painted; }
    // Once the page is drawn. A letter without any record was left out.
    Records finish();

    void drawGlyph(const GlyphImage& glyph, float x, float y) override;
    void strokePath(const IZQOutputPath& path) override;
    void fillPath(const IZQOutputPath& path) override;
    void drawPath(const IZQOutputPath& path, bool fill, bool stroke, const ShadowRecord* shadow) override;
    void fillAxialShading(const AxialShading& shading) override;

private:
    struct Inked {
        Record* letter = nullptr;
        uint32_t colour = 0;
        bool isFoot = false;
    };

    Record* findLetter();
    float neededContrast(uint32_t colour) const;
    size_t indexOf(QPoint place) const {
        return static_cast<size_t>(place.y()) * static_cast<size_t>(page.width()) +
               static_cast<size_t>(place.x());
    }
    Rect boundsOf(const IZQOutputPath& path) const;
    template <class Draw>
    void drawBesides(const Rect& bounds, Draw draw);

    const QRect page;
    const uint32_t* const pixels; // without gaps between the rows
    const PageCanvas* canvas = nullptr;
    Records letters;
    std::vector<Inked> inked; // the last letter on each pixel
};

}
