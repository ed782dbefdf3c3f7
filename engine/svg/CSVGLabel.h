#pragma once

#include "engine/base/Geometry.h"
#include "engine/model/BaseElement.h"
#include "engine/model/BaseLabel.h"

#include <optional>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

class CSVGImageLabel;

// What the shapes of that part cover, without their transforms.
Rect getDrawnBounds(const BaseLabel& part);

// A drawing in the text. Its shapes are labels below it; on the page one element stands for all of it.
class CSVGLabel : public BaseLabel {
public:
    CSVGLabel(int startIndex, SharedAttributes attributes);

    // The size on the page, in the room that the layout offers.
    float getWidth(float room, float em = 16) const { return sizeIn(room, em, width, viewBox.width()); }
    float getHeight(float room, float em = 16) const { return sizeIn(room, em, height, viewBox.height()); }
    bool hasOwnWidth() const { return width != Length(); }
    // A share of the page's height means nothing where the shape is known.
    bool hasOwnHeight() const {
        return height != Length() && (height.fraction == 0 || viewBox.height() <= 0);
    }
    // A length of one of its shapes, in its own pixels: "50%", "3cm".
    float findLength(const std::string& text, bool isAcross) const;
    int getX() const { return x; }
    int getY() const { return y; }

    // The part of the drawing's own plane that is shown; empty when the book doesn't say.
    const Rect& getViewBox() const { return viewBox; }
    // What the shapes cover.
    const Rect& getContentBounds() const { return contentBounds; }
    // The view box; without one, all shapes.
    Rect getShownPart() const;
    // Without a view box it shows that much.
    void showWhole(const Rect& plane);
    bool hasShapes() const;
    bool showsPictures() const;
    // The picture, when the drawing is nothing but a frame around one.
    const CSVGImageLabel* findOnlyPicture() const;

    // Labels that show only where others refer to them.
    void addDefinitions(BaseLabel& label) { definitions.push_back(&label); }
    using LabelsById = std::unordered_map<std::string_view, const BaseLabel*>;
    // Once all of it is read. Drawings of a page may use what others of it define.
    void indexDefinitions(LabelsById& ofPage);
    // Null when there is no such label.
    const BaseLabel* findById(std::string_view id) const;
    // What a "use" tag refers to, or a gradient that is like another.
    const BaseLabel* findUsed(const BaseLabel& use) const;
    // From that label's own plane to the one of the tag that uses it.
    TransformMatrix getPlaneOfUsed(const BaseLabel& use, const BaseLabel& used) const;

    // Inside another drawing: from its pixels to that one's.
    TransformMatrix getPlaneInDrawing() const;
    // From its pixels to that place. Without a view box it is never enlarged beyond the given scale.
    TransformMatrix getPlaneIn(const Rect& place, float largest) const;
    // Whether it can be said where all its words stand.
    bool placesWords() const;
    // A key or a badge with words on it, hardly higher than a line of text.
    bool isSign() const;
    // Whether it has the shape of a page of that size and places its words.
    bool canFillPage(const Rect& page) const;
    // Then the page is the drawing's own plane, and words stand where the drawing puts them.
    bool isWholePage() const { return wholePage; }
    void setWholePage() { wholePage = true; }

private:
    struct Length {
        float absolute = 0;
        float ems = 0;      // of the text around
        float fraction = 0; // of the room

        bool operator==(const Length&) const = default;
    };

    bool usesDefinitions(const BaseLabel& label) const;
    static Length parseLength(const std::string* text);
    static float sizeIn(float room, float em, const Length& length, float viewed);

    Length width;
    Length height;
    int x = 0;
    int y = 0;
    Rect viewBox;
    Rect contentBounds; // once all of it is read
    bool wholePage = false;
    std::vector<const BaseLabel*> definitions;
    LabelsById labelsById;
    const LabelsById* labelsOfPage = nullptr;
};

// The groups of a drawing are labels too, as are its texts and the drawings in it.
bool isDrawnGroup(const BaseLabel& label);
// Of a group or a shape; nothing when it can't be read.
std::optional<TransformMatrix> getDrawnTransform(const BaseLabel& label,
                                                 std::string_view attribute = "transform");

class CSVGElement : public ObjectElement {
public:
    CSVGElement() : ObjectElement(ElementType::SVG) {}
};

}
