#include "engine/draw/DrawingPainter.h"

#include "engine/draw/PictureStore.h"
#include "engine/model/BaseLabel.h"
#include "engine/readers/BaseReader.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/svg/CSVGShapeLabel.h"

#include <algorithm>

namespace engine {

namespace {

uint32_t colourOf(const CSVGShapeLabel::Paint& paint) {
    return static_cast<uint32_t>(paint.opacity * 255) << 24 | (static_cast<uint32_t>(paint.colour) & 0xFFFFFF);
}

}

void DrawingPainter::drawElement(const BaseElement& element) {
    const BaseLabel* label = element.getTagLabel();
    if (!label || label->getKind() != TagKind::Svg) return;
    const auto& drawing = static_cast<const CSVGLabel&>(*label);
    Rect place{element.getX(), element.getY(), element.getEndX(), element.getEndY()};
    Rect shown = drawing.getShownPart();
    if (shown.width() <= 0 || shown.height() <= 0) return;

    // Shrunk to fit, never enlarged.
    float scale = std::min({place.width() / shown.width(), place.height() / shown.height(), 1.0f});
    ClipScope clip(canvas.output);
    canvas.output.clipRect(ClipOperation::Intersect, place);
    TransformScope scaled(
        canvas, {scale, 0, 0, scale, place.left - shown.left * scale, place.top - shown.top * scale});
    drawChildren(drawing);
}

void DrawingPainter::drawChildren(const BaseLabel& label) {
    for (const BaseLabel* child : label.getChildren()) {
        if (child->getKind() == TagKind::SvgImage) drawPicture(static_cast<const CSVGImageLabel&>(*child));
        if (child->getKind() < TagKind::SvgRect || child->getKind() > TagKind::SvgPath) continue;
        drawShape(static_cast<const CSVGShapeLabel&>(*child));
        drawChildren(*child);
    }
}

void DrawingPainter::drawShape(const CSVGShapeLabel& shape) {
    auto path = canvas.output.createPath();
    if (!shape.addToPath(*path)) return;
    if (shape.getFill().isOn) {
        canvas.output.getBrush().setColor(colourOf(shape.getFill()));
        canvas.output.fillPath(*path);
    }
    if (!shape.getStroke().isOn) return;
    IZQOutputPen& pen = canvas.output.getPen();
    pen.setColor(colourOf(shape.getStroke()));
    pen.setWidth(shape.getStrokeWidth());
    pen.setDashStyle(IZQOutputPen::Solid);
    canvas.output.strokePath(*path);
}

void DrawingPainter::drawPicture(const CSVGImageLabel& picture) {
    const Rect& rect = picture.getBounds();
    float zoom = canvas.zoom();
    auto image =
        canvas.pictures.find(picture.getSource(), canvas.reader.usesResourceReader(),
                             static_cast<int>(rect.width() * zoom), static_cast<int>(rect.height() * zoom));
    if (image) canvas.output.drawImage(*image, rect, nullptr, 1);
}

}
