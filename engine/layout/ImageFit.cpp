/*
 * Works out how large pictures, films, icons, drawings and alternative texts are drawn, and where
 * pictures with a page of their own stand. A picture's size is brought to the page's pixels, held
 * to the style's maximum, matched to a declared measure where one applies, and usually passed
 * through fitInto(). That step may leave it higher than its room, which means that it is worth
 * more on the next page. The functions share no state: page and room come with each call. Several
 * of them divide by the room's width, so an empty room has to be turned away first.
 */
#include "engine/layout/ImageFit.h"

#include "engine/css/CSSStyle.h"
#include "engine/css/PageStyle.h"
#include "engine/forms/CFormElement.h"
#include "engine/layout/InlineText.h"
#include "engine/layout/Tolerance.h"
#include "engine/layout/WidePages.h"
#include "engine/model/AltText.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/ImageElement.h"
#include "engine/model/PictureSize.h"
#include "engine/model/VideoElement.h"
#include "engine/readers/BaseReader.h"
#include "engine/svg/CSVGLabel.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float LeastScale = 0.3f; // 1 / 0.3 is the most that a picture is enlarged

ImageSize whole(float width, float height) { return {std::trunc(width), std::trunc(height)}; }

bool isBodyPicture(const BaseLabel& image) {
    const BaseLabel* outer = image.getParent();
    return outer && outer->getKind() == TagKind::Div && outer->hasClass(LabelClass::BodyPic);
}

// Whether fitting the picture into what is left of this page keeps over 80 % of its size on an empty one.
bool isWorthPlacing(ImageSize size, const PageRoom& page, const ImageRoom& room) {
    if (exceeds(room.width, size.width) && exceeds(room.height, size.height)) return true;
    // How many times the picture must shrink here, and below on an empty page. At 600 x 800 on a
    // content area of 600 x 1000, a remaining height of 700 keeps 87 % and is accepted; one of 500
    // keeps 62 % and is not.
    float here = std::max({size.width / room.width, size.height / room.height, 1.0f});
    float there = std::max({size.width / page.contentWidth, size.height / page.contentHeight, 1.0f});
    return 1 / here > 0.8f / there;
}

bool isRoomy(const PageRoom& page, const ImageRoom& room) { return room.height > page.height / 2; }

// The one place where what is larger than its room shrinks. No page is wider than this one, but the next may
// have more height left. The least scale is below 1 for what may grow.
ImageSize fitInto(const ImageRoom& room, const PageRoom& page, ImageSize size, float leastScale = 1) {
    // The width counts in any case, the height only under the condition below. With a least scale
    // of 1 nothing grows; with 0.3 a picture of 100 x 100 in a room of 600 x 800 becomes 333 x
    // 333.
    float scale = std::max(size.width / room.width, leastScale);
    if (room.mustFit || isRoomy(page, room) || isWorthPlacing(size, page, room))
        scale = std::max(scale, size.height / room.height);
    return whole(size.width / scale, size.height / scale);
}

// None is enlarged more than that many times, however fine the screen's pixels.
float leastScale(const PageRoom& page, const ImageRoom& room) {
    // The size was already multiplied by the picture scale, so the limit is too: at scale 2, 100
    // pixels have become 200, and 200 / 0.6 is again 333. The cap at 1 keeps a fine screen from
    // shrinking what fits.
    return room.mayEnlarge ? std::min(LeastScale * page.pictureScale, 1.0f) : 1;
}

// Where a picture begins that leaves so much room, or less than none: one that is cut keeps its other end.
float placeCut(float room, int cut) {
    // The room is negative for a picture that is too large. With -200, Start moves it back by 200
    // and hides its beginning, End leaves it at 0 and hides its end, and anything else hides 100
    // on both sides.
    return cut == ImageCut::Start ? room : cut == ImageCut::End ? 0 : room / 2;
}

ImageSize toImageSize(PictureSize size) {
    return {static_cast<float>(size.width), static_cast<float>(size.height)};
}

// Of the part that shows, when it isn't the whole.
std::optional<ImageSize> findCutSize(const ImageElement& image, const PageRoom& page) {
    // The cut is looked up for the whole page, not for the room that is left, so a picture shows
    // the same part wherever it lands.
    const auto cut = image.findCut(page.width, page.height);
    if (!cut || cut->whole.width <= 0) return std::nullopt;
    return ImageSize{std::abs(cut->rect.width()), std::abs(cut->rect.height())};
}

bool isFloating(const CSSStyle& style) { return style.cssFloat != CSSFloat::None; }

// The box of a floating picture has that width already.
float declaredWidth(const CSSStyle& style, const ImageRoom& room) {
    const float width = style.getWidth(room.wholeWidth());
    if (isFloating(style) && exceeds(width, 0)) return room.width;
    // A share counts from the width with the picture's own edges, but must fit between them: with
    // a room of 360 and edges of 40, 100 % gives 400 and is held to 360.
    return style.width.unit == CSSLength::Percent ? std::min(width, room.width) : width;
}

// The most that the style allows.
ImageSize limit(ImageSize size, const CSSStyle& style, const PageRoom& page, const ImageRoom& room) {
    // A floating picture with a width of its own isn't held to the maximum width again, only to
    // the maximum height.
    const bool hasBox = isFloating(style) && exceeds(style.getWidth(room.width), 0);
    const float width = hasBox ? 0 : style.resolveLength(style.maxWidth, room.wholeWidth());
    const float height = style.resolveLength(style.maxHeight, page.contentHeight);
    float scale = 1;
    // The stricter limit decides for both sides, so the shape stays: 800 x 400 with at most 400 x
    // 300 becomes 400 x 200. A limit of zero is none.
    if (exceeds(width, 0)) scale = std::max(scale, size.width / width);
    if (exceeds(height, 0)) scale = std::max(scale, size.height / height);
    return exceeds(scale, 1) ? whole(size.width / scale, size.height / scale) : size;
}

// What shares of a height count from: the box around the picture where that has a height, else the page. In
// books for vertical writing the boxes were turned, but the pictures weren't.
float findHeightAround(const ImageElement& image, const PageRoom& page) {
    const BaseLabel* around = image.getTagLabel() ? image.getTagLabel()->getParent() : nullptr;
    if (!around || !(around->isSpecialBlock() || around->isInlineBox())) return page.contentHeight;
    const CSSStyle& box = *around->getComputedStyle();
    const float height = box.writingMode == WritingMode::Vertical ? box.getWidth(0) : box.getHeight(0);
    // A box without a height of its own gives no base for shares, so the page stands in; a box
    // higher than the page counts as the page.
    return height > 0 ? std::min(height, page.contentHeight) : page.contentHeight;
}

// The cases below go from the most binding to the loosest, and the first that matches returns, so
// their order matters. The room is taken by value because the last case lowers it.
ImageSize fit(const ImageElement& image, const CSSStyle& style, const PageRoom& page, ImageRoom room) {
    const auto cut = findCutSize(image, page);
    ImageSize size = cut ? *cut : toImageSize(image.getSize(room.wholeWidth(), room.height));
    if (size.width <= 0 || size.height <= 0) return {};
    // A size in the picture's own pixels needs scaling to the page's. A share of the room is in
    // the page's pixels already, and scaling it would count the scale twice.
    if (cut || room.isOpen || !image.isShareOfRoom())
        size = {size.width * page.pictureScale, size.height * page.pictureScale};
    size = limit(size, style, page, room);
    float width = declaredWidth(style, room);
    const bool isShareOfPage = style.height.unit == CSSLength::Percent && !style.keepsPixelUnits();
    const float around = isShareOfPage ? findHeightAround(image, page) : room.height;
    const float height = style.getHeight(around);
    const bool isSetByMaker = style.keepsPixelUnits() && exceeds(width, 0) && exceeds(height, 0);
    // The only way out without fitInto(): both measures are taken as given, even if they change
    // the shape or exceed the room. fitImage() still applies the style's maximum.
    if (isSetByMaker && !cut) return {width, height};

    // Pictures of characters, and the numbers of notes, are as large as the text.
    const BaseLabel* label = image.getTagLabel();
    bool isGlyph = label && (label->hasClass(LabelClass::RareFont) || label->hasClass(LabelClass::Footnote));
    if (isGlyph) {
        float side = exceeds(width, 0) ? width : style.fontSize;
        // The shorter side gets the size of the text: 40 x 60 at a font size of 20 becomes 20 x
        // 30.
        float scale = std::min(size.width, size.height) / side;
        return fitInto(room, page, {size.width / scale, size.height / scale});
    }

    // A declared width that takes up the whole room stretches a smaller picture: 300 x 200 with
    // 100 % of 600 becomes 600 x 400. One that is already as wide as the room goes on to the cases
    // below, unless it floats.
    const bool fillsRoom = !exceeds(room.width, width) && size.width < room.width;
    if (exceeds(width, 0) && (width < room.width || fillsRoom || isFloating(style)) && !room.ignoreWidth)
        return fitInto(room, page, {width, size.height * width / size.width});

    if (exceeds(height, 0) && height < (isShareOfPage ? page.contentHeight : room.height)) {
        // A declared height only shrinks: with 200, a picture of 300 x 400 becomes 150 x 200,
        // while one that is 100 high stays as it is.
        float scale = std::max(1.0f, size.height / height);
        return fitInto(room, page, {size.width / scale, size.height / scale});
    }

    float lineHeight = exceeds(width, 0) ? width : style.fontSize;
    if (room.isInline && size.height < lineHeight) {
        float scale = size.height / lineHeight;
        // Here the scale is below 1, so the picture grows: 10 x 5 in a line with a font size of 20
        // and no declared width becomes 40 x 20.
        return fitInto(room, page, {size.width / scale, size.height / scale});
    }
    // Such a picture leaves a tenth of the height free. The lower room also counts in fitInto()
    // when it weighs this page against the next.
    if (label && isBodyPicture(*label)) room.height *= 0.9f;
    return fitInto(room, page, size, leastScale(page, room));
}

ImageSize fitVideo(const VideoElement& video, const CSSStyle& style, const PageRoom& page,
                   const ImageRoom& room) {
    if (room.width <= 0 || room.height <= 0) return {};
    ImageSize size = video.getSize(room.width, room.height);
    if (size.width <= 0 || size.height <= 0) return {};
    float width = declaredWidth(style, room);
    // A film's size isn't multiplied by the picture scale, so its least scale is the bare
    // constant, unlike a picture's.
    if (!exceeds(width, 0) || room.ignoreWidth)
        return fitInto(room, page, size, room.mayEnlarge ? LeastScale : 1);
    return fitInto(room, page, {width, size.height * width / size.width});
}

}

PageRoom PageRoom::of(const BaseReader& document, const PageStyle& style) {
    PageRoom room{static_cast<float>(style.getScreenWidth()), static_cast<float>(style.getScreenHeight()),
                  static_cast<float>(style.getContentWidth()), static_cast<float>(style.getContentHeight()),
                  style.getPictureScale()};
    // A pre-paginated book has its content box for a page, without margins, and a picture scale of
    // 1.
    if (!document.isPrePaginated()) return room;
    const Rect& box = document.getContentBox();
    return {box.width(), box.height(), box.width(), box.height()};
}

bool isStandaloneImage(const BaseElement& element) {
    if (element.getType() != ElementType::Image) return false;
    const BaseLabel* label = element.getTagLabel();
    if (!label || label->getKind() != TagKind::Img || !label->getParent()) return false;
    const BaseLabel& outer = *label->getParent();
    if (!outer.isSpecialBlock() && outer.getKind() != TagKind::A) return false;
    auto isApart = [](const BaseLabel* sibling) {
        // Empty siblings don't count as text, so they leave the picture standalone.
        return !sibling || sibling->isSpecialBlock() || !holdsText(*sibling);
    };
    return isApart(label->getPreviousSibling()) && isApart(label->getNextSibling());
}

PictureEdges findPictureEdges(const BaseElement& image, float roomWidth) {
    const BaseLabel* label = image.getType() == ElementType::Image ? image.getTagLabel() : nullptr;
    const CSSStyle* style = label && !label->isSpecialBlock() ? label->getComputedStyle() : nullptr;
    if (!style) return {};
    const bool dropsMargins = WidePages::dropsMargins(*style, roomWidth);
    const auto edge = [&](Side side) {
        const bool isLeftOut = dropsMargins && (side == SideLeft || side == SideRight);
        const float margin = isLeftOut ? style->getMargin(side, roomWidth) : 0;
        // The box edge includes the margin, so a margin that is dropped is taken off again.
        // Negative margins can't make an edge less than zero, which would widen the room.
        return std::max(style->getBoxEdge(side, roomWidth) - margin, 0.0f);
    };
    PictureEdges edges{edge(SideLeft), edge(SideTop), edge(SideRight), edge(SideBottom)};
    edges.topFrame = style->getFrame(SideTop, roomWidth);
    // Edges that would leave less than a tenth of the room are given up on both sides: in a room
    // of 400, 190 and 180 make 370, more than 360, and both become 0.
    if (edges.left + edges.right > 0.9f * roomWidth) edges.left = edges.right = 0;
    return edges;
}

LineKind getPageImageKind(const BaseElement& image) {
    const BaseLabel* label = image.getTagLabel();
    LineKind kind = LineKind::Plain;
    if (!label) return kind;
    // Later lines win, so a cover that is also marked as full-screen counts as a cover.
    if (label->hasClass(LabelClass::AcrossPage)) kind = LineKind::AcrossPageImage;
    if (label->hasClass(LabelClass::FullScreen)) kind = LineKind::FullScreenImage;
    if (label->hasClass(LabelClass::FrontCover)) kind = LineKind::Cover;
    // One that isn't there leaves no page blank.
    const bool isThere = kind == LineKind::Plain || image.getType() != ElementType::Image ||
                         static_cast<const ImageElement&>(image).isReadable();
    return isThere ? kind : LineKind::Plain;
}

std::optional<ImageSize> fitImage(const BaseElement& image, const CSSStyle& style, const PageRoom& page,
                                  const ImageRoom& room) {
    if (image.getType() == ElementType::Video)
        return fitVideo(static_cast<const VideoElement&>(image), style, page, room);
    if (room.width <= 0 || room.height <= 0) return std::nullopt;
    // The maximum is applied a second time because fit() may have stretched the picture to a
    // declared width above it.
    ImageSize size =
        limit(fit(static_cast<const ImageElement&>(image), style, page, room), style, page, room);
    if (size.width <= 0 || size.height <= 0) return std::nullopt;
    return size;
}

std::optional<ImageSize> fitStrip(const ImageElement& image, const CSSStyle& style, const PageRoom& page,
                                  float roomWidth) {
    constexpr float leastWidth = 0.75f, leastPages = 2, mostPages = 100;
    constexpr float leastShape = 3; // an upright picture is none on a low page either
    // Shares don't count as given, so a height of 100 % doesn't keep a picture from being a strip.
    const auto isGiven = [&](CSSLength length) {
        return length.unit != CSSLength::Percent && style.resolveLength(length, 0) > 0;
    };
    const ImageSize own = toImageSize(image.getSize());
    const bool isOne = own.width * page.pictureScale >= leastWidth * roomWidth &&
                       own.height >= leastShape * own.width && !isFloating(style) && !isGiven(style.height) &&
                       !isGiven(style.maxHeight) && !findCutSize(image, page) &&
                       getPageImageKind(image) == LineKind::Plain && image.getFormat() != ImageFormat::Gif;
    // Past this line the picture's own width is above zero, as it reaches three quarters of a
    // positive room; the division below relies on that.
    if (!isOne || roomWidth <= 0) return std::nullopt;
    const float declared = style.getWidth(roomWidth);
    const float width = declared > 0 ? std::min(declared, roomWidth) : roomWidth;
    const float height = own.height * width / own.width;
    // A picture of 800 x 8000 in a room 600 wide becomes 600 x 6000, which is 7.5 pages of 800.
    // With two pages or fewer it is fitted like any other picture.
    const float pages = height / page.contentHeight;
    if (pages <= leastPages || pages > mostPages || width < leastWidth * roomWidth) return std::nullopt;
    return whole(width, height);
}

ImageSize fitAltText(const ImageElement& image, const CSSStyle& style, GlyphTables& fonts, float roomWidth) {
    const BaseLabel* label = image.getTagLabel();
    const std::string& text = image.getAltText();
    // The text of a note belongs into its pop-up.
    if (!label || text.empty() || label->hasClass(LabelClass::Footnote)) return {};
    float width = 0;
    // Adds up the width as a side effect while breakAltText() asks for the advances, so the width
    // may be read only after that call. The sum runs over all lines; text too long for one line
    // thus gets the whole room.
    const auto advanceOf = [&](char32_t character) {
        const float advance = fonts.get(style, isWesternChar(character, true))[character].advance;
        width += advance;
        return advance;
    };
    const auto lines = static_cast<float>(breakAltText(text, roomWidth, advanceOf).size());
    // The height reaches to the baseline of the last line, counted in font sizes: three lines need
    // the first baseline and two distances.
    const float baseline = AltTextLines::firstBaseline + (lines - 1) * AltTextLines::distance;
    return {std::min(width + 1, roomWidth), baseline * std::trunc(style.fontSize)};
}

ImageSize fitControl(const CFormElement& control, float fontSize, const PageRoom& page,
                     const ImageRoom& room) {
    PictureSize icon = readPictureSize(control.getIconPath(), false);
    // A control whose icon can't be read still takes up a square as large as the letters.
    if (icon.width <= 0 || icon.height <= 0 || room.width <= 0) return whole(fontSize, fontSize);
    ImageSize size{static_cast<float>(icon.width), static_cast<float>(icon.height)};
    // An icon of 64 x 32 at a font size of 16 has a scale of 2 and becomes 32 x 16.
    const float scale = std::min(size.width, size.height) / fontSize;
    return fitInto(room, page, {size.width / scale, size.height / scale});
}

ImageSize fitDrawing(const CSVGLabel& drawing, const PageRoom& page, float roomWidth, float roomHeight) {
    // In the drawing's own pixels.
    const float scale = page.pictureScale;
    // From here to the return everything is in the drawing's pixels. Style lengths are in the
    // page's, so they are resolved against the room times the scale and then divided by it.
    roomWidth /= scale;
    roomHeight /= scale;
    const CSSStyle& style = *drawing.getComputedStyle();
    const float em = style.fontSize / scale;
    float width = drawing.getWidth(roomWidth, em), height = drawing.getHeight(roomHeight, em);
    bool hasWidth = drawing.hasOwnWidth(), hasHeight = drawing.hasOwnHeight();
    const auto takeDeclared = [&](CSSLength length, float room, float& side, bool& isKnown) {
        // An automatic or zero length leaves the drawing's own measure and its flag untouched.
        if (length.value <= 0 || length.unit == CSSLength::Auto) return;
        side = style.resolveLength(length, room * scale) / scale;
        isKnown = true;
    };
    // A drawing that stands by itself has a box, which is as wide as the share of the room that it asks for.
    const bool fillsBox = style.width.unit == CSSLength::Percent && !drawing.standsInText();
    // The share has already been taken by the box, so the drawing fills it; taking 50 % again
    // would leave a quarter.
    takeDeclared(fillsBox ? CSSLength{CSSLength::Percent, 100} : style.width, roomWidth, width, hasWidth);
    // A height in percent is passed over, and the drawing's own height or its shape decides.
    if (style.height.unit != CSSLength::Percent) takeDeclared(style.height, roomHeight, height, hasHeight);
    // Without both measures the shape tells the other one.
    const Rect shown = drawing.getShownPart();
    const bool hasShape = shown.width() > 0 && shown.height() > 0;
    if (hasShape && hasHeight && !hasWidth) width = shown.width() * height / shown.height();
    if (hasShape && !hasHeight) {
        const float stretch = width / shown.width();
        // Without a view box the content doesn't scale up: a part of 200 x 100 at a width of 400
        // gets a height of 200 with a view box, but stays at 100 without one.
        const bool mayGrow = drawing.getViewBox().width() > 0;
        height = shown.height() * (mayGrow ? stretch : std::min(1.0f, stretch));
    }
    if (width <= 0 || height <= 0 || roomWidth <= 0 || roomHeight <= 0) return {};
    const float most = style.resolveLength(style.maxWidth, roomWidth * scale) / scale;
    // One factor for both sides keeps the shape, and the 1 keeps a small drawing from growing. A
    // maximum width above the room has no effect.
    const float shrink =
        std::max({width / (most > 0 ? std::min(most, roomWidth) : roomWidth), height / roomHeight, 1.0f});
    return {width / shrink * scale, height / shrink * scale};
}

std::optional<Rect> placeFullScreenImage(const ImageElement& image, const CSSStyle& style,
                                         const PageRoom& page) {
    const auto cutOut = findCutSize(image, page);
    ImageSize size = cutOut ? *cutOut : toImageSize(image.getSize(page.width, page.height));
    if (!exceeds(page.width, 0) || !exceeds(page.height, 0) || size.width <= 0 || size.height <= 0)
        return std::nullopt;

    bool isWider = size.width / page.width > size.height / page.height;
    int cut = isWider ? style.imageCutHorizontal : style.imageCutVertical;
    // A picture that may be cut fills the page; any other shows whole.
    bool fillsHeight = isWider == (cut != ImageCut::None);
    float scale = fillsHeight ? page.height / size.height : page.width / size.width;
    ImageSize shown = whole(size.width * scale, size.height * scale);

    // Only the side that overflows follows the style's cut; the other is centred.
    const float x = placeCut(page.width - shown.width, isWider ? cut : ImageCut::None);
    const float y = placeCut(page.height - shown.height, isWider ? ImageCut::None : cut);
    return Rect{x, y, x + shown.width, y + shown.height};
}

std::optional<Rect> placeAcrossPageImage(const ImageElement& image, const CSSStyle& style,
                                         const PageRoom& page) {
    const auto cut = findCutSize(image, page);
    ImageSize size = cut ? *cut : toImageSize(image.getSize(page.width, page.height));
    if (!exceeds(page.width, 0) || size.width <= 0 || size.height <= 0) return std::nullopt;
    // The width is fixed to the page and the height follows the shape, so it may exceed the page:
    // 300 x 500 on 600 x 800 becomes 600 x 1000, and the vertical cut decides which 200 are
    // hidden. A picture that is itself a cut-out part is centred instead.
    float height = std::trunc(size.height * page.width / size.width);
    const float y = placeCut(page.height - height, cut ? ImageCut::None : style.imageCutVertical);
    return Rect{0, y, std::trunc(page.width), y + height};
}

}
