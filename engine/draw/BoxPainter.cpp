/*
 * Paints what lies behind and around a label's text: shadows, colour, gradient, picture and,
 * through BorderPainter, the borders. drawLabelBox sets the order, in which later parts cover
 * earlier ones, and boxPath gives colour, shadows and rounded clips the same outline. findPicture
 * works out where a background picture shows; the drawing of scaled pictures and the questions
 * whether a picture covers the box or lies under words rest on its answer. By night, small
 * pictures may be redrawn as ink, and others get paper beneath them.
 */
#include "engine/draw/BoxPainter.h"

#include "engine/book/PictureStore.h"
#include "engine/canvas/PaintLimit.h"
#include "engine/css/CSSStyle.h"
#include "engine/css/Colours.h"
#include "engine/css/PageStyle.h"
#include "engine/draw/BorderPainter.h"
#include "engine/draw/PictureInk.h"
#include "engine/html/CHtmlSnippetOutputSystem.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/TextElement.h"
#include "engine/readers/BaseReader.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

constexpr float Tolerance = 0.001f;

float widthOf(const Rect& rect) { return std::abs(rect.width()); }
float heightOf(const Rect& rect) { return std::abs(rect.height()); }

Rect moved(const Rect& rect, float dx, float dy) {
    return {rect.left + dx, rect.top + dy, rect.right + dx, rect.bottom + dy};
}

// Puts a picture at its place in the box; its size stays.
void placePicture(Rect& picture, const Rect& box, const CSSStyle& style, bool withLengths) {
    const CSSBackgroundPosition& position = style.backgroundPosition;
    using enum CSSBackgroundPosition::Keyword;
    // The room is negative when the picture is larger than the box, as Cover may make it: 100 wide
    // under a picture of 160 leaves -60, and centring moves it by -30, so that both sides are cut
    // alike.
    float roomX = widthOf(box) - picture.width(), roomY = heightOf(box) - picture.height();
    float dx = 0, dy = 0;
    if (position.type == CSSBackgroundPosition::Keywords) {
        if (position.xKeyword == Right) dx = roomX;
        if (position.xKeyword == Center) dx = roomX / 2;
        if (position.yKeyword == Bottom) dy = roomY;
        if (position.yKeyword == Center) dy = roomY / 2;
    } else if (position.type == CSSBackgroundPosition::Lengths && withLengths) {
        const auto place = [&](CSSLength offset, float room) { // percentages leave equal shares on both sides
            // Fixed lengths stop where the picture touches the far edge: with room for 50, an
            // offset of 80 becomes 50.
            return offset.unit == CSSLength::Percent ? style.resolveLength(offset, room)
                                                     : std::min(style.resolveLength(offset, 0), room);
        };
        dx = place(position.x, roomX);
        dy = place(position.y, roomY);
    }
    picture = moved(picture, dx, dy);
}

// Others are repeated.
bool isScaled(const CSSStyle& style) {
    return style.backgroundSize.type == CSSBackgroundSize::Cover ||
           style.backgroundSize.type == CSSBackgroundSize::Contain ||
           style.backgroundRepeat == BackgroundRepeat::NoRepeat;
}

constexpr float MostOfBox = 0.7f, SomeOfBox = 0.2f;

float shareCoveredBy(const Rect& picture, const Rect& box) {
    const float width = std::min(picture.right, box.right) - std::max(picture.left, box.left);
    const float height = std::min(picture.bottom, box.bottom) - std::max(picture.top, box.top);
    // An empty box can't overlap anything, so the division never sees an area of zero. A picture
    // of 100 by 30 within a box of 100 by 100 gives 0.3.
    return width > 0 && height > 0 ? width * height / (box.width() * box.height()) : 0;
}

// Ornaments mostly have a padding of their box to themselves, or all of it.
bool standsBehindText(const Rect& picture, const Rect& box, const CSSStyle& style) {
    const auto edge = [&](Side side) {
        // The tolerance keeps a picture that ends just where the padding does from counting as
        // behind the text.
        return style.getPadding(side, widthOf(box)) + style.getBorderWidth(side) + Tolerance;
    };
    const Rect text{box.left + edge(SideLeft), box.top + edge(SideTop), box.right - edge(SideRight),
                    box.bottom - edge(SideBottom)};
    return picture.left < text.right && text.left < picture.right && picture.top < text.bottom &&
           text.top < picture.bottom;
}

}

// Borders are stroked along their middle, so the outline runs half a border inside the rectangle.
// BorderPainter and the rounded boxPath both use it, which keeps fill and border on one curve.
Rect insetByBorders(const Rect& rect, const CSSStyle& style) {
    return {rect.left + style.getBorderWidth(SideLeft) / 2, rect.top + style.getBorderWidth(SideTop) / 2,
            rect.right - style.getBorderWidth(SideRight) / 2,
            rect.bottom - style.getBorderWidth(SideBottom) / 2};
}

std::array<float, 4> cornerRadii(const Rect& rect, const CSSStyle& style) {
    Rect box = insetByBorders(rect, style);
    std::array<float, 4> radii, reductions{};
    style.getBorderRadius(radii, box);
    for (float& radius : radii)
        radius = std::max(radius, 0.0f);
    // Two radii on one side may not take more than its length. What is too much is shared in
    // proportion: 80 and 40 on a side of 100 exceed it by 20, lose 13.3 and 6.7, and fit. A corner
    // on two crowded sides takes the larger loss.
    for (int corner = 0; corner < 4; corner++) {
        int next = (corner + 1) % 4;
        float length = corner % 2 ? heightOf(box) : widthOf(box), sum = radii[corner] + radii[next];
        if (sum <= length) continue;
        for (int end : {corner, next})
            reductions[end] = std::max(reductions[end], radii[end] / sum * (sum - length));
    }
    // Only now, since each side has to be measured with the radii as they were before, whatever
    // corner comes first.
    for (int corner = 0; corner < 4; corner++)
        radii[corner] -= reductions[corner];
    return radii;
}

void BoxPainter::drawLabelBox(const Rect& box, const BaseLabel& label, Parts parts, bool isRoot,
                              bool withPicture, int sharedSides) {
    const CSSStyle* style = label.getComputedStyle();
    if (!style) return;
    Rect rect = box;
    if (!canvas.transform.isNonTrivial()) roundRectToPixels(rect); // sharp edges
    const bool isFilled = style->backgroundFlags & CSSStyle::HasColor;
    if ((parts & Background) && !style->boxShadows.empty()) {
        ClipScope scope(canvas.output);
        // A box without a colour of its own would let the shadow show inside it, so the box is cut
        // out; a filled one is painted over it.
        if (!isFilled) canvas.output.clipPath(*boxPath(rect, *style), ClipOperation::Difference);
        drawShadows(rect, label, *style, false);
    }
    if ((parts & Background) && isFilled) {
        int32_t colour =
            style->getBackgroundColor(canvas.colours.background, canvas.isInverted(label),
                                      label.hasClass(LabelClass::FixedColor), isRoot, canvas.animationTime);
        // The root's colour is only converted, while a rule is toned like a line and other boxes
        // like paper.
        const uint32_t shown = isRoot          ? toDrawingColour(colour)
                               : isRule(label) ? canvas.shownLine(colour, label)
                                               : canvas.shownPaper(colour, label);
        fill(shown, *boxPath(rect, *style), nullptr);
        if (!isRoot) drawGradient(rect, label, *style);
        if (canvas.snippet) canvas.snippet->addBackground(*style, rect, shown);
    }
    if (parts & Background) drawShadows(rect, label, *style, true);
    if ((parts & Background) && withPicture) drawBackgroundPicture(rect, label, isRoot);
    if (!(parts & Borders) || !style->hasBorder() || label.getKind() == TagKind::Hr) return;
    BorderPainter(canvas, label, *style, rect).draw(sharedSides);
    if (canvas.snippet) canvas.snippet->addBorder(*style, rect);
}

void BoxPainter::fillRect(uint32_t colour, const Rect& rect, const ShadowRecord* shadow) {
    auto path = canvas.output.createPath();
    path->addRectangle(rect.left, rect.top, rect.width(), rect.height());
    fill(colour, *path, shadow);
}

void BoxPainter::drawPaper(const Rect& rect, const BaseLabel& label) {
    if (canvas.isNight(label)) layPaper(rect, label);
}

void BoxPainter::layPaper(const Rect& rect, const BaseLabel& label) {
    const CSSStyle* style = label.getComputedStyle();
    if (!style) return;
    // Only whole pixels, or a light edge would show around pictures that cover their paper.
    const Rect paper{std::ceil(rect.left), std::ceil(rect.top), std::floor(rect.right),
                     std::floor(rect.bottom)};
    constexpr uint32_t white = 0xFFFFFFFF;
    const uint32_t colour = toDrawingColour(style->getBackgroundColorValue());
    // A colour with no alpha would lay nothing, so white takes its place.
    fillRect(canvas.softened(colour >> 24 ? colour : white), paper);
}

// Answers whether the picture was drawn as ink; on false nothing has been painted and the caller
// draws it the usual way. By day, for tall pictures and on a visible background colour it gives up
// before the picture is looked up.
bool BoxPainter::drawInk(const std::string& path, const Rect& rect, const BaseLabel& label) {
    constexpr float largestSign = 4; // in em
    const CSSStyle* style = canvas.isNight(label) ? label.getComputedStyle() : nullptr;
    // Only the height decides, 64 at a font size of 16; a wide strip may still pass, and
    // findInkByNight is told that it is wide.
    if (!style || rect.height() > largestSign * style->fontSize) return false;
    const bool hasColour = style->backgroundFlags & CSSStyle::HasColor;
    if (hasColour && toDrawingColour(style->getBackgroundColorValue()) >> 24) return false;
    const auto picture =
        canvas.findPicture(path, rect.width() * canvas.zoom(), rect.height() * canvas.zoom());
    if (!picture) return false;
    // Counted before findInkByNight starts on the picture. The cast comes first, so the product of
    // large sides can't overflow an integer.
    canvas.output.getLimit().spendOnNewPixels(static_cast<double>(picture->getWidth()) *
                                              picture->getHeight());
    constexpr uint32_t white = 0xFFFFFFFF;
    const auto ink =
        findInkByNight(picture, canvas.softened(white), rect.width() > largestSign * style->fontSize);
    if (ink) canvas.output.drawImage(*ink, rect, nullptr, 1);
    return ink != nullptr;
}

void BoxPainter::fill(uint32_t colour, const IZQOutputPath& path, const ShadowRecord* shadow) {
    if (colour >> 24 == 0) return;
    IZQOutputBrush& brush = canvas.output.getBrush();
    brush.setColor(colour);
    if (shadow) brush.setBlur(*shadow);
    canvas.output.fillPath(path);
    // The brush is shared, and the next fill without a shadow would come out blurred.
    brush.setBlur({});
}

// Growth moves each edge outwards, or inwards when negative; the shadows pass their spread here.
// Square boxes start from the full rectangle, rounded ones from the middle of the borders.
BoxPainter::Path BoxPainter::boxPath(const Rect& rect, const CSSStyle& style, float growth) const {
    Path path = canvas.output.createPath();
    const auto grow = [growth](const Rect& box) {
        return Rect{box.left - growth, box.top - growth, box.right + growth, box.bottom + growth};
    };
    if (!style.hasBorderRadius()) {
        const Rect box = grow(rect);
        path->addRectangle(box.left, box.top, std::max(box.width(), 0.0f), std::max(box.height(), 0.0f));
        return path;
    }
    const Rect box = grow(insetByBorders(rect, style));
    std::array<float, 4> radii = cornerRadii(rect, style);
    // Square corners stay square however far the box grows; rounded ones follow it: 10 becomes 14
    // with a growth of 4, and 0 with -12.
    for (float& radius : radii)
        if (radius > 0) radius = std::max(radius + growth, 0.0f);
    const auto [topLeft, topRight, bottomRight, bottomLeft] = radii;
    constexpr float reach = 0.4477f; // of a circle's control points from the corner
    path->moveTo(box.left, box.top + topLeft);
    // At radius 10 the control points lie 4.477 from the corner, which comes close to a quarter
    // circle. With radius 0 all points fall on the corner and the curve vanishes.
    path->cubicTo({box.left, box.top + reach * topLeft}, {box.left + reach * topLeft, box.top},
                  {box.left + topLeft, box.top});
    path->lineTo(box.right - topRight, box.top);
    path->cubicTo({box.right - reach * topRight, box.top}, {box.right, box.top + reach * topRight},
                  {box.right, box.top + topRight});
    path->lineTo(box.right, box.bottom - bottomRight);
    path->cubicTo({box.right, box.bottom - reach * bottomRight},
                  {box.right - reach * bottomRight, box.bottom}, {box.right - bottomRight, box.bottom});
    path->lineTo(box.left + bottomLeft, box.bottom);
    path->cubicTo({box.left + reach * bottomLeft, box.bottom}, {box.left, box.bottom - reach * bottomLeft},
                  {box.left, box.bottom - bottomLeft});
    path->closeFigure();
    return path;
}

void BoxPainter::drawShadows(const Rect& rect, const BaseLabel& label, const CSSStyle& style, bool areInner) {
    // In CSS the first shadow lies on top, so the last is painted first.
    for (auto shadow = style.boxShadows.rbegin(); shadow != style.boxShadows.rend(); ++shadow) {
        if (shadow->inset != areInner) continue;
        const ShadowRecord record{true,
                                  style.resolveLength(shadow->offsetX, widthOf(rect)),
                                  style.resolveLength(shadow->offsetY, heightOf(rect)),
                                  style.resolveLength(shadow->blur, widthOf(rect)),
                                  boxShadowColour(*shadow, canvas.isNight(label), canvas.isInverted(label)),
                                  areInner};
        const float spread = style.resolveLength(shadow->spread, widthOf(rect));
        if (areInner)
            drawInnerShadow(rect, style, record, spread);
        else
            drawShadow(rect, style, record, spread);
    }
}

void BoxPainter::drawShadow(const Rect& rect, const CSSStyle& style, const ShadowRecord& shadow,
                            float spread) {
    fill(shadow.colour, *boxPath(moved(rect, shadow.dx, shadow.dy), style, spread), &shadow);
}

// What surrounds the box throws its shadow into it.
void BoxPainter::drawInnerShadow(const Rect& rect, const CSSStyle& style, const ShadowRecord& shadow,
                                 float spread) {
    ClipScope scope(canvas.output);
    clipToBox(rect, style);
    // This is the hole in the shadow: the box moved by the offset and made smaller by the spread.
    // With the rectangle around it and the even-odd rule, the fill covers only what lies between
    // the two.
    Path surroundings = boxPath(moved(rect, shadow.dx, shadow.dy), style, -spread);
    // The outer rectangle must end so far away that its own blurred edge stays outside the clip:
    // offsets of 3 and 4 with a blur of 5 give 18.
    float reach = std::abs(shadow.dx) + std::abs(shadow.dy) + 2 * shadow.blur + 1;
    surroundings->addRectangle(rect.left - reach, rect.top - reach, rect.width() + 2 * reach,
                               rect.height() + 2 * reach);
    constexpr int evenOdd = 0;
    surroundings->setFillMode(evenOdd);
    fill(shadow.colour, *surroundings, &shadow);
}

void BoxPainter::clipToBox(const Rect& rect, const CSSStyle& style) {
    if (style.hasBorderRadius())
        canvas.output.clipPath(*boxPath(rect, style), ClipOperation::Intersect);
    else
        canvas.output.clipRect(ClipOperation::Intersect, rect);
}

void BoxPainter::drawGradient(const Rect& rect, const BaseLabel& label, const CSSStyle& style) {
    const CSSGradient& gradient = style.backgroundGradient;
    // Stops of one colour add nothing to the fill already there. With no stops the answer is true
    // as well, and front() is never called on the empty list.
    const bool isPlain = std::ranges::all_of(
        gradient.stops, [&](const auto& stop) { return stop.color == gradient.stops.front().color; });
    if (isPlain || rect.width() <= 0 || rect.height() <= 0) return;
    const float angle = gradient.angle * std::numbers::pi_v<float> / 180;
    // Angle 0 points up and 90 to the right, as in CSS, with y growing downwards.
    const float dx = std::sin(angle), dy = -std::cos(angle);
    // So long that the corners have the first and the last colour.
    const float half = (std::abs(rect.width() * dx) + std::abs(rect.height() * dy)) / 2;
    const Point middle{(rect.left + rect.right) / 2, (rect.top + rect.bottom) / 2};
    AxialShading shading;
    // The shading goes half its length either way from the middle: a box of 200 by 100 gives 100
    // at 90 degrees and about 106 at 45.
    shading.start = {middle.x - half * dx, middle.y - half * dy};
    shading.end = {middle.x + half * dx, middle.y + half * dy};
    const bool isInverted = canvas.isInverted(label);
    for (const CSSGradient::Stop& stop : gradient.stops)
        shading.stops.push_back(
            {stop.place, canvas.shownPaper(CSSStyle::invertColor(stop.color, isInverted), label)});
    ClipScope scope(canvas.output);
    clipToBox(rect, style);
    canvas.output.fillAxialShading(shading);
}

void BoxPainter::drawBackgroundPicture(const Rect& rect, const BaseLabel& label, bool isRoot) {
    const CSSStyle* labelStyle = label.getComputedStyle();
    if (!labelStyle || !(labelStyle->backgroundFlags & CSSStyle::HasPicture)) return;
    const CSSStyle& style = *labelStyle;
    // A strip that is light as by day would hide the light words on it.
    const bool isNight = canvas.isNight(label) && !canvas.reader.isPrePaginated();
    // Asked before the snippet is told, so a picture left out here isn't in it either.
    if (isNight && liesUnderWords(findPicture(rect, label, isRoot), label)) return;
    if (canvas.snippet) canvas.snippet->addBackgroundImage(style, rect);
    ClipScope scope(canvas.output);
    clipToBox(rect, style);
    // It may let the page shine through, on which its text couldn't be read.
    if (canvas.pictureBoxes.contains(&label) && !canvas.staysLight) layPaper(rect, label);
    if (isScaled(style))
        drawScaledPicture(rect, label, style, isRoot);
    else
        drawTiledPicture(rect, style);
}

bool BoxPainter::isCovered(const Rect& rect, const BaseLabel& label, bool isRoot) const {
    const Rect picture = findPicture(rect, label, isRoot);
    const float share = shareCoveredBy(picture, rect);
    // A large share is enough by itself; a smaller one counts only with words on it and never for
    // the root. 0.75 passes at once, 0.3 needs the words, 0.1 fails.
    return share >= MostOfBox || (share >= SomeOfBox && !isRoot && liesUnderWords(picture, label));
}

// Of the label, and in the colours of the night.
bool BoxPainter::liesUnderWords(const Rect& picture, const BaseLabel& label) const {
    if (picture == Rect()) return false;
    return std::ranges::any_of(canvas.page.getLines(), [&](const auto& line) {
        // The label may begin or end within a line, so only shared elements count: a line of 10 to
        // 20 and a label from 12 on leave 12 to 20, and with blanks at both ends 13 to 19. If
        // nothing is shared, or only blanks and elements other than text, first ends up behind
        // last.
        int first = std::max(line->getStartElementIndex(), label.getStartIndex());
        int last = std::min(line->getEndElementIndex(), label.getEndIndex());
        const auto isBlank = [&](int i) {
            const BaseElement* element = canvas.reader.getElement(i);
            return !element || !element->isText() || isSpaceChar(getCharacter(*element));
        };
        while (first <= last && isBlank(first))
            ++first;
        while (first <= last && isBlank(last))
            --last;
        if (first > last) return false;
        const Rect& rect = line->getRect();
        // Touching edges don't meet. Gaps between the words count as covered, since only the
        // outermost places are compared, and the height is that of the whole line.
        const bool meets = line->getPlace(first).left < picture.right &&
                           picture.left < line->getPlace(last).right && rect.top < picture.bottom &&
                           picture.top < rect.bottom;
        return meets && !(line->getBlockNode() && canvas.standsOnPicture(*line->getBlockNode()->label));
    });
}

bool BoxPainter::isPictureOfStart(const Rect& rect, const BaseLabel& label, bool isRoot) const {
    const Rect picture = findPicture(rect, label, isRoot);
    const CSSStyle* style = label.getComputedStyle();
    // The empty rectangle has to be tested first: findPicture gives it for a label without a
    // style, so style is read only when there is one.
    if (picture == Rect() || picture.top > rect.top || style->backgroundRepeat == BackgroundRepeat::RepeatY ||
        shareCoveredBy(picture, rect) >= MostOfBox)
        return false;
    // Small ornaments stand in the corner of all pages.
    const bool isWide = picture.width() > widthOf(rect) / 2;
    // The root's picture must also reach below the top margin; in other boxes it must reach in
    // beyond border and padding.
    return isRoot ? isWide && picture.bottom > canvas.layout.getPageStyle().getMarginTop()
                  : standsBehindText(picture, rect, *style);
}

// Gives where the picture shows, before any clip, or an empty rectangle when there is no style,
// image or usable size, when the box is empty, or for a small ornament away from the root's
// corner.
Rect BoxPainter::findPicture(const Rect& rect, const BaseLabel& label, bool isRoot) const {
    const CSSStyle* style = label.getComputedStyle();
    if (!style || style->backgroundImage.empty() || rect.width() <= 0 || rect.height() <= 0) return {};
    const PictureSize natural =
        canvas.pictures.naturalSize(style->backgroundImage, canvas.reader.usesResourceReader());
    if (natural.width < 1 || natural.height < 1) return {};
    const float ratioX = widthOf(rect) / static_cast<float>(natural.width);
    const float ratioY = heightOf(rect) / static_cast<float>(natural.height);
    const bool covers = style->backgroundSize.type == CSSBackgroundSize::Cover;
    const bool isContained = style->backgroundSize.type == CSSBackgroundSize::Contain;
    const bool keepsSize = !covers && !isContained, isTiled = !isScaled(*style);
    // Contain takes the smaller ratio, Cover the larger. For 200 by 100 in a box of 400 by 300
    // these are 2 and 3, so the picture gets 400 by 200 or 600 by 300.
    float scale = isContained ? std::min(ratioX, ratioY) : std::max(ratioX, ratioY);
    // Repeated pictures take the layout's scale whatever the box. One shown once takes it too, but
    // never more than it needs to cover the box: with the numbers above, a scale of 4 becomes 3.
    if (isTiled)
        scale = canvas.layout.getPictureScale();
    else if (keepsSize)
        scale = std::min(scale, canvas.layout.getPictureScale());
    float width = scale * static_cast<float>(natural.width),
          height = scale * static_cast<float>(natural.height);
    if (style->backgroundSize.type == CSSBackgroundSize::Lengths)
        style->getBackgroundImageSize(width, height, widthOf(rect), heightOf(rect));

    Rect place{rect.left, rect.top, rect.left + width, rect.top + height};
    // With Cover and Contain, positions given as lengths are ignored and the picture stays at the
    // top left.
    placePicture(place, rect, *style, keepsSize);
    // Repetition fills the box in its direction: a row is as wide as the box and one picture high,
    // and a picture repeated both ways takes the whole box.
    if (isTiled) {
        const bool isRow = style->backgroundRepeat == BackgroundRepeat::RepeatX;
        const bool isColumn = style->backgroundRepeat == BackgroundRepeat::RepeatY;
        return {isColumn ? place.left : rect.left, isRow ? place.top : rect.top,
                isColumn ? place.right : rect.right, isRow ? place.bottom : rect.bottom};
    }
    // On the page itself small ornaments show only in their corner.
    const bool isSmall = place.width() <= widthOf(rect) / 2 && place.height() <= heightOf(rect) / 2;
    const bool isInCorner =
        std::abs(place.left - rect.left) <= Tolerance && std::abs(place.top - rect.top) <= Tolerance;
    if (keepsSize && isRoot && isSmall && !isInCorner) return {};
    return place;
}

void BoxPainter::drawScaledPicture(const Rect& rect, const BaseLabel& label, const CSSStyle& style,
                                   bool isRoot) {
    const Rect place = findPicture(rect, label, isRoot);
    // Ink needs no paper under it, so paper is laid only when drawInk has declined.
    if (!isRoot && drawInk(style.backgroundImage, place, label)) return;
    if (!isRoot) drawPaper(place, label);
    canvas.drawPicture(style.backgroundImage, place);
}

void BoxPainter::drawTiledPicture(const Rect& rect, const CSSStyle& style) {
    auto picture = canvas.findPicture(style.backgroundImage, 0, 0);
    if (!picture) return;
    float width = static_cast<float>(picture->getWidth()), height = static_cast<float>(picture->getHeight());
    const float ownScale = canvas.layout.getPictureScale();
    float shownWidth = width * ownScale, shownHeight = height * ownScale;
    if (style.backgroundSize.type == CSSBackgroundSize::Lengths)
        style.getBackgroundImageSize(shownWidth, shownHeight, widthOf(rect), heightOf(rect));
    float scaleX = shownWidth / width, scaleY = shownHeight / height;
    // Keeps the divisions by the shown size and by the scales below away from zero.
    if (scaleX <= Tolerance || scaleY <= Tolerance) return;

    // A row or a column goes on to both sides of the picture's place.
    Rect start{rect.left, rect.top, rect.left + shownWidth, rect.top + shownHeight};
    const bool isRow = style.backgroundRepeat == BackgroundRepeat::RepeatX;
    const bool isColumn = style.backgroundRepeat == BackgroundRepeat::RepeatY;
    if (isRow || isColumn) placePicture(start, rect, style, true);
    // Whole widths bring the first tile to the left edge or less than one tile before it, without
    // shifting the pattern: 70 with tiles of 30 goes back by 3 of them to -20.
    if (isRow) start.left -= std::ceil((start.left - rect.left) / shownWidth) * shownWidth;
    if (isColumn) start.top -= std::ceil((start.top - rect.top) / shownHeight) * shownHeight;
    // In the picture's own pixels.
    const Rect area{start.left, start.top,
                    start.left + (isColumn ? width : (rect.right - start.left) / scaleX),
                    start.top + (isRow ? height : (rect.bottom - start.top) / scaleY)};
    // The matrix enlarges the pattern again, which is why the extents were divided by the scale:
    // 320 shown units at a scale of 2 are 160 picture pixels. The clip set by
    // drawBackgroundPicture cuts the tiles at the box's edges.
    canvas.output.fillImagePattern(*picture, width, height, {area.left, area.top}, area, Tiling::Plain,
                                   {scaleX, 0, 0, scaleY, 0, 0});
}
}
