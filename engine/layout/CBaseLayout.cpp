/*
 * Sets one line at a time from a run of elements and answers its rectangle, its baseline and the
 * element that comes next. layoutInlineRun() is the way in: it sets a list marker first, then
 * chooses between a strip of a tall picture, a picture or video alone, a rule, a drawing and text.
 * Where a picture or drawing finds too little room, the answer is refuse() for the same element,
 * and nothing is used up. The text prepared for a range stays in a member, so that the lines after
 * the first go on with it.
 */
#include "engine/layout/CBaseLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/BlockEdges.h"
#include "engine/layout/LineFiller.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/ImageElement.h"
#include "engine/model/ListMarker.h"
#include "engine/model/MediaLabel.h"
#include "engine/readers/BaseReader.h"
#include "engine/svg/CSVGLabel.h"

#include <algorithm>

namespace engine {

namespace {

const CSSStyle& styleOf(const BaseElement& element) { return engine::styleOf(element.getLabel()); }

// The nearest audio box decides. An element in one without controls counts as being outside.
bool isInAudioBox(const BaseElement& element) {
    for (const BaseLabel* label = element.getLabel(); label; label = label->getParent())
        if (label->getKind() == TagKind::Audio) return static_cast<const AudioLabel*>(label)->hasControls();
    return false;
}

// The first rule that applies wins: a centred block, then a declared text alignment, then the edge
// at which the box bleeds, then the caller's default. Bleeding counts only in a line of full
// width, since beside a float the area's edge isn't the one it bleeds over.
int alignOfPicture(const BaseElement& element, const LineRequest& request, int otherwise) {
    const CSSStyle& style = styleOf(element);
    if (style.display == CSSDisplay::Block && style.isCentred()) return TextAlign::Center;
    if (style.textAlign != TextAlign::Unset) return style.textAlign;
    // A box that bleeds keeps to the edge at which it does.
    int bleeds = element.getTagLabel() ? element.getTagLabel()->getBleedFlags() : 0;
    bleeds &= request.fullWidth ? BleedsLeft | BleedsRight : 0;
    if (!bleeds) return otherwise;
    if (bleeds == (BleedsLeft | BleedsRight)) return TextAlign::Center;
    return bleeds == BleedsLeft ? TextAlign::Left : TextAlign::Right;
}

// In an area from 20 to 320 a box 100 wide has 200 to spare: it starts at 220 on the right and at
// 120 in the centre. Justified counts as centred. A centred box wider than the area sticks out
// equally on both sides.
float alignBox(const Rect& area, float width, int align) {
    if (align == TextAlign::Left) return area.left;
    float room = area.width() - width;
    return area.left + (align == TextAlign::Right ? room : room * 0.5f);
}

// Converters write letters several times as large and have them shrink: then the page's width tells nothing.
bool isTransformed(const BaseLabel* label) {
    return findOutwards(label,
                        [](const BaseLabel& box) { return !box.getComputedStyle()->transform.empty(); });
}
}

CBaseLayout::CBaseLayout(LayoutJob& job, bool isPaged)
    : job(job),
      reader(job.document),
      work(job.work),
      fonts(job.fonts),
      page(PageRoom::of(reader, job.pageStyle)),
      isPaged(isPaged),
      text(fonts) {}

LaidLine CBaseLayout::layoutInlineRun(int first, int last, const LineRequest& request, ListMarker* marker) {
    // The outside marker uses up no element of the text: next stays at first, so the same elements
    // are still due for a call without the marker.
    if (marker && marker->getPosition() == ListMarker::Outside) {
        LaidLine line = layoutMarker(*marker, request, true);
        line.next = first;
        return line;
    }
    if (marker) {
        LaidLine markerLine = layoutMarker(*marker, request, false);
        markerLine.next = first;
        if (!markerLine.laid) return markerLine;
        LineRequest rest = request;
        rest.area.left = markerLine.rect.right;
        // The words are set without a marker, in what is left to the right of it, so this calls
        // itself only once.
        LaidLine line = layoutInlineRun(first, last, rest);
        // If the marker ends at 60 and centred words begin at 100, it moves 40 to the right.
        marker->offset(line.rect.left - rest.area.left, 0); // it stands before the words, wherever these do
        const bool isStrip = !line.picturePart.isWhole();   // at its top
        marker->moveTo(isStrip ? markerLine.baseline : line.baseline, false);
        return line;
    }

    const BaseElement* picture = request.shareAbove && request.fullWidth ? reader.getElement(first) : nullptr;
    if (picture && picture->getType() == ElementType::Image)
        if (const auto whole = fitStrip(static_cast<const ImageElement&>(*picture), styleOf(*picture), page,
                                        request.area.width())) {
            // shareAbove is the part of the picture that earlier strips have shown. Only at 0 may
            // it still be shown whole; once a strip has been set, the rest must follow as strips
            // too.
            const bool isWhole = *request.shareAbove <= 0 && isIllustration(first, *whole);
            if (!isWhole) return layoutStrip(first, *whole, request);
            constexpr float leastRoom = 0.75f; // of a page; a title or a caption may stand above it
            // With a content height of 600 this asks for 450 below the top of the line, unless the
            // page has just begun.
            const bool hasPage = request.margin == MarginStatus::PageTop ||
                                 request.area.bottom - request.top >= leastRoom * page.contentHeight;
            if (!hasPage) return refuse(first);
        }

    // Only a run of a single element gets a layout of its own. A picture with words in the same
    // run is set by layoutText() as part of their line.
    const BaseElement* only = first == last ? reader.getElement(first) : nullptr;
    if (only && (only->getType() == ElementType::Video || isStandaloneImage(*only)))
        return layoutPicture(first, request);
    if (only && only->getType() == ElementType::Hr) return layoutRule(first, request);
    if (only && only->getType() == ElementType::SVG && !only->getTagLabel()->isSignInText())
        return layoutDrawing(first, request);
    return layoutText(first, last, request);
}

LaidLine CBaseLayout::layoutText(int first, int last, const LineRequest& request) {
    // Preparing costs work for each element of the range, so it is done only when the prepared
    // text doesn't cover the range yet.
    if (!text.covers(reader.getElements(), first, last)) {
        work.spend(last - first + 1);
        text.prepare(reader.getElements(), first, last, request.blockWidth);
    }
    LineFiller::Options options;
    options.anyHeight = !isPaged;
    // What a fixed page has on one line stays there, though our letters may be wider than the book's.
    if (reader.isPrePaginated() && text.startsLine(first)) {
        constexpr float widest = 1.2f;
        const bool wraps = text.runOf(first).style->whiteSpace == WhiteSpace::Normal;
        options.mayOverflow = true;
        // Text that doesn't wrap may run on to the page's width, or without limit if it is
        // transformed. Text that wraps may pass its area by a fifth: from 50 with a width of 200
        // it gets as far as 290, if the page is that wide.
        if (wraps || !isTransformed(text.runOf(first).label)) options.rightMost = page.width;
        if (wraps)
            options.rightMost = std::min(page.width, request.area.left + widest * request.area.width());
        LaidLine line = LineFiller(text, page, request, options).fill(first, text.lastIndex());
        if (line.laid) return line;
        // Even with that allowance no line came about, so the text is filled into its area like
        // any other.
        options.mayOverflow = false;
        options.rightMost.reset();
    }
    return LineFiller(text, page, request, options).fill(first, text.lastIndex());
}

LaidLine CBaseLayout::layoutJoinedLine(const ElementList& elements, const std::vector<int>& parted,
                                       const LineRequest& request) {
    work.spend(static_cast<double>(elements.size()));
    // A text of its own leaves the member untouched, which may be prepared for a paragraph that
    // still has lines to come.
    InlineText joined(fonts);
    joined.prepare(elements, 0, static_cast<int>(elements.size()) - 1);
    for (int index : parted)
        joined.partFromPrevious(index);
    return LineFiller(joined, page, request, {}).fill(0, joined.lastIndex());
}

LaidLine CBaseLayout::layoutMarker(ListMarker& marker, const LineRequest& request, bool beside) {
    InlineText markerText(fonts);
    const ElementList& elements = marker.getElements();
    int last = static_cast<int>(elements.size()) - 1;
    markerText.prepare(elements, 0, last);
    LineRequest markerRequest = request;
    markerRequest.paragraphStart = false;
    LineFiller::Options options;
    // A marker is set in one piece even where it is wider than its area.
    options.mayOverflow = true;
    options.textAlign = beside ? TextAlign::Right : TextAlign::Left;
    LaidLine line = LineFiller(markerText, page, markerRequest, options).fill(0, last);
    // The places move over to the marker. Callers can go by the line's rectangle and baseline, but
    // no longer by its places.
    marker.setPlaces(std::move(line.places));
    return line;
}

float CBaseLayout::widthOfLine(int first, int last) const {
    work.spend(last - first + 1);
    InlineText words(fonts);
    words.prepare(reader.getElements(), first, last);
    // A range that yields no items has no first one to look at, and its width is 0.
    if (words.lastIndex() < first) return 0;
    const InlineItem& start = words[first];
    const float blank = start.is(LineEndForbiddenClass) ? start.glyph->leftBlank : 0; // it stands outside
    return words.widthOf(first, words.lastIndex()) - blank;
}

// For anything that is a single box: it uses up exactly one element and has its baseline at its
// bottom. Callers change the kind, the baseline or the visible rectangle afterwards where theirs
// differ.
LaidLine CBaseLayout::finishBox(int index, const Rect& rect) {
    LaidLine line;
    line.laid = true;
    line.next = index + 1;
    line.baseline = rect.bottom;
    line.rect = rect;
    line.places = {rect};
    return line;
}

LaidLine CBaseLayout::layoutPicture(int index, LineRequest request) {
    const BaseElement& element = *reader.getElement(index);
    request.top = topOfPicture(request);
    const bool isVideo = element.getType() == ElementType::Video;
    const LineKind kind = isVideo ? LineKind::Plain : getPageImageKind(element);
    const bool isPlain = kind == LineKind::Plain;
    // A picture that takes the page as a whole can only begin one. Anywhere else it is refused, so
    // that it comes up again.
    if (!isPlain && request.margin != MarginStatus::PageTop) return refuse(index);
    LaidLine line = isPlain ? placeBlockPicture(index, request) : placePageImage(index, kind, request);
    if (!line.laid) return line;
    // The audio box is asked first, so a video inside one counts as audio. The cast further down
    // holds because videos have been sorted out by then. Other pictures keep the kind they got
    // when they were placed.
    if (isInAudioBox(element))
        line.kind = LineKind::Audio;
    else if (isVideo)
        line.kind = LineKind::Video;
    else if (static_cast<const ImageElement&>(element).getFormat() == ImageFormat::Gif)
        line.kind = LineKind::AnimatedImage;
    return line;
}

// One among words is shown whole, and a tap enlarges it, unless that would make it very narrow.
bool CBaseLayout::isIllustration(int picture, const ImageSize& strip) const {
    constexpr float mostPages = 3;
    constexpr int neighbours = 500, leastWords = 300; // in characters
    // With a content height of 600, a picture that would be more than 1800 high at full width
    // always goes into strips, whatever stands around it.
    if (strip.height > mostPages * page.contentHeight) return false;
    int characters = 0;
    // The window may reach beyond either end of the document; an index without an element adds
    // nothing.
    for (int i = picture - neighbours; i <= picture + neighbours; ++i)
        if (const BaseElement* element = reader.getElement(i)) characters += element->isText();
    return characters >= leastWords;
}

// As much of the picture as has room. The next page shows the last bit again: no line of writing in it is cut
// on both.
LaidLine CBaseLayout::layoutStrip(int index, const ImageSize& whole, const LineRequest& request) {
    constexpr float leastRoom = 0.25f, leastOfPage = 0.5f, shownAgain = 0.08f; // of the page's height
    const bool atPageTop = request.margin == MarginStatus::PageTop;
    // Strips join, and leave letters above them their feet.
    const BaseElement* before = reader.getElement(index - 1);
    const bool followsText =
        request.margin == MarginStatus::InsideBlock && before && before->getType() != ElementType::Image;
    // At a font size of 16 the strip keeps 4 below the letters. Between strips there is no such
    // gap, or the picture would show a seam.
    const float air = followsText ? styleOf(*reader.getElement(index)).fontSize / 4 : 0;
    const float top = atPageTop ? request.area.top : topOfPicture(request) + air;
    // The edges of the boxes around may leave so little of each page that the picture would never end.
    const float least = atPageTop ? leastOfPage * page.contentHeight : 0;
    const float room = std::max(request.area.bottom - top, least);
    // Less than a quarter of a page isn't worth a strip. At the top of a page refusing is no way
    // out, as the next page would offer no more.
    if (room < leastRoom * page.contentHeight && !atPageTop) return refuse(index);

    // A picture 1500 high on pages of 600 shows 0 to 0.4 first. The next strip begins at 0.4 -
    // 0.08 * 600 / 1500 = 0.368 and ends at 0.768; the third begins at 0.736, has 396 left and
    // ends the picture. As a strip takes at least a quarter of a page unless it ends the picture,
    // and repeats only 0.08, each one gets further.
    const float above = *request.shareAbove, left = (1 - above) * whole.height;
    const bool ends = !exceeds(left, room);
    const float x = request.area.left + (request.area.width() - whole.width) / 2;
    LaidLine line = finishBox(index, {x, top, x + whole.width, top + std::min(left, room)});
    line.kind = LineKind::Image;
    line.picturePart = {above, ends ? 1 : above + room / whole.height};
    // 0 tells that the picture is done; any other value is where its next strip begins.
    line.shareAbove = ends ? 0 : line.picturePart.until - shownAgain * page.contentHeight / whole.height;
    return line;
}

// What is written below a picture and stays with it: the few words that share a block with it alone.
float CBaseLayout::measureCaption(int picture, float width) {
    if (reader.isPrePaginated()) return 0; // all has its place there
    constexpr int longest = 200;
    const BaseLabel* around = reader.getElement(picture)->getTagLabel();
    // Climbs past the labels that hold nothing behind the picture, up to the first that does. That
    // one must also begin with the picture, or the words in it may belong to something else.
    while (around && around->getEndIndex() == picture)
        around = around->getParent();
    if (!around || around->getStartIndex() != picture || around->getKind() == TagKind::Body ||
        around->getEndIndex() - picture > longest)
        return 0;
    if (around->hasClass(LabelClass::Gallery)) return 0; // its slides have one height
    for (int i = picture + 1; i <= around->getEndIndex(); ++i)
        if (const BaseElement* element = reader.getElement(i); !element || !element->isText()) return 0;
    const float length = widthOfLine(picture + 1, around->getEndIndex());
    const float lineHeight = getLineHeight(styleOf(*reader.getElement(picture + 1)));
    // Words 500 long in a width of 300 need 2 lines; with one more for the room above, a line
    // height of 20 gives 60.
    return (std::ceil(length / width) + 1) * lineHeight; // with the room above
}

LaidLine CBaseLayout::placeBlockPicture(int index, const LineRequest& request) {
    const BaseElement& image = *reader.getElement(index);
    const CSSStyle& style = styleOf(image);
    bool isRoot = style.keepsPixelUnits();
    int defaultAlign = isRoot ? TextAlign::Left : TextAlign::Center;
    int align = style.textAlign == TextAlign::Unset ? defaultAlign : style.textAlign;
    const BaseLabel* label = image.getTagLabel();
    bool bleedsTop = label && (label->getBleedFlags() & BleedsTop);
    const bool atPageTop = request.margin == MarginStatus::PageTop;
    // At the top of a page at full width there is no better place to wait for, so the picture is
    // made to fit instead of being refused.
    const bool mustFit = atPageTop && request.fullWidth; // there is more room below a float

    const PictureEdges edges = findPictureEdges(image, request.area.width());
    const Rect area{request.area.left + edges.left, request.area.top, request.area.right - edges.right,
                    request.area.bottom - edges.bottom};
    float top = request.top + (atPageTop ? edges.topFrame : edges.top);
    // Half of what the line height has beyond the letters, as above a line of text: 4 for a line
    // height of 24 and a font size of 16.
    if (!bleedsTop && !isRoot) top += (getLineHeight(style) - style.fontSize) * 0.5f;
    if (!mustFit && exceeds(top, area.bottom)) return refuse(index);

    ImageRoom room;
    room.width = area.width();
    room.sideEdges = edges.left + edges.right;
    room.height = area.bottom - top;
    room.mustFit = mustFit;
    room.mayEnlarge = align == TextAlign::Center || align == TextAlign::Justify;
    std::optional<ImageSize> size = fitImage(image, style, page, room);
    const float mostBelow = page.contentHeight / 4;
    float caption = 0;
    // The caption is measured only if less than a quarter of a page would be left below the
    // picture, since measuring sets the words once more. One that needs more than that quarter is
    // ignored.
    if (size && exceeds(top + size->height + mostBelow, area.bottom))
        caption = measureCaption(index, area.width());
    if (caption > mostBelow) caption = 0;
    if (size && exceeds(top + size->height + caption, area.bottom)) {
        constexpr float leastWithCaption = 0.8f; // of a page: below a blank line or a title
        if (mustFit) top = std::min(top, area.top + edges.topFrame);
        room.height = area.bottom - top - caption;
        room.ignoreWidth = mustFit;
        // The picture shrinks for its caption only if it keeps most of a page. With a content
        // height of 600 and a caption of 60, that is 0.8 * 540 = 432; with less room it is refused
        // at its full size.
        if (!mustFit && room.height < leastWithCaption * (page.contentHeight - caption)) return refuse(index);
        size = fitImage(image, style, page, room);
        if (!mustFit && size && exceeds(size->height, room.height)) return refuse(index);
    }
    // Where no size could be found, the box takes the measure of the alternative text.
    const ImageSize shown =
        size ? *size : fitAltText(static_cast<const ImageElement&>(image), style, fonts, area.width());
    float x = alignBox(area, shown.width, alignOfPicture(image, request, defaultAlign));
    LaidLine line = finishBox(index, {x, top, x + shown.width, top + shown.height});
    // The bottom edge counts for the baseline but not for the rectangle of the picture.
    line.baseline += edges.bottom;
    line.kind = LineKind::Image;
    return line;
}

LaidLine CBaseLayout::placePageImage(int index, LineKind kind, const LineRequest& request) {
    const auto& image = static_cast<const ImageElement&>(*reader.getElement(index));
    const CSSStyle& style = styleOf(image);
    std::optional<Rect> place = kind == LineKind::AcrossPageImage ? placeAcrossPageImage(image, style, page)
                                                                  : placeFullScreenImage(image, style, page);
    if (!place) return placeBlockPicture(index, request);
    LaidLine line = finishBox(index, *place);
    // The visible rectangle is cut to the page, while the places of the line keep the picture's
    // full extent.
    line.rect = {std::max(place->left, 0.0f), std::max(place->top, 0.0f), std::min(place->right, page.width),
                 std::min(place->bottom, page.height)};
    // The baseline is at or below the foot of the page, which leaves no room for another line.
    line.baseline = std::max(request.area.bottom, page.height);
    line.kind = kind;
    return line;
}

LaidLine CBaseLayout::layoutDrawing(int index, const LineRequest& request) {
    const auto& drawing = static_cast<const CSVGLabel&>(*reader.getElement(index)->getTagLabel());
    const Rect& area = request.area;
    float top = request.top + static_cast<float>(drawing.getY()) * page.pictureScale;
    ImageSize size = fitDrawing(drawing, page, area.width(), page.contentHeight);
    if (exceeds(top + size.height, area.bottom)) {
        if (request.margin != MarginStatus::PageTop) return refuse(index);
        // At the top of a page the drawing gives up its own vertical offset and shrinks to the
        // height that is left. The minimum keeps that height from going below zero.
        top = std::min(request.top, area.bottom);
        size = fitDrawing(drawing, page, area.width(), area.bottom - top);
    }
    int align = alignOfPicture(*reader.getElement(index), request, TextAlign::Left);
    float left = alignBox(area, size.width, align) + static_cast<float>(drawing.getX()) * page.pictureScale;
    return finishBox(index, {left, top, left + size.width, top + size.height});
}

// As wide as its block.
LaidLine CBaseLayout::layoutRule(int index, const LineRequest& request) {
    const CSSStyle& style = styleOf(*reader.getElement(index));
    const Rect& area = request.area;
    // A rule declared higher than the area is cut to it, so it never has to be refused.
    float height = std::min(style.getHeight(area.height()), area.height());
    return finishBox(index, {area.left, request.top, area.right, request.top + height});
}

}
