/*
 * Walks the tags of an SVG drawing and paints them on the page's output. drawElement sets the
 * clip, the treatment of dark pages and the scale; drawPart then deals with one tag, its transform
 * and its clip, and reaches its children through drawChildren. References, patterns and markers
 * enter the same walk again. They put back user, the style that a referring tag lends to shapes,
 * and usedDepth when they are done, while usedCount grows over the whole drawing to bound the
 * work.
 */
#include "engine/draw/DrawingPainter.h"

#include "engine/book/PictureStore.h"
#include "engine/css/CSSStyle.h"
#include "engine/draw/GradientPaint.h"
#include "engine/html/CHtmlSnippetOutputSystem.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/model/BaseLabel.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/svg/SVGClip.h"
#include "engine/svg/SVGMarkers.h"
#include "engine/svg/SVGPattern.h"
#include "engine/svg/SVGViewport.h"

#include <utility>

namespace engine {

namespace {

// Shapes may refer to each other in circles, or double with each step.
constexpr int DeepestUse = 10, MostUses = 20000;

// When the path is nothing but an upright one.
std::optional<Rect> findRectangle(const IZQOutputPath& path) {
    // Each step must end on a corner of the bounds and run level or upright from the one before.
    // 0,0 to 10,0 to 10,5 to 0,5 passes; a step from 10,0 to 0,5 is slanted and fails. Up to six
    // steps leave room for returning to the start. The exact comparison is meant: a path that is
    // slightly off is merely clipped as a path.
    Rect bounds;
    const auto steps = path.getSteps();
    if (!path.getBounds(0, bounds) || steps.size() < 4 || steps.size() > 6) return {};
    for (size_t i = 0; i < steps.size(); ++i) {
        const Point corner = steps[i].points[0], before = steps[i ? i - 1 : 0].points[0];
        const bool isCorner = (corner.x == bounds.left || corner.x == bounds.right) &&
                              (corner.y == bounds.top || corner.y == bounds.bottom);
        const bool isMove = steps[i].kind == IZQOutputPath::Step::Move;
        const bool isUpright = isMove || corner.x == before.x || corner.y == before.y;
        if (!isCorner || !isUpright || steps[i].kind == IZQOutputPath::Step::Cubic) return {};
    }
    return bounds;
}

}

std::optional<uint32_t> DrawingPainter::colourOf(const CSVGShapeLabel::Paint& paint) const {
    if (!paint.isOn) return {};
    return drawnColour(canvas, paint.colour, paint.opacity, isTurned);
}

// False also when the id names no pattern, which lets fillWithGradient try it as a gradient. The
// area becomes the clip, and the pattern's shapes are drawn once at each place inside it.
bool DrawingPainter::fillWithPattern(const std::string& id, const Rect& bounds, const IZQOutputPath& area) {
    const std::optional<SVGPattern> pattern =
        usedDepth == DeepestUse ? std::nullopt : readSVGPattern(*drawing, id, bounds);
    if (!pattern) return false;
    const ClipScope clip(canvas.output);
    canvas.output.clipPath(area, ClipOperation::Intersect);
    const TransformScope plane(canvas, pattern->plane);
    ++usedDepth;
    // The shapes of a pattern take nothing from the tag that is filled with it.
    const CSSStyle* const outer = std::exchange(user, nullptr);
    for (const Point& place : pattern->places) {
        // Leaves the loop, not the method, so that user and usedDepth are still put back.
        if (++usedCount > MostUses) break;
        const TransformScope placed(canvas, {1, 0, 0, 1, place.x, place.y});
        drawChildren(*pattern->shapes);
    }
    user = outer;
    --usedDepth;
    return true;
}

bool DrawingPainter::fillWithGradient(const CSVGShapeLabel::Paint& paint, const Rect& bounds,
                                      const IZQOutputPath& area) {
    if (!paint.gradient.empty() && fillWithPattern(paint.gradient, bounds, area)) return true;
    return GradientPaint{*drawing, paint.gradient, bounds, paint.opacity, isTurned}.fill(canvas, area);
}

void DrawingPainter::drawElement(const BaseElement& element, const Rect& place) {
    const BaseLabel* label = element.getTagLabel();
    if (!label || label->getKind() != TagKind::Svg) return;
    drawing = static_cast<const CSVGLabel*>(label);
    Rect shown = drawing->getShownPart();
    if (shown.width() <= 0 || shown.height() <= 0) return;

    ClipScope clip(canvas.output);
    // The place is in page coordinates, so the clip has to come before the drawing's own scale is
    // applied.
    canvas.output.clipRect(ClipOperation::Intersect, place);
    // Lines and areas are turned for a dark page, pictures aren't.
    isTurned = canvas.isNight(*drawing) && !drawing->showsPictures();
    // Under a drawing that is the whole page lies the page's own.
    const BaseLabel* around = drawing->getParent();
    const bool isOnDarkPage = around && canvas.isNight(*around);
    // A drawing that keeps its light colours would be hard to see on a dark page, so paper goes
    // under it. This too is in page coordinates and must precede the scale.
    if (!drawing->isWholePage() && !isTurned && isOnDarkPage) boxes.layPaper(place, *drawing);
    TransformScope scaled(canvas, drawing->getPlaneIn(place, canvas.layout.getPictureScale()));
    if (canvas.snippet) canvas.snippet->beginSvg(canvas.transform, shown);
    drawChildren(*drawing);
    if (canvas.snippet) canvas.snippet->endSvg();
}

void DrawingPainter::drawChildren(const BaseLabel& label) {
    for (const BaseLabel* child : label.getChildren())
        if (child->getKind() != TagKind::LabelText) drawPart(*child);
}

// The transform comes first, so that the clip is read in the part's own coordinates; both last
// until the children are drawn. A hidden part drops out with its children, while an invisible one
// skips only its own shape or picture.
void DrawingPainter::drawPart(const BaseLabel& part) {
    if (part.isHidden()) return;
    std::optional<TransformScope> moved;
    const TransformMatrix plane = getDrawnTransform(part).value_or(TransformMatrix());
    if (plane != TransformMatrix()) moved.emplace(canvas, plane);
    const CSSStyle* style = part.getComputedStyle();
    std::optional<ClipScope> clip;
    if (style && !style->clipLink.empty()) {
        clip.emplace(canvas.output);
        clipTo(style->clipLink, part);
    }
    if (isDrawnGroup(part)) drawUsed(part);
    const bool isVisible = !part.isInvisible();
    if (isVisible && part.getKind() == TagKind::SvgImage) {
        // The casts rest on the kind alone: the tags from SvgRect to SvgPath must stay together in
        // TagKind and be shape labels.
        drawPicture(static_cast<const CSVGImageLabel&>(part));
    } else if (isVisible && part.getKind() >= TagKind::SvgRect && part.getKind() <= TagKind::SvgPath) {
        drawShape(static_cast<const CSVGShapeLabel&>(part));
    }
    if (part.getKind() != TagKind::SvgImage) drawChildren(part);
}

// In its own shape, unless the drawing says otherwise.
void DrawingPainter::drawPicture(const CSVGImageLabel& picture) {
    const PictureSize size =
        canvas.pictures.naturalSize(picture.getSource(), canvas.reader.usesResourceReader());
    const auto width = static_cast<float>(size.width), height = static_cast<float>(size.height);
    if (width <= 0 || height <= 0) return;
    Rect place = picture.getBounds();
    const bool hasWidth = place.width() > 0, hasHeight = place.height() > 0;
    // A missing side follows from the other. For a picture of 400 by 200, a height of 100 gives a
    // width of 200. With both missing the width is the natural 400, from which the next line gets
    // 200, so the width must be settled first.
    if (!hasWidth) place.right = place.left + (hasHeight ? place.height() * width / height : width);
    if (!hasHeight) place.bottom = place.top + place.width() * height / width;
    const Rect shown = fitViewBox({0, 0, width, height}, place, picture).mapRect({0, 0, width, height});
    const ClipScope clip(canvas.output);
    // Only a picture that is scaled to cover its place sticks out of it and needs the clip.
    if (shown.width() > place.width() || shown.height() > place.height())
        canvas.output.clipRect(ClipOperation::Intersect, place);
    canvas.drawPicture(picture.getSource(), shown);
    if (canvas.snippet) canvas.snippet->addSvgImage(picture.getSource(), shown);
}

void DrawingPainter::drawUsed(const BaseLabel& use) {
    const BaseLabel* used = drawing->findUsed(use);
    // usedDepth stops circles, usedCount breadth: ten references on each of ten levels would make
    // ten thousand million parts, though no chain is too deep. A reference to the drawing itself
    // is refused at once.
    if (!used || used == drawing || usedDepth == DeepestUse || ++usedCount > MostUses) return;
    TransformScope placed(canvas, drawing->getPlaneOfUsed(use, *used));
    ++usedDepth;
    // The used part is drawn with the style of the tag that refers to it, since one shape may look
    // different for each use.
    const CSSStyle* const outer = std::exchange(user, use.getComputedStyle());
    drawPart(*used);
    user = outer;
    --usedDepth;
}

// The line goes over the filling and the markers over both. A plain colour fills the shape only
// when neither a pattern nor a gradient did.
void DrawingPainter::drawShape(const CSVGShapeLabel& shape) {
    auto path = canvas.output.createPath();
    if (!shape.addToPath(*path)) return;
    path->setFillMode(shape.isFilledEvenOdd(user) ? 0 : 1);
    const CSVGShapeLabel::Paint inside = shape.getFill(user);
    const std::optional<uint32_t> fill = colourOf(inside), stroke = colourOf(shape.getStroke(user));
    if (fill && !fillWithGradient(inside, shape.getBounds(), *path)) {
        canvas.output.getBrush().setColor(*fill);
        canvas.output.fillPath(*path);
    }
    if (stroke) drawLine(shape, *path);
    if (canvas.snippet)
        canvas.snippet->addPath(*path, fill, stroke, static_cast<int>(shape.getStrokeWidth(user)));
    drawMarkers(shape, *path);
}

// Only for a shape whose stroke has a colour, as drawShape has checked. Patterns and gradients
// fill areas, so for them a copy of the path is widened into the outline of the line; the path
// itself stays whole for a plain stroke and for the markers.
void DrawingPainter::drawLine(const CSVGShapeLabel& shape, const IZQOutputPath& path) {
    const CSVGShapeLabel::Paint paint = shape.getStroke(user);
    IZQOutputPen& pen = canvas.output.getPen();
    pen.setColor(*colourOf(paint));
    shape.setUpPen(pen, user);
    auto line = paint.gradient.empty() ? nullptr : canvas.output.createPath(&path);
    if (line) line->widen(pen);
    if (!line || !fillWithGradient(paint, shape.getBounds(), *line)) canvas.output.strokePath(path);
    // As all others expect it.
    static const CSSStyle usual;
    // The pen belongs to the output and is shared. ElementPainter's text field, for one, sets only
    // width, colour and dashes and would inherit these three.
    pen.setLineCap(usual.strokeCap);
    pen.setLineJoin(usual.strokeJoin);
    pen.setMiterLimit(usual.miterLimit);
}

// A marker may have lines with markers.
void DrawingPainter::drawMarkers(const CSVGShapeLabel& shape, const IZQOutputPath& path) {
    const CSSStyle* style = shape.getComputedStyle();
    const bool isLine = shape.getKind() >= TagKind::SvgLine && shape.getKind() <= TagKind::SvgPath;
    if (!style || !isLine || usedDepth == DeepestUse) return;
    for (const SVGMarker& marker : placeSVGMarkers(*drawing, path, *style)) {
        // Nothing is left to put back here, as user and usedDepth are restored within each round.
        if (++usedCount > MostUses) return;
        const TransformScope placed(canvas, marker.plane);
        ++usedDepth;
        const CSSStyle* const outer = std::exchange(user, nullptr);
        drawChildren(*marker.shape);
        user = outer;
        --usedDepth;
    }
}

void DrawingPainter::clipTo(const std::string& id, const BaseLabel& part) {
    const auto area = makeSVGClip(*drawing, id, part, canvas.output.createPath());
    // Without an area the part is drawn unclipped.
    if (!area) return;
    // Charts have thousands of lines inside the same frame, and rectangles cost next to nothing.
    if (const std::optional<Rect> frame = findRectangle(*area))
        canvas.output.clipRect(ClipOperation::Intersect, *frame);
    else
        canvas.output.clipPath(*area, ClipOperation::Intersect);
}

}
