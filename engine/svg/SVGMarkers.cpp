/*
 * Finds where a line's markers go, and how each is turned and sized. The steps of the path become
 * corners, which know their place and the points the line comes from and leads to. MarkerPlacer
 * then makes a plane for one marker at one corner, with the angle taken from those neighbours. The
 * result lists the marker at the start, then those in between, then the one at the end.
 */
#include "engine/svg/SVGMarkers.h"

#include "engine/css/CSSStyle.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/svg/SVGViewport.h"
#include "engine/text/Numbers.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

struct Corner {
    Point place, before, behind; // what the line comes from and leads to
};

// Two equal points have no direction and give the zero vector, which angleOf relies on to know a
// line's start.
Point directionTo(Point from, Point to) {
    const float length = std::hypot(to.x - from.x, to.y - from.y);
    return length > 0 ? Point{(to.x - from.x) / length, (to.y - from.y) / length} : Point{};
}

// Makes one corner for each step. A corner first leads to itself; the next step, unless it is a
// move, fills in where it really leads.
std::vector<Corner> findCorners(const IZQOutputPath& line) {
    std::vector<Corner> corners;
    for (const IZQOutputPath::Step& step : line.getSteps()) {
        const Point end = step.points[step.kind == IZQOutputPath::Step::Cubic ? 2 : 0];
        Point before = end;
        if (step.kind != IZQOutputPath::Step::Move && !corners.empty()) {
            Corner& last = corners.back();
            before = last.place;
            last.behind = end;
            // A curve leaves and arrives along its control points. One that coincides with its end
            // shows no direction, so the other end of the curve stands in for it.
            if (step.kind == IZQOutputPath::Step::Cubic) {
                if (step.points[0] != last.place) last.behind = step.points[0];
                if (step.points[1] != end) before = step.points[1];
            }
        }
        corners.push_back({end, before, end});
    }
    return corners;
}

class MarkerPlacer {
public:
    // Keeps references only, so the drawing and the style must outlive the placer.
    MarkerPlacer(const CSVGLabel& drawing, const CSSStyle& style) : drawing(drawing), style(style) {}

    void add(std::vector<SVGMarker>& markers, const std::string& id, const Corner& corner) const {
        const BaseLabel* shape = id.empty() ? nullptr : drawing.findById(id);
        if (!shape || !isDrawnGroup(*shape)) return;
        const auto textOf = [&](std::string_view name) { return shape->getAttributes()->find(name); };
        const auto numberOf = [&](std::string_view name, float otherwise) {
            return textOf(name) ? stringToFloat(*textOf(name), otherwise) : otherwise;
        };
        const float width = numberOf("markerWidth", 3), height = numberOf("markerHeight", 3);
        const std::optional<Rect> viewBox = readViewBox(*shape);
        // The smaller ratio makes the whole viewBox fit: one of 10 by 10 in a marker of 3 by 3
        // gives 0.3, and a stroke width of 2 then makes it 0.6.
        float scale = viewBox ? std::min(width / viewBox->width(), height / viewBox->height()) : 1;
        const std::string* units = textOf("markerUnits");
        if (!units || *units != "userSpaceOnUse") scale *= style.strokeWidth;

        const float angle = angleOf(textOf("orient"), corner);
        const float cosine = scale * std::cos(angle), sine = scale * std::sin(angle);
        TransformMatrix plane{cosine, sine, -sine, cosine, 0, 0};
        Point origin{numberOf("refX", 0), numberOf("refY", 0)};
        // The plane has no shift yet, so this only turns and scales the reference point. The shift
        // then puts that point on the corner: refX 5 at scale 2, unturned, becomes 10, and a
        // corner at 100 gets tx 90.
        plane.mapPoint(origin);
        plane.tx = corner.place.x - origin.x;
        plane.ty = corner.place.y - origin.y;
        markers.push_back({shape, plane});
    }

private:
    static float angleOf(const std::string* orient, const Corner& corner) {
        if (!orient) return 0;
        if (!orient->starts_with("auto")) return stringToFloat(*orient) * std::numbers::pi_v<float> / 180;
        const Point in = directionTo(corner.before, corner.place),
                    out = directionTo(corner.place, corner.behind);
        const bool isStart = in == Point{};
        // The sum of two unit vectors points halfway between them: in (1, 0) and out (0, 1) give
        // 45 degrees. At a start the first is zero, so the way out decides alone.
        const float angle = std::atan2(in.y + out.y, in.x + out.x);
        return isStart && *orient == "auto-start-reverse" ? angle + std::numbers::pi_v<float> : angle;
    }

    const CSVGLabel& drawing;
    const CSSStyle& style;
};

}

std::vector<SVGMarker> placeSVGMarkers(const CSVGLabel& drawing, const IZQOutputPath& line,
                                       const CSSStyle& style) {
    std::vector<SVGMarker> markers;
    if (style.markerStart.empty() && style.markerMid.empty() && style.markerEnd.empty()) return markers;
    const std::vector<Corner> corners = findCorners(line);
    if (corners.empty()) return markers;
    const MarkerPlacer placer(drawing, style);
    placer.add(markers, style.markerStart, corners.front());
    // The ends are left out here. A line with a single corner gets its start and end markers both
    // there.
    for (size_t i = 1; i + 1 < corners.size(); ++i)
        placer.add(markers, style.markerMid, corners[i]);
    placer.add(markers, style.markerEnd, corners.back());
    return markers;
}

}
