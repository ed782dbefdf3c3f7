#pragma once

#include "engine/layout/BlockPart.h"

#include <memory>

namespace engine {

// What the markers of a list need at its left beyond its own edges; 0 for all other labels.
float getMarkerRoom(const BaseLabel& list, float roomAround);

class ListLayout : public LabelLayout {
public:
    using LabelLayout::LabelLayout;
    void layout();

private:
    void layoutItems();
    void layoutItem(BaseLabel& item, int number);
    void keepLine(const BaseLabel& item, const FlowPlace& start);
    bool standsBesideFloat(const BaseLabel& item) const;
    void placeOutsideMarker(const BaseLabel& item, std::unique_ptr<ListMarker> marker);
    std::unique_ptr<ListMarker> makeMarker(BaseLabel& item, int number) const;
};

}
