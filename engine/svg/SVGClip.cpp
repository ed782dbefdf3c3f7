/*
 * Builds a clip area by walking the groups, shapes and references below a clip tag. Each step
 * combines its own transform with that of its parent, and a shape's outline is moved by the result
 * and added to one shared path.
 */
#include "engine/svg/SVGClip.h"

#include "engine/css/CSSStyle.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/svg/CSVGShapeLabel.h"

#include <algorithm>

namespace engine {

namespace {

// Shapes may refer to each other in circles, or double with each step.
class ClipMaker {
public:
    ClipMaker(const CSVGLabel& drawing, IZQOutputPath& area) : drawing(drawing), area(area) {}

    bool add(const BaseLabel& part, const TransformMatrix& outer) {
        constexpr int deepest = 20, most = 2000;
        // count runs over the whole walk and is never lowered, while depth follows the nesting;
        // together they end circles and limit references that double.
        if (depth == deepest || ++count > most || part.isHidden()) return false;
        TransformMatrix plane = getDrawnTransform(part).value_or(TransformMatrix());
        TransformMatrix::concat(plane, outer, plane);
        if (isDrawnShape(part)) return addShape(static_cast<const CSVGShapeLabel&>(part), plane);
        if (!isDrawnGroup(part)) return false;
        ++depth;
        bool isAdded = false;
        if (const BaseLabel* used = drawing.findUsed(part)) {
            TransformMatrix placed = drawing.getPlaneOfUsed(part, *used);
            TransformMatrix::concat(placed, plane, placed);
            isAdded = add(*used, placed);
        }
        // No short cut with ||, since the other children have to be added even when one before
        // them gave a shape.
        for (const BaseLabel* child : part.getChildren())
            isAdded |= add(*child, plane);
        --depth;
        return isAdded;
    }

private:
    bool addShape(const CSVGShapeLabel& shape, const TransformMatrix& plane) {
        // The clone only supplies an empty path of the same kind; transforming it alone leaves the
        // shapes added before in place.
        const std::unique_ptr<IZQOutputPath> outline = area.clone();
        outline->reset();
        if (!shape.addToPath(*outline)) return false;
        outline->transform(plane);
        area.addPath(*outline);
        const CSSStyle* style = shape.getComputedStyle();
        // The area has one fill mode, so a single even-odd shape sets it for all of them.
        if (style && style->clipRule == FillRule::EvenOdd) area.setFillMode(0);
        return true;
    }

    const CSVGLabel& drawing;
    IZQOutputPath& area;
    int count = 0, depth = 0;
};

}

std::unique_ptr<IZQOutputPath> makeSVGClip(const CSVGLabel& drawing, std::string_view id,
                                           const BaseLabel& part, std::unique_ptr<IZQOutputPath> area) {
    const BaseLabel* clip = drawing.findById(id);
    if (!clip || !isDrawnGroup(*clip)) return nullptr;
    TransformMatrix plane;
    const std::string* units = clip->getAttributes()->find("clipPathUnits");
    if (units && *units == "objectBoundingBox") {
        const Rect bounds = getDrawnBounds(part);
        if (bounds.width() <= 0 || bounds.height() <= 0) return nullptr;
        // Stretches the unit square over the part: for one of 100 by 50 at (10, 20), the point
        // (0.5, 0.5) lands on (60, 45).
        plane = {bounds.width(), 0, 0, bounds.height(), bounds.left, bounds.top};
    }
    area->setFillMode(1);
    return ClipMaker(drawing, *area).add(*clip, plane) ? std::move(area) : nullptr;
}

}
