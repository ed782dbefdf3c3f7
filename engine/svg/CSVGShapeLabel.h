#pragma once

#include "engine/base/Geometry.h"
#include "engine/css/CSSPropertyId.h"
#include "engine/model/BaseLabel.h"

#include <cstdint>
#include <string>

namespace engine {

class CSSStyle;
class IZQOutputPath;
class IZQOutputPen;

// One shape of a drawing, in the drawing's own units.
class CSVGShapeLabel : public BaseLabel {
public:
    struct Paint {
        bool isOn = false;
        int32_t colour = 0; // 0xRRGGBB
        float opacity = 1;
        std::string gradient; // the id of the one that takes the place of the colour
    };

    // As its style says, which takes in what the drawing and its groups pass on. Where none of them says
    // anything, whoever uses the shape decides.
    Paint getFill(const CSSStyle* user = nullptr) const;
    Paint getStroke(const CSSStyle* user = nullptr) const;
    float getStrokeWidth(const CSSStyle* user = nullptr) const;
    // All but the colour: its width, ends, corners and gaps.
    void setUpPen(IZQOutputPen& pen, const CSSStyle* user) const;
    bool isFilledEvenOdd(const CSSStyle* user) const;
    const Rect& getBounds() const { return bounds; }

    // False when there is nothing to draw.
    virtual bool addToPath(IZQOutputPath&) const { return false; }

protected:
    CSVGShapeLabel(TagKind kind, int startIndex, SharedAttributes attributes);

    int32_t colourOf(int32_t paint, const CSSStyle* user) const;
    const CSSStyle* styleFor(CSSPropertyId property, const CSSStyle* user) const;
    const std::string& textOf(std::string_view attribute) const;
    // The number that the attribute's text begins with.
    float numberOf(std::string_view attribute) const;

    Rect bounds;
};

// A picture file as a part of a drawing.
class CSVGImageLabel : public CSVGShapeLabel {
public:
    CSVGImageLabel(int startIndex, SharedAttributes attributes);

    const std::string& getSource() const { return source; }
    void setSource(std::string path) { source = std::move(path); }

private:
    std::string source;
};

inline bool isDrawnShape(const BaseLabel& label) {
    return label.getKind() >= TagKind::SvgRect && label.getKind() <= TagKind::SvgImage;
}

// The label for a shape's tag.
std::unique_ptr<CSVGShapeLabel> makeShapeLabel(TagKind kind, int startIndex, SharedAttributes attributes);

}
