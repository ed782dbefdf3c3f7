/*
 * Paints the elements that aren't plain text: pictures, rules, videos, form fields and drawings.
 * drawElement chooses by type and sends the work to the box painter, the text painter, a drawing
 * painter or the canvas. Pictures take the longest path, in which a frame, a black page and paper
 * go below the picture, so the order of the steps in drawImage matters. When the canvas has a
 * snippet, pictures and video posters are described there as well.
 */
#include "engine/draw/ElementPainter.h"

#include "engine/book/PictureStore.h"
#include "engine/css/CSSStyle.h"
#include "engine/css/Colours.h"
#include "engine/draw/DrawingPainter.h"
#include "engine/forms/CFormElement.h"
#include "engine/html/CHtmlSnippetOutputSystem.h"
#include "engine/layout/BasePage.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/ImageElement.h"
#include "engine/model/PictureSize.h"
#include "engine/model/VideoElement.h"
#include "engine/readers/BaseReader.h"

#include <algorithm>
#include <cmath>
#include <optional>

namespace engine {

namespace {

constexpr uint32_t Black = 0xFF000000, White = 0xFFFFFFFF, HaloGrey = 0x80808080, DarkScreen = 0xFF2B2B2B;

Rect grown(const Rect& rect, float by) {
    return {rect.left - by, rect.top - by, rect.right + by, rect.bottom + by};
}

// The rectangle of an element is its content alone; round corners belong to the box with its
// frames.
Rect withFrames(const Rect& rect, const CSSStyle& style) {
    return {rect.left - style.getFrame(SideLeft, 0), rect.top - style.getFrame(SideTop, 0),
            rect.right + style.getFrame(SideRight, 0), rect.bottom + style.getFrame(SideBottom, 0)};
}

bool hasAnyClass(const BaseLabel& label, std::initializer_list<LabelClass> classes) {
    return std::ranges::any_of(classes, [&](LabelClass known) { return label.hasClass(known); });
}

bool fillsPage(const ImageElement& image) {
    using enum LabelClass;
    return image.getLabel() && hasAnyClass(*image.getLabel(), {FullScreen, FrontCover, AcrossPage});
}

}

// An image that stands as a list marker gets neither frame nor cut. Ink is tried first, and the
// picture itself is drawn when that fails.
void ElementPainter::drawMarkerElement(const BaseElement& element, const Rect& place) {
    if (element.getType() != ElementType::Image) return text.drawMarker(element, place);
    const auto& image = static_cast<const ImageElement&>(element);
    if (canvas.snippet) describeImage(image, place, nullptr);
    if (image.getLabel() && boxes.drawInk(image.getSrc(), place, *image.getLabel())) return;
    canvas.drawPicture(image.getSrc(), place);
}

void ElementPainter::drawElement(const BaseElement& element, const Rect& place) {
    switch (element.getType()) {
    case ElementType::Image: {
        const auto& image = static_cast<const ImageElement&>(element);
        const bool isFixed = canvas.reader.isPrePaginated();
        const Rect page =
            isFixed ? canvas.reader.getContentBox() : Rect{0, 0, canvas.screenWidth(), canvas.screenHeight()};
        // The cut is measured against the area that a page offers: the content box in books with
        // fixed pages, otherwise the screen.
        const auto cut = image.findCut(page.width(), page.height());
        drawImage(image, place, cut ? &*cut : nullptr);
        break;
    }
    case ElementType::Hr:
        if (element.getLabel()) drawRule(*element.getLabel(), place);
        break;
    case ElementType::Video:
        drawVideo(static_cast<const VideoElement&>(element), place);
        break;
    case ElementType::TextInput:
        drawTextInput(static_cast<const CTextInputElement&>(element), place);
        break;
    case ElementType::RadioInput:
    case ElementType::CheckBoxInput:
    case ElementType::ButtonInput:
    case ElementType::SubmitInput:
        canvas.drawPicture(static_cast<const CFormElement&>(element).getIconPath(), place);
        break;
    case ElementType::SVG:
        // A new painter for each drawing, so that its counts of used shapes start at zero.
        DrawingPainter(canvas, boxes).drawElement(element, place);
        break;
    default:
        break;
    }
}

// The thin line that every rule has gives way to a border.
void ElementPainter::drawRule(const BaseLabel& label, const Rect& place) {
    const CSSStyle* style = label.getComputedStyle();
    // A sixteenth of an em is 1 at a font size of 16, and the extra hundredth absorbs rounding. A
    // rule 1 high with a border then shows the border alone, while one 3 high is drawn with its
    // background too.
    const float thin = style ? 1.01f * style->resolveLength({CSSLength::Em, 1.0f / 16}, 0) : 0;
    const bool isOnlyBorder = style && style->hasBorder() && place.height() <= thin;
    boxes.drawLabelBox(place, label, isOnlyBorder ? BoxPainter::Borders : BoxPainter::Everything, false,
                       true);
}

void ElementPainter::drawImage(const ImageElement& image, const Rect& rect, const ImageElement::Cut* cut) {
    // Comes before the returns below, so the snippet also learns of pictures that the gallery
    // shows or that can't be read.
    if (canvas.snippet) describeImage(image, rect, cut);
    if (belongsToGallery(rect)) return;
    if (!image.isReadable()) {
        const BaseLabel* label = image.getLabel();
        if (label && !label->hasClass(LabelClass::Footnote))
            text.drawAltText(*label, image.getAltText(), rect);
        return;
    }
    // A GIF still gets its paper, but the frame, the black page and the picture itself are left
    // out.
    const bool isPlayed = image.getFormat() == ImageFormat::Gif; // over the page
    std::optional<ClipScope> corners;
    const CSSStyle* style = image.getLabel() ? image.getLabel()->getComputedStyle() : nullptr;
    // The clip is kept in corners until the method ends, so it also rounds the paper and the
    // picture.
    if (style && style->hasBorderRadius()) {
        corners.emplace(canvas.output);
        boxes.clipToBox(withFrames(rect, *style), *style);
    }
    if (!isPlayed && hasFrame(image, rect) && !canvas.reader.isPrePaginated()) drawFrame(rect);
    if (!isPlayed && fillsPage(image))
        boxes.fillRect(Black, {0, 0, canvas.screenWidth(), canvas.screenHeight()});
    if (const BaseLabel* label = image.getLabel()) {
        // drawInk takes the file without a cut and would squeeze the whole picture into the place
        // of a part.
        if (!isPlayed && !cut && boxes.drawInk(image.getSrc(), rect, *label)) return;
        boxes.drawPaper(rect, *label);
    }
    if (isPlayed) return;
    if (cut)
        drawCut(image, rect, *cut);
    else
        canvas.drawPicture(image.getSrc(), rect);
}

// Needs a snippet, which the callers check. The alternative text is passed on only for footnotes,
// and not for a part of a picture.
void ElementPainter::describeImage(const ImageElement& image, const Rect& rect,
                                   const ImageElement::Cut* cut) {
    const BaseLabel* label = image.getLabel();
    bool isNote = label && label->hasClass(LabelClass::Footnote);
    if (cut)
        canvas.snippet->addImagePart(image.getSrc(), rect, cut->rect, static_cast<float>(cut->whole.width),
                                     static_cast<float>(cut->whole.height), fillsPage(image));
    else
        canvas.snippet->addImage(image.getSrc(), isNote ? image.getAltText() : std::string(), rect,
                                 fillsPage(image));
}

void ElementPainter::drawCut(const ImageElement& image, const Rect& rect, const ImageElement::Cut& cut) {
    const auto [width, height] = cut.whole;
    auto picture = canvas.findPicture(image.getSrc(), static_cast<float>(width), static_cast<float>(height));
    // Sizes below 1 would make the divisions that follow meaningless.
    if (!picture || width < 1 || height < 1) return;
    // A picture beyond all reason comes smaller than asked for.
    float scaleX = static_cast<float>(picture->getWidth()) / static_cast<float>(width);
    float scaleY = static_cast<float>(picture->getHeight()) / static_cast<float>(height);
    const Rect& part = cut.rect;
    // The cut is given in pixels of the whole picture. If that is 1000 wide but came 500 wide,
    // scaleX is 0.5, and a part from 400 to 1000 is read from 200 to 500.
    canvas.output.drawImageRect(
        *picture, {part.left * scaleX, part.top * scaleY, part.right * scaleX, part.bottom * scaleY}, rect,
        nullptr, 1);
}

void ElementPainter::drawVideo(const VideoElement& video, const Rect& rect) {
    if (video.getLabel()) boxes.drawPaper(rect, *video.getLabel());
    // A width of 0 stands for a poster that is missing or can't be read.
    if (readPictureSize(video.getPoster(), canvas.reader.usesResourceReader()).width > 0)
        canvas.drawPicture(video.getPoster(), rect);
    else
        boxes.fillRect(DarkScreen, rect); // the program shows what starts it there
    if (canvas.snippet) canvas.snippet->addTopImage(video.getPoster(), rect);
}

void ElementPainter::drawTextInput(const CTextInputElement& field, const Rect& rect) {
    const BaseLabel* label = field.getLabel();
    if (!label) return;
    auto border = canvas.output.createPath();
    border->addRectangle(rect.left, rect.top, rect.width(), rect.height());
    IZQOutputPen& pen = canvas.output.getPen();
    // Width, colour and dashes are set anew because the pen is shared with whatever was drawn
    // before.
    pen.setWidth(1);
    pen.setColor(canvas.isNight(*label) ? text.colourOf(*label) : Black);
    pen.setDashStyle(IZQOutputPen::Solid);
    canvas.output.strokePath(*border);
    text.drawFieldText(*label, field.getValue(), rect);
}

// A picture needs both sides to be at least 200 at scale 1, or 300 at scale 1.5, and mustn't be
// enlarged. One without a label gets its frame at whatever size.
bool ElementPainter::hasFrame(const ImageElement& image, const Rect& rect) const {
    if (!image.getLabel()) return true;
    const float scale = canvas.layout.getPictureScale(), least = 200 * scale;
    if (rect.width() < least || rect.height() < least || image.isEnlarged(rect, scale)) return false;
    using enum LabelClass;
    return !hasAnyClass(*image.getLabel(),
                        {NoShadow, RareFont, FrontCover, FullScreen, Footnote, SignImg, SmallImage});
}

void ElementPainter::drawFrame(const Rect& rect) {
    ClipScope scope(canvas.output);
    // Keeps the frame outside the picture, whose see-through parts would otherwise show white and
    // grey. The white reaches 1 beyond the edge, the grey box 3.
    canvas.output.clipRect(ClipOperation::Difference, rect);
    ShadowRecord halo{true, 0, 0, 3, HaloGrey, false};
    boxes.fillRect(White, grown(rect, 1));
    boxes.fillRect(HaloGrey, grown(rect, 3), &halo);
}

// The middle of the picture decides, so one that sticks out of the area a little still counts.
// drawImage leaves such pictures out, but only while the page has an active sub-page.
bool ElementPainter::belongsToGallery(const Rect& rect) const {
    const Rect& area = canvas.page.getGalleryArea();
    float x = (rect.left + rect.right) / 2, y = (rect.top + rect.bottom) / 2;
    return canvas.page.getActiveSubPage() && x >= area.left && x <= area.right && y >= area.top &&
           y <= area.bottom;
}

}
