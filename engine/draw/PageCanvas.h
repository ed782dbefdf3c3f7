#pragma once

#include "engine/canvas/IZQOutputSystem.h"
#include "engine/readers/BaseReader.h"

#include <optional>
#include <set>
#include <string>

namespace engine {

class BaseElement;
class BaseLabel;
class BasePage;
class CHtmlSnippetOutputSystem;
class CZQFontEngine;
class DocumentLayout;
class GlyphCache;
class PictureStore;
struct RenderTarget;

// What all painters of a page share.
struct PageCanvas {
    IZQOutputSystem& output;
    const BaseReader& reader;
    const DocumentLayout& layout;
    const BasePage& page;
    const PageColours colours;
    CZQFontEngine& fonts;
    GlyphCache& glyphs;
    PictureStore& pictures;
    int animationTime = -1;
    bool clipToContent = true;
    CHtmlSnippetOutputSystem* snippet = nullptr; // when the page is also to be HTML
    TransformMatrix transform;                   // from page to device
    bool staysLight = false;                     // whatever the colours say
    std::set<const BaseLabel*> pictureBoxes;     // which a picture covers; known on a dark page
    const BaseElement* drawn = nullptr;          // just now, of the page or a list's marker

    float screenWidth() const;
    float screenHeight() const;
    // The page without its side margins.
    void clipToTextColumn();
    // Its own or that of a label around it. Pictures stay as they are on a dark page, and so does what stands
    // on them.
    bool standsOnPicture(const BaseLabel& label) const;
    // And not on the page itself.
    bool standsInColouredBox(const BaseLabel& label) const;
    // Whether the label is drawn for a dark page; then nothing outshines the text.
    bool isNight(const BaseLabel& label) const;
    // And in inverted colours: a box that is dark by day suits the night as it is.
    bool isInverted(const BaseLabel& label) const;
    // Dark words become light in such a box, too.
    bool isTextInverted(const BaseLabel& label) const;
    // The colour by day of the nearest box that has one.
    std::optional<uint32_t> findPaper(const BaseLabel& label) const;
    // Of text without a colour of its own.
    int32_t defaultTextColour(const BaseLabel& label) const;
    // For drawing with.
    uint32_t shownColour(int32_t colour, bool isNight) const;
    uint32_t shownPaper(int32_t colour, const BaseLabel& box) const;
    uint32_t shownLine(int32_t colour, const BaseLabel& box) const;
    uint32_t softened(uint32_t colour) const;
    // How much larger than on the page things come out on the device.
    float zoom() const;
    // Decoded to that size in pixels, or to its own for 0; null when there is no such picture.
    std::shared_ptr<const IZQOutputImage> findPicture(const std::string& path, float width, float height);
    // Scaled into the rectangle; nothing when there is no such picture.
    void drawPicture(const std::string& path, const Rect& rect);
};

// A line, also where a background draws it.
bool isRule(const BaseLabel& label);

// Null when there is no bitmap of that kind.
std::unique_ptr<IZQOutputSystem> attachOutput(const RenderTarget& target);

// Restores the clip at the end of its scope.
class ClipScope {
public:
    explicit ClipScope(IZQOutputSystem& output) : output(output), clip(output.saveClip()) {}
    ~ClipScope() { output.restoreClip(std::move(clip)); }
    ClipScope(const ClipScope&) = delete;
    ClipScope& operator=(const ClipScope&) = delete;

private:
    IZQOutputSystem& output;
    std::unique_ptr<ClipState> clip;
};

// Lays a transform before the canvas' own until the end of its scope.
class TransformScope {
public:
    TransformScope(PageCanvas& canvas, const TransformMatrix& matrix);
    ~TransformScope();
    TransformScope(const TransformScope&) = delete;
    TransformScope& operator=(const TransformScope&) = delete;

private:
    PageCanvas& canvas;
    TransformMatrix outer;
};

// Enlarges as seen from a point that stays.
inline TransformMatrix makeZoom(float factor, Point centre, const TransformMatrix* turn) {
    TransformMatrix matrix = turn ? *turn : TransformMatrix();
    for (float* part : {&matrix.a, &matrix.b, &matrix.c, &matrix.d})
        *part *= factor;
    Point moved = centre;
    matrix.mapPoint(moved);
    matrix.tx = centre.x - moved.x;
    matrix.ty = centre.y - moved.y;
    return matrix;
}

// What is drawn until the end of its scope.
class ZoomScope {
public:
    ZoomScope(PageCanvas& canvas, float factor, Point centre, const TransformMatrix* turn = nullptr) {
        if (factor != 1 || turn) scope.emplace(canvas, makeZoom(factor, centre, turn));
    }

private:
    std::optional<TransformScope> scope;
};

}
