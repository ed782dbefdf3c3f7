#include "engine/draw/DrawingPainter.h"

#include "engine/draw/Colours.h"
#include "engine/html/CHtmlSnippetOutputSystem.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/model/BaseLabel.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/svg/SVGGradient.h"
#include "engine/text/Numbers.h"

#include <utility>

namespace engine {

std::optional<uint32_t> DrawingPainter::colourOf(const CSVGShapeLabel::Paint& paint) const {
    if (!paint.isOn) return {};
    const uint32_t colour =
        static_cast<uint32_t>(paint.opacity * 255) << 24 | (static_cast<uint32_t>(paint.colour) & 0xFFFFFF);
    return isTurned ? canvas.softened(withTurnedBrightness(colour)) : colour;
}

void DrawingPainter::drawElement(const BaseElement& element, const Rect& place) {
    const BaseLabel* label = element.getTagLabel();
    if (!label || label->getKind() != TagKind::Svg) return;
    drawing = static_cast<const CSVGLabel*>(label);
    Rect shown = drawing->getShownPart();
    if (shown.width() <= 0 || shown.height() <= 0) return;

    const float scale = drawing->getScaleIn(place, canvas.layout.getPictureScale());
    ClipScope clip(canvas.output);
    canvas.output.clipRect(ClipOperation::Intersect, place);
    // Lines and areas are turned for a dark page, pictures aren't.
    isTurned = canvas.isNight(*drawing) && !drawing->showsPictures();
    // Under a drawing that is the whole page lies the page's own.
    if (!drawing->isWholePage() && !isTurned) boxes.drawPaper(place, *drawing);
    TransformScope scaled(
        canvas, {scale, 0, 0, scale, place.left - shown.left * scale, place.top - shown.top * scale});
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
    if (part.getKind() == TagKind::SvgImage) {
        const auto& picture = static_cast<const CSVGImageLabel&>(part);
        canvas.drawPicture(picture.getSource(), picture.getBounds());
        if (canvas.snippet) canvas.snippet->addSvgImage(picture.getSource(), picture.getBounds());
    } else if (part.getKind() >= TagKind::SvgRect && part.getKind() <= TagKind::SvgPath) {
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

// False when the drawing has none for the shape.
bool DrawingPainter::drawGradient(const CSVGShapeLabel& shape, const IZQOutputPath& path) {
    const std::string& link = shape.getFillLink(user);
    if (link.empty()) return false;
    const std::optional<SVGGradient> gradient = readSVGGradient(*drawing, link, shape.getBounds());
    if (!gradient) return false;
    AxialShading shading;
    shading.start = gradient->start;
    shading.end = gradient->end;
    shading.isRound = gradient->isRound;
    const float opacity = shape.getFill(user).opacity;
    for (const SVGGradient::Stop& stop : gradient->stops)
        shading.stops.push_back({stop.place, *colourOf({true, stop.colour, stop.opacity * opacity})});
    ClipScope clip(canvas.output);
    canvas.output.clipPath(path, ClipOperation::Intersect);
    TransformScope plane(canvas, gradient->plane);
    canvas.output.fillAxialShading(shading);
    return true;
}

void DrawingPainter::drawShape(const CSVGShapeLabel& shape) {
    auto path = canvas.output.createPath();
    if (!shape.addToPath(*path)) return;
    std::optional<uint32_t> fill = colourOf(shape.getFill(user)), stroke = colourOf(shape.getStroke(user));
    if (fill && !drawGradient(shape, *path)) {
        canvas.output.getBrush().setColor(*fill);
        canvas.output.fillPath(*path);
    }
    if (stroke) {
        IZQOutputPen& pen = canvas.output.getPen();
        pen.setColor(*stroke);
        pen.setWidth(shape.getStrokeWidth(user));
        pen.setDashStyle(IZQOutputPen::Solid);
        canvas.output.strokePath(*path);
    }
    if (canvas.snippet)
        canvas.snippet->addPath(*path, fill, stroke, static_cast<int>(shape.getStrokeWidth(user)));
}

}
