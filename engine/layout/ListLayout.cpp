/*
 * Lays out the children of a list one after another and puts markers at its items: a picture, a
 * bullet or a number. layoutItems keeps the count, makeMarker builds the marker, and layoutItem
 * lays out the content between openBox and popBox. An inside marker goes to the flow before the
 * content; an outside one is set after it, as it needs the item's first line to stand on. The
 * count is local to layoutItems, so PageBreaks::layoutWhole can run that method again after a
 * trial it took back.
 */
#include "engine/layout/ListLayout.h"

#include "engine/css/CSSStyle.h"
#include "engine/files/ZLFile.h"
#include "engine/layout/KeepWithNext.h"
#include "engine/layout/PageBreaks.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/ImageElement.h"
#include "engine/model/ListItems.h"
#include "engine/text/Numbers.h"

#include <algorithm>
#include <utility>

namespace engine {

namespace {

// A number found is held within a million either way, so that counting on from it stays far from
// the ends of an int: a start of 5000000 counts from 1000000. Without the attribute, otherwise
// comes back as it is.
int readNumber(const BaseLabel& label, std::string_view attribute, int otherwise) {
    constexpr int largest = 1'000'000;
    const std::string* text = label.getAttributes()->find(attribute);
    return text ? std::clamp(stringToInt(*text, otherwise), -largest, largest) : otherwise;
}

// A marker that the sheet writes as text stands in its item's padding.
float findPaddingForMarker(const BaseLabel& item, float roomAround) {
    const CSSStyle& style = *item.getComputedStyle();
    return style.writtenMarker > ListStyleType::None ? style.getPadding(SideLeft, roomAround) : 0;
}

// The first item's, as they mostly have the same.
float findRoomInItem(const BaseLabel& list, float roomAround) {
    const auto item = std::ranges::find_if(list.getChildren(), isListItem);
    if (item == list.getChildren().end()) return 0;
    return std::max((*item)->getComputedStyle()->getMargin(SideLeft, roomAround), 0.0f) +
           findPaddingForMarker(**item, roomAround);
}

// Numbers that the sheet writes before some items count no others, but for one that it leaves blank.
bool isOutOfCount(const BaseLabel& item) {
    // This leans on the order of ListStyleType, as hasWrittenNumbers does: a new value has to go
    // on the right side of Square.
    return findMarkerType(item) <= ListStyleType::Square &&
           item.getComputedStyle()->writtenMarker != ListStyleType::None;
}

}

// Two ems less the edges that are there already, but not below 0. At a font size of 16, with a
// declared padding of 10, a margin of 5 and items without edges, 32 - 15 leaves 17.
float getMarkerRoom(const BaseLabel& list, float roomAround) {
    constexpr float ems = 2;
    const CSSStyle* style = list.getComputedStyle();
    if (!isList(list)) return 0;
    const bool hasNone = std::ranges::none_of(list.getChildren(), [](const BaseLabel* child) {
        return isListItem(child) && findMarkerType(*child) != ListStyleType::None;
    });
    // A list that says what its padding is has them in its margin, too, and in that of its items.
    const bool isPadded = style->isDeclared(CSSPropertyId::PaddingLeft);
    // Only a declared padding ends it here: a list without one keeps its two ems even if none of
    // its items shows a marker.
    if (isPadded && hasNone && style->listStyleImage.empty()) return 0;
    float own = style->getPadding(SideLeft, roomAround);
    if (isPadded) own += style->getMargin(SideLeft, roomAround) + findRoomInItem(list, roomAround);
    return std::max(ems * style->fontSize - own, 0.0f);
}

void ListLayout::layout() {
    // A float moves as a whole, with what precedes the list.
    if (block.getBreaks().takeStaysWhole() && !block.isInFloatOrGallery())
        return block.getBreaks().layoutWhole(label.getStartIndex(), [this] { layoutItems(); });
    // layoutWhole takes the next area itself; on this path it has to be done here.
    flow.takeNextArea();
    layoutItems();
}

void ListLayout::layoutItems() {
    const bool countsDown = label.getAttributes()->find("reversed");
    const auto items = static_cast<int>(std::ranges::count_if(label.getChildren(), isListItem));
    // Three items that count down begin at 3, unless start says otherwise.
    int number = readNumber(label, "start", countsDown ? items : 1);
    const bool hasWrittenNumbers = std::ranges::any_of(label.getChildren(), [](const BaseLabel* child) {
        return isListItem(child) && child->getComputedStyle()->writtenMarker > ListStyleType::Square;
    });
    for (BaseLabel* child : label.getChildren()) {
        if (block.isCanceled()) return;
        if (!holdsText(*child)) continue;
        if (!isListItem(child)) {
            block.layoutChild(label, *child);
            continue;
        }
        block.flushRun(label);
        // A value holds for this item and those behind it: with 7 on the second of three plain
        // items, they are numbered 1, 7, 8.
        number = readNumber(*child, "value", number);
        layoutItem(*child, number);
        // An item out of count is handed the current number but doesn't use it up, so the next one
        // gets the same.
        if (!hasWrittenNumbers || !isOutOfCount(*child)) number += countsDown ? -1 : 1;
    }
    flow.updateEdges(label);
    block.closeBlock(label);
}

void ListLayout::layoutItem(BaseLabel& item, int number) {
    block.openBox(item);
    flow.takeNextArea();
    std::unique_ptr<ListMarker> marker = makeMarker(item, number);
    if (marker && standsBesideFloat(item)) marker->setPosition(ListMarker::Inside);
    // Noted now, since marker no longer holds anything once the flow has taken it.
    const bool hasMarker = marker != nullptr;
    bool isInside = marker && marker->getPosition() == ListMarker::Inside;
    // A copy from before the content, by which keepLine can tell whether the item took any height.
    const FlowPlace start = flow.place();
    if (isInside) flow.beginWith(std::move(marker));
    block.layoutChildren(item, true);
    // Even if no line took the marker given above, the flow must not carry it into the next item.
    flow.beginWith(nullptr);
    if (marker) placeOutsideMarker(item, std::move(marker));
    if (hasMarker) keepLine(item, start);
    flow.boxes.popBox();
}

// Of an item that holds only a float: the next one's marker stands below its own.
void ListLayout::keepLine(const BaseLabel& item, const FlowPlace& start) {
    // If the free area still begins where the item began, nothing has taken height there. One line
    // height is then occupied, cut off at the foot of the content: from 100 with a line of 20, the
    // next item begins at 120.
    FreeArea free;
    if (!flow.boxes.testFreeArea(free) || free.page != start.page || !same(free.rect.top, start.area.top))
        return;
    free.rect.bottom = std::min(free.rect.top + getLineHeight(*item.getComputedStyle()), flow.content.bottom);
    flow.occupy(free.rect);
    flow.setPendingMargin(0);
}

// At its left, where an outside marker would lie on it.
bool ListLayout::standsBesideFloat(const BaseLabel& item) const {
    const Rect box = flow.boxes.getBorderBoxRect();
    const CSSStyle& style = *item.getComputedStyle();
    const float frame = style.getFrame(SideLeft, box.width());
    // A float at the right narrows the area as well, but leaves its left edge where the box has
    // it, so the marker may stay outside.
    return !flow.place().isFullWidth && exceeds(flow.place().area.left, box.left + frame);
}

// Beside the item's first line, on the same baseline. A nested list's marker that stands there already stays;
// only a number is put before it.
void ListLayout::placeOutsideMarker(const BaseLabel& item, std::unique_ptr<ListMarker> marker) {
    if (!flow.job.isForDrawing) return;
    const PageBuilder::LinePlace place = pages.findLine(item.getShownStartIndex());
    if (place.page < 0) return;
    PageLine& line = pages.line(place);
    ListMarker* inner = line.getListMarker();
    // The content was laid out first, so a marker found here came from a list inside this item.
    // Unless this list is an Ol, its own marker is dropped.
    if (inner && label.getKind() != TagKind::Ol) return;

    const CSSStyle& style = *item.getComputedStyle();
    const LabelBox& box = (*pages.labelBoxes())[&item];
    float width = flow.content.width();
    LineRequest request;
    const float edge = box.left + findPaddingForMarker(item, box.contentWidth);
    // The area ends at the item's edge and reaches one content width to the left, beyond the box,
    // so a long number has room.
    request.area = {edge - width, line.getRect().top, edge, flow.content.bottom};
    request.top = line.getRect().top;
    // The range from 0 to -1 is empty: the run consists of the marker alone.
    flow.layoutInlineRun(0, -1, request, marker.get());

    // Of a picture that goes on over pages, the marker stands at the top.
    const bool isStrip = !line.getPicturePart().isWhole();
    const float foot = isStrip ? line.getRect().top + style.fontSize : line.getRect().bottom;
    // A guess for lines without text: at a font size of 20 and a foot of 100, the baseline is 97.
    // The first text element in the line replaces it with the bottom of its own place.
    float baseline = foot - 0.15f * style.fontSize;
    for (int i = line.getStartElementIndex(); i <= line.getEndElementIndex(); ++i) {
        const BaseElement* element = reader.getElement(i);
        if (!element || !element->isText()) continue;
        baseline = line.getPlace(i).bottom;
        break;
    }
    marker->moveTo(baseline, true);
    if (inner) {
        std::vector<Rect> places = marker->getPlaces();
        ElementList& elements = marker->getElements();
        // Places and elements are matched by position. If the marker's own elements didn't all get
        // a place, the nested marker stays on the line untouched.
        if (places.size() < elements.size()) return;
        places.insert(places.end(), inner->getPlaces().begin(), inner->getPlaces().end());
        elements.insert(elements.end(), inner->getElements().begin(), inner->getElements().end());
        inner->getElements().clear(); // they have a new owner
        marker->setPlaces(std::move(places));
    }
    line.setListMarker(std::move(marker));
}

std::unique_ptr<ListMarker> ListLayout::makeMarker(BaseLabel& item, int number) const {
    const CSSStyle* style = label.getComputedStyle();
    ElementList elements;
    // A picture whose file is missing falls back to the text marker.
    bool hasImage = !style->listStyleImage.empty() && ZLFile(style->listStyleImage).exists();
    if (hasImage) {
        auto* image = new ImageElement(0, 0, style->listStyleImage, {}, {});
        image->setReadThroughPlatform(reader.usesResourceReader());
        elements.push_back(image);
    } else {
        for (const char16_t unit : getMarkerText(item, number))
            elements.push_back(new TextElement(unit));
    }
    if (elements.empty()) return nullptr;
    for (BaseElement* element : elements)
        element->setLabel(&item);
    auto marker = std::make_unique<ListMarker>();
    // Bullets and pictures go without the separator.
    marker->appendWithSeparator(elements, !hasImage && findMarkerType(item) > ListStyleType::Square);
    // The list decides this for all its items; layoutItem may still turn it to Inside beside a
    // float.
    marker->setPosition(hasMarkersInside(label) ? ListMarker::Inside : ListMarker::Outside);
    return marker;
}

}
