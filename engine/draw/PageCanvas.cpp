/*
 * Holds what painters share while a page is drawn: the output, its transform, and the rules by
 * which colours change on a dark page. isNight() decides whether a label takes part at all;
 * isInverted() and isTextInverted() then look at the nearest paper, since boxes that are dark
 * already keep their colours. The shown... methods turn a style's colour into the one to paint.
 * Pictures are requested at the size they take up after the transform, which TransformScope keeps
 * equal in canvas and output.
 */
#include "engine/draw/PageCanvas.h"

#include "engine/book/PictureStore.h"
#include "engine/canvas/RenderTarget.h"
#include "engine/css/CSSStyle.h"
#include "engine/css/Colours.h"
#include "engine/css/PageStyle.h"
#include "engine/layout/DocumentLayout.h"
#include "engine/model/BaseLabel.h"

#include <algorithm>
#include <cmath>

namespace engine {

float PageCanvas::screenWidth() const { return static_cast<float>(layout.getPageStyle().getScreenWidth()); }

float PageCanvas::screenHeight() const { return static_cast<float>(layout.getPageStyle().getScreenHeight()); }

void PageCanvas::clipToTextColumn() {
    float margin = layout.getPageStyle().getMarginHorizontal();
    output.clipRect(ClipOperation::Intersect, {margin, 0, screenWidth() - margin, screenHeight()});
}

bool PageCanvas::standsOnPicture(const BaseLabel& label) const {
    for (const BaseLabel* outer = pictureBoxes.empty() ? nullptr : &label; outer; outer = outer->getParent())
        if (pictureBoxes.contains(outer)) return true;
    return false;
}

bool PageCanvas::standsInColouredBox(const BaseLabel& label) const {
    // The walk stops before the outermost label, so a background of the whole page doesn't count
    // as a box.
    for (const BaseLabel* outer = &label; outer && outer->getParent(); outer = outer->getParent())
        if (const CSSStyle* style = outer->getComputedStyle(); style && style->backgroundFlags != 0)
            return true;
    return false;
}

bool PageCanvas::isNight(const BaseLabel& label) const {
    // FixedColor counts only on the label itself, whereas a picture box counts on it or on one
    // around it.
    return colours.isInverted && !staysLight && !label.hasClass(LabelClass::FixedColor) &&
           !standsOnPicture(label);
}

bool isRule(const BaseLabel& label) {
    // The text label inside an Hr is judged by the Hr's style. With a font size of 16, a height of
    // 7 makes a rule and 8 a bar.
    const bool isOfElement = label.getKind() == TagKind::LabelText && label.getParent();
    const BaseLabel& tag = isOfElement ? *label.getParent() : label;
    const CSSStyle* style = tag.getKind() == TagKind::Hr ? tag.getComputedStyle() : nullptr;
    return style && style->resolveLength(style->height, 0) < style->fontSize / 2; // higher ones are bars
}

std::optional<uint32_t> PageCanvas::findPaper(const BaseLabel& label) const {
    for (const BaseLabel* box = &label; box; box = box->getParent()) {
        const CSSStyle* style = box->getComputedStyle();
        // Rules are passed over because their background is the line itself, not something that
        // text stands on.
        if (!style || !(style->backgroundFlags & CSSStyle::HasColor) || isRule(*box)) continue;
        const uint32_t below = toDrawingColour(style->backgroundColor);
        // Paper that is less than half opaque lets what lies behind show through, so the search
        // goes on outwards.
        if (below >> 24 >= 0x80) return below;
    }
    return {};
}

bool PageCanvas::isInverted(const BaseLabel& label) const {
    if (!isNight(label)) return false;
    const std::optional<uint32_t> paper = findPaper(label);
    // Without any paper the label stands on the page itself, which is inverted.
    return !paper || !isDark(*paper);
}

bool PageCanvas::isTextInverted(const BaseLabel& label) const {
    if (!isNight(label)) return false;
    const std::optional<uint32_t> paper = findPaper(label);
    if (!paper || !isDark(*paper)) return true;
    const CSSStyle* style = label.getComputedStyle();
    // On dark paper only dark text is turned. A label without a style is taken as white.
    const uint32_t own = style ? toDrawingColour(style->color) : 0xFFFFFFFF;
    return isDark(own) && own != *paper; // what can't be seen by day stays so
}

int32_t PageCanvas::defaultTextColour(const BaseLabel& label) const {
    // A background picture stays as bright as it is on a dark page.
    bool isOnDayPicture = colours.isInverted && (staysLight || standsOnPicture(label));
    return isOnDayPicture ? -1 : colours.text;
}

uint32_t PageCanvas::shownColour(int32_t colour, bool isNight) const {
    const uint32_t shown = toDrawingColour(colour);
    return isNight ? softened(shown) : shown;
}

// What keeps its colours becomes darker with the words on it.
uint32_t PageCanvas::shownPaper(int32_t colour, const BaseLabel& box) const {
    // Only dark boxes on a night page are dimmed, by the brightness of the text colour: at 153 the
    // share is 0.6, and a channel of 100 becomes 60.
    const bool isDimmed = colours.text != -1 && isNight(box) && !isInverted(box);
    if (!isDimmed) return shownColour(colour, isNight(box));
    const float share = brightnessOf(static_cast<uint32_t>(colours.text)) / 255;
    return changeChannels(toDrawingColour(colour), [=](float channel) { return channel * share; });
}

// Pale ones would vanish by night. Those that are lighter than their box by day part it as dark ones.
uint32_t PageCanvas::shownLine(int32_t colour, const BaseLabel& box) const {
    const uint32_t shown = shownColour(colour, isNight(box));
    if (!isInverted(box)) return shown;
    constexpr uint32_t white = 0xFFFFFFFF;
    // The line's colour is compared as it comes, so the paper has to be turned first. Where
    // turning has made the line brighter than its paper, it was darker by day; a missing paper
    // counts as white.
    const bool isDarkerByDay =
        brightnessOf(shown) > brightnessOf(withTurnedBrightness(findPaper(box).value_or(white)));
    return isDarkerByDay ? liftedFrom(static_cast<uint32_t>(colours.background), shown) : shown;
}

uint32_t PageCanvas::softened(uint32_t colour) const {
    // The page's text colour sets the upper limit of brightness; with -1 there is no limit.
    return colours.text == -1 ? colour : notBrighterThan(static_cast<uint32_t>(colours.text), colour);
}

float PageCanvas::zoom() const {
    // The square root of the factor by which areas grow: scales of 2 and 3 give about 2.45.
    // Turning doesn't change it, and abs() allows for mirroring.
    return std::sqrt(std::abs(transform.a * transform.d - transform.b * transform.c));
}

std::shared_ptr<const IZQOutputImage> PageCanvas::findPicture(const std::string& path, float width,
                                                              float height) {
    // Beyond it a picture is stretched while it is drawn; most of it can't be seen anyway.
    const float enough = 4 * std::max(screenWidth(), screenHeight());
    // On a screen of 1080 by 1920 the limit is 7680. It also keeps huge lengths within the range
    // of int, and abs() accepts mirrored rectangles.
    auto toPixels = [&](float length) { return static_cast<int>(std::min(enough, std::abs(length))); };
    return pictures.find(path, reader.usesResourceReader(), toPixels(width), toPixels(height),
                         &output.getLimit());
}

void PageCanvas::drawPicture(const std::string& path, const Rect& rect) {
    if (rect.width() == 0 || rect.height() == 0) return;
    // The zoom serves only to choose the resolution: 100 units at zoom 2 ask for 200 pixels. The
    // rectangle stays untransformed, since the output has the matrix already.
    auto picture = findPicture(path, rect.width() * zoom(), rect.height() * zoom());
    if (picture) output.drawImage(*picture, rect, nullptr, 1);
}

std::unique_ptr<IZQOutputSystem> attachOutput(const RenderTarget& target) {
    std::unique_ptr<IZQOutputSystem> output;
    createOutputSystem(target.kind, target.bitmap, output);
    // Null tells the caller that there is no output for this kind or that the bitmap was refused.
    if (!output || !output->attachBitmap(*target.bitmap)) return nullptr;
    output->setRenderFlags(target.renderFlags);
    output->setGamma(target.gamma);
    return output;
}

TransformScope::TransformScope(PageCanvas& canvas, const TransformMatrix& matrix)
    : canvas(canvas), outer(canvas.transform) {
    // Both copies of the transform change together, because zoom() reads the canvas's and drawing
    // uses the output's. Nested scopes must end in reverse order, as each puts back the transform
    // it found.
    TransformMatrix::concat(matrix, outer, canvas.transform);
    canvas.output.setMatrix(canvas.transform);
}

TransformScope::~TransformScope() {
    canvas.transform = outer;
    canvas.output.setMatrix(outer);
}

}
