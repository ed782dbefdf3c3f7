#pragma once

#include "engine/layout/BlockPart.h"

#include <optional>
#include <string_view>
#include <vector>

namespace engine {

class DrawingLayout : public LabelLayout {
public:
    using LabelLayout::LabelLayout;
    void layout();
    // Those of a drawing that stands in a line of text. False when there is no such line.
    bool placeWordsIn(const CSVGLabel& drawing);

private:
    void layoutPage(const CSVGLabel& drawing);
    void placeWords(const BaseLabel& label, const TransformMatrix& plane);
    void placeRun(const BaseLabel& words, const TransformMatrix& plane);
    float shiftOf(const BaseLabel& words, std::string_view attribute) const;

    struct Pen { // on the plane of the words' own tag
        Point place;
        std::vector<std::optional<float>>
            lefts;                           // that the drawing names for the next letters, the last first
        const BaseLabel* anchored = nullptr; // the words whose middle or end stands at the place
    };
    Pen pen;
};

}
