#pragma once

#include "engine/svg/CSVGShapeLabel.h"

#include <vector>

namespace engine {

// An outline of lines and curves, as the "d" attribute of a path tells it.
class CSVGPathLabel : public CSVGShapeLabel {
public:
    CSVGPathLabel(int startIndex, SharedAttributes attributes);
    bool addToPath(IZQOutputPath& path) const override;

    struct Segment {
        enum Kind { Move, Line, Cubic, Quadratic, Close };
        Kind kind;
        // Absolute. What has one control point has it twice, what has none has its end there.
        Point control1;
        Point control2;
        Point end;
    };
    const std::vector<Segment>& getSegments() const { return segments; }

private:
    void computeBounds();

    std::vector<Segment> segments;
};

// Makes the box hold the point.
void widen(Rect& box, Point point);

}
