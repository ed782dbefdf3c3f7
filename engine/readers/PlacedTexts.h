#pragma once

#include "engine/base/Geometry.h"
#include "engine/readers/BaseReader.h"

#include <vector>

namespace engine {

// The texts of a chapter whose styles say at which height of the page they stand. Converters of PDF files
// place every line so, on a page as large as theirs.
class PlacedTexts {
public:
    explicit PlacedTexts(const BaseReader& reader);
    // On the reader's page they would lie over each other, or beyond its end.
    bool areUnreadable() { return reader.getRootLabel() && isUnreadable(*reader.getRootLabel(), {}, false); }

private:
    bool isUnreadable(const BaseLabel& label, Point origin, bool isPlaced);
    bool holdsWords(const BaseLabel& run, bool orPictures = false) const;
    Rect findPlace(const BaseLabel& box, Point origin) const;
    float measure(const BaseLabel& box) const;
    float countLines(const BaseLabel& box, float width) const;
    bool lacksRoom(const Rect& place, float letter) const;

    const BaseReader& reader;
    const Size page;
    std::vector<Rect> places; // of those with nothing between them in the flow: they share a page
};

}
