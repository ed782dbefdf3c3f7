#pragma once

#include "engine/draw/PageCanvas.h"

#include <array>

namespace engine {

class CSSStyle;
struct BorderSide;

// Paints the decoration of a label's box: shadow, background colour and picture, borders.
class BoxPainter {
public:
    enum Parts { Borders = 1, Background = 2, Everything = 3 };

    explicit BoxPainter(PageCanvas& canvas) : canvas(canvas) {}

    // The root box is the page's own: its colour mixes with the page's. Shared sides have no line.
    void drawLabelBox(const Rect& rect, const BaseLabel& label, Parts parts, bool isRoot, bool withPicture,
                      int sharedSides = 0);
    void drawBackgroundPicture(const Rect& rect, const BaseLabel& label, bool isRoot);
    void fillRect(uint32_t colour, const Rect& rect, const ShadowRecord* shadow = nullptr);
    // Under pictures: on a dark page they keep the paper that they were made for, but no brighter than text.
    void drawPaper(const Rect& rect, const BaseLabel& label);
    void layPaper(const Rect& rect, const BaseLabel& label); // whatever the label's colours
    // On a dark page, a sign among the text may show without paper. False when nothing was drawn.
    bool drawInk(const std::string& picture, const Rect& rect, const BaseLabel& label);
    // Whether its background picture lies below most of it, or below some of its text.
    bool isCovered(const Rect& rect, const BaseLabel& label, bool isRoot) const;
    // Whether it lies behind the box' first words alone, such as a title, and comes on no later page.
    bool isPictureOfStart(const Rect& rect, const BaseLabel& label, bool isRoot) const;
    // Where the background picture lies, with all its repetitions. Nowhere when there is none to show.
    Rect findPicture(const Rect& rect, const BaseLabel& label, bool isRoot) const;

    // With its round corners.
    void clipToBox(const Rect& rect, const CSSStyle& style);

private:
    bool liesUnderWords(const Rect& picture, const BaseLabel& label) const;

    using Path = std::unique_ptr<IZQOutputPath>;

    // May be larger or smaller on every side.
    Path boxPath(const Rect& rect, const CSSStyle& style, float growth = 0) const;
    void fill(uint32_t colour, const IZQOutputPath& path, const ShadowRecord* shadow);
    void drawShadows(const Rect& rect, const BaseLabel& label, const CSSStyle& style, bool areInner);
    void drawShadow(const Rect& rect, const CSSStyle& style, const ShadowRecord& shadow, float spread);
    void drawInnerShadow(const Rect& rect, const CSSStyle& style, const ShadowRecord& shadow, float spread);
    void drawGradient(const Rect& rect, const BaseLabel& label, const CSSStyle& style);
    void drawScaledPicture(const Rect& rect, const BaseLabel& label, const CSSStyle& style, bool isRoot);
    void drawTiledPicture(const Rect& rect, const CSSStyle& style);

    PageCanvas& canvas;
};

// The box that the middle of its borders runs along.
Rect insetByBorders(const Rect& rect, const CSSStyle& style);
// Corners that don't fit together on a side share it.
std::array<float, 4> cornerRadii(const Rect& rect, const CSSStyle& style);

}
