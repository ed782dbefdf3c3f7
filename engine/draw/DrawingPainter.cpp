#include "engine/draw/DrawingPainter.h"

#include "engine/draw/GradientPaint.h"
#include "engine/html/CHtmlSnippetOutputSystem.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/model/BaseLabel.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/text/Numbers.h"

#include <utility>

namespace engine {

std::optional<uint32_t> DrawingPainter::colourOf(const CSVGShapeLabel::Paint& paint) const {
    if (!paint.isOn) return {};
    return drawnColour(canvas, paint.colour, paint.opacity, isTurned);
}

bool DrawingPainter::fillWithGradient(const CSVGShapeLabel::Paint& paint, const Rect& bounds,
                                      const IZQOutputPath& area) {
    return GradientPaint{*drawing, paint.gradient, bounds, paint.opacity, isTurned}.fill(canvas, area);
}

void DrawingPainter::drawElement(const BaseElement& element, const Rect& place) {
    const BaseLabel* label = element.getTagLabel();
    if (!label || label->getKind() != TagKind::Svg) return;
    drawing = static_cast<const CSVGLabel*>(label);
    Rect shown = drawing->getShownPart();
    if (shown.width() <= 0 || shown.height() <= 0) return;

    ClipScope clip(canvas.output);
    canvas.output.clipRect(ClipOperation::Intersect, place);
    // Lines and areas are turned for a dark page, pictures aren't.
    isTurned = canvas.isNight(*drawing) && !drawing->showsPictures();
    // Under a drawing that is the whole page lies the page's own.
    if (!drawing->isWholePage() && !isTurned) boxes.drawPaper(place, *drawing);
    TransformScope scaled(canvas, drawing->getPlaneIn(place, canvas.layout.getPictureScale()));
    if (canvas.snippet) canvas.snippet->beginSvg(canvas.transform, shown);
    drawChildren(*drawing);
    if (canvas.snippet) canvas.snippet->endSvg();
}

void DrawingPainter::drawChildren(const BaseLabel& label) {
    for (const BaseLabel* child : label.getChildren())
        if (child->getKind() != TagKind::LabelText) drawPart(*child);
}

void DrawingPainter::drawPart(const BaseLabel& part) {
    if (part.isHidden()) return;
    std::optional<TransformScope> moved;
    if (part.getAttributes()->find("transform"))
        moved.emplace(canvas, getDrawnTransform(part).value_or(TransformMatrix()));
    if (isDrawnGroup(part)) drawUsed(part);
    const bool isVisible = !part.isInvisible();
    if (isVisible && part.getKind() == TagKind::SvgImage) {
        const auto& picture = static_cast<const CSVGImageLabel&>(part);
        canvas.drawPicture(picture.getSource(), picture.getBounds());
        if (canvas.snippet) canvas.snippet->addSvgImage(picture.getSource(), picture.getBounds());
    } else if (isVisible && part.getKind() >= TagKind::SvgRect && part.getKind() <= TagKind::SvgPath) {
        drawShape(static_cast<const CSVGShapeLabel&>(part));
    }
    if (part.getKind() != TagKind::SvgImage) drawChildren(part);
}

// Shapes may refer to each other in circles, or double with each step.
void DrawingPainter::drawUsed(const BaseLabel& use) {
    constexpr int deepest = 10, most = 20000;
    const BaseLabel* used = drawing->findUsed(use);
    if (!used || used->getKind() == TagKind::Svg || usedDepth == deepest || ++usedCount > most) return;
    const auto numberOf = [&](std::string_view name) {
        const std::string* text = use.getAttributes()->find(name);
        return text ? stringToFloat(*text) : 0;
    };
    TransformScope placed(canvas, {1, 0, 0, 1, numberOf("x"), numberOf("y")});
    ++usedDepth;
    const CSSStyle* const outer = std::exchange(user, use.getComputedStyle());
    drawPart(*used);
    user = outer;
    --usedDepth;
}

void DrawingPainter::drawShape(const CSVGShapeLabel& shape) {
    auto path = canvas.output.createPath();
    if (!shape.addToPath(*path)) return;
    const CSVGShapeLabel::Paint inside = shape.getFill(user), outline = shape.getStroke(user);
    const std::optional<uint32_t> fill = colourOf(inside), stroke = colourOf(outline);
    if (fill && !fillWithGradient(inside, shape.getBounds(), *path)) {
        canvas.output.getBrush().setColor(*fill);
        canvas.output.fillPath(*path);
    }
    if (stroke) {
        IZQOutputPen& pen = canvas.output.getPen();
        pen.setColor(*stroke);
        pen.setWidth(shape.getStrokeWidth(user));
        pen.setDashStyle(IZQOutputPen::Solid);
        auto line = outline.gradient.empty() ? nullptr : canvas.output.createPath(path.get());
        if (line) line->widen(pen);
        if (!line || !fillWithGradient(outline, shape.getBounds(), *line)) canvas.output.strokePath(*path);
    }
    if (canvas.snippet)
        canvas.snippet->addPath(*path, fill, stroke, static_cast<int>(shape.getStrokeWidth(user)));
}

}
