#include "engine/draw/DrawingPainter.h"

#include "engine/draw/Colours.h"
#include "engine/html/CHtmlSnippetOutputSystem.h"
#include "engine/model/BaseLabel.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/svg/CSVGShapeLabel.h"

#include <algorithm>
#include <optional>

namespace engine {

namespace {

std::optional<uint32_t> colourOf(const CSVGShapeLabel::Paint& paint) {
    if (!paint.isOn) return {};
    return static_cast<uint32_t>(paint.opacity * 255) << 24 |
           (static_cast<uint32_t>(paint.colour) & 0xFFFFFF);
}

}

void DrawingPainter::drawElement(const BaseElement& element, const Rect& place) {
    const BaseLabel* label = element.getTagLabel();
    if (!label || label->getKind() != TagKind::Svg) return;
    const auto& drawing = static_cast<const CSVGLabel&>(*label);
    Rect shown = drawing.getShownPart();
    if (shown.width() <= 0 || shown.height() <= 0) return;

    // Shrunk to fit, never enlarged.
    float scale = std::min({place.width() / shown.width(), place.height() / shown.height(), 1.0f});
    ClipScope clip(canvas.output);
    canvas.output.clipRect(ClipOperation::Intersect, place);
    // The text on a drawing that is the whole page is light.
    if (!drawing.isWholePage()) boxes.drawPaper(place, drawing);
    TransformScope scaled(
        canvas, {scale, 0, 0, scale, place.left - shown.left * scale, place.top - shown.top * scale});
    if (canvas.snippet) canvas.snippet->beginSvg(canvas.transform, shown);
    drawChildren(drawing);
    if (canvas.snippet) canvas.snippet->endSvg();
}

void DrawingPainter::drawChildren(const BaseLabel& label) {
    for (const BaseLabel* child : label.getChildren()) {
        const bool isShape = child->getKind() >= TagKind::SvgRect && child->getKind() <= TagKind::SvgPath;
        const bool isPicture = child->getKind() == TagKind::SvgImage;
        if (child->isHidden() || !(isShape || isPicture || isDrawnGroup(*child))) continue;
        TransformScope moved(canvas, getDrawnTransform(*child).value_or(TransformMatrix()));
        if (isPicture) {
            const auto& picture = static_cast<const CSVGImageLabel&>(*child);
            canvas.drawPicture(picture.getSource(), picture.getBounds());
            if (canvas.snippet) canvas.snippet->addSvgImage(picture.getSource(), picture.getBounds());
            continue;
        }
        if (isShape) drawShape(static_cast<const CSVGShapeLabel&>(*child));
        drawChildren(*child);
    }
}

void DrawingPainter::drawShape(const CSVGShapeLabel& shape) {
    auto path = canvas.output.createPath();
    if (!shape.addToPath(*path)) return;
    std::optional<uint32_t> fill = colourOf(shape.getFill()), stroke = colourOf(shape.getStroke());
    if (fill) {
        canvas.output.getBrush().setColor(*fill);
        canvas.output.fillPath(*path);
    }
    if (stroke) {
        IZQOutputPen& pen = canvas.output.getPen();
        pen.setColor(*stroke);
        pen.setWidth(shape.getStrokeWidth());
        pen.setDashStyle(IZQOutputPen::Solid);
        canvas.output.strokePath(*path);
    }
    if (canvas.snippet)
        canvas.snippet->addPath(*path, fill, stroke, static_cast<int>(shape.getStrokeWidth()));
}

}
