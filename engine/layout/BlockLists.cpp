// Lists and their markers.

#include "engine/css/CSSStyle.h"
#include "engine/files/ZLFile.h"
#include "engine/layout/CBlockLayout.h"
#include "engine/model/ImageElement.h"
#include "engine/model/ListMarker.h"

#include <algorithm>

namespace engine {

namespace {

bool isList(const BaseLabel& label) {
    return label.getKind() == TagKind::Ul || label.getKind() == TagKind::Ol;
}

int findMarkerPosition(const BaseLabel& list) {
    const BaseLabel* label = &list;
    while (label && isList(*label)) {
        const CSSStyle* style = label->getComputedStyle();
        int position = style ? style->listStylePosition : ListStylePosition::Outside;
        if (position != ListStylePosition::Inherit) return position;
        label = label->getParent();
        // Skips the items between a nested list and the list around it. An inner list that
        // inherits in an outer one set to inside gives inside; if anything but a list comes next,
        // the answer is outside.
        while (label && label->getKind() == TagKind::Li)
            label = label->getParent();
    }
    return ListStylePosition::Outside;
}

}

void CBlockLayout::layoutList(BaseLabel& label) {
    const bool outerAvoids = listAvoidsBreak;
    bool staysWhole =
        avoidsBreak && flow == Flow::Plain; // a float moves as a whole, with what precedes the list
    // The request is held in staysWhole now and cleared before the items are laid out, so it isn't
    // passed down to them.
    avoidsBreak = false;
    ++listDepth;
    takeNextArea();
    const int startPage = pageIndex;
    const int startLine = getLineCount();
    // At the top of a page without lines a move would gain nothing, so the list is laid out just
    // once.
    if (staysWhole && startLine > 0) {
        // A copy for going back: the trial below takes room that must be free again if the list
        // ends on a later page.
        BoxStack before = boxes;
        listAvoidsBreak = true;
        layoutListItems(label);
        listAvoidsBreak = outerAvoids;
        if (pageIndex > startPage) {
            removeLinesFrom(startPage, startLine);
            boxes = std::move(before);
            boxes.forcePageBreak();
            takeNextArea();
            pendingMargin = 0;
            layoutListItems(label);
        }
    } else {
        layoutListItems(label);
    }
    --listDepth;
}

void CBlockLayout::layoutListItems(BaseLabel& label) {
    int number = 0;
    for (BaseLabel* child : label.getChildren()) {
        if (isCanceled()) return;
        // An empty item is passed over and uses up no number, so the next one gets it.
        if (child->getEndIndex() < child->getStartIndex()) continue;
        if (child->getKind() == TagKind::Li)
            layoutListItem(*child, label, number++);
        else
            layoutLabel(child);
    }
    // After the items the edges are those of the last one laid out; the list needs its own before
    // it is closed.
    updateEdges(label);
    closeBlock(label);
}

void CBlockLayout::layoutListItem(BaseLabel& item, const BaseLabel& list, int number) {
    boxes.pushBox(&item, false, 0, 0);
    updateEdges(item);
    writeLabelBox(item);
    takeNextArea();
    std::unique_ptr<ListMarker> marker = makeListMarker(item, list, number);
    bool isInside = marker && marker->getPosition() == ListMarker::Inside;
    // An inside marker is handed over for the item's first line. That leaves marker empty, so
    // placeOutsideMarker isn't called below.
    if (isInside) pendingMarker = std::move(marker);
    layoutChildren(item, true);
    // If the item had no line to take the marker, it must not turn up in the next item.
    pendingMarker.reset();
    if (marker) placeOutsideMarker(item, std::move(marker));
    boxes.popBox();
}

// Beside the item's first line, on the same baseline. A nested list's marker that stands there already stays.
void CBlockLayout::placeOutsideMarker(const BaseLabel& item, std::unique_ptr<ListMarker> marker) {
    int linePage = -1;
    int lineIndex = -1;
    // Runs after the item's children, since it needs their first line. If no line was made, the
    // marker is dropped.
    if (!findLine(item.getStartIndex(), linePage, lineIndex)) return;
    PageLine& line = *pages[static_cast<size_t>(linePage)]->getLine(lineIndex);
    if (line.getListMarker()) return;

    const CSSStyle& style = *item.getComputedStyle();
    const LabelBox& box = labelBoxes[&item];
    float width = content.width();
    LineRequest request;
    // The room for the marker ends at the left edge of the item's box and is one content width
    // wide: an edge at 80 and a width of 400 give -320 to 80.
    request.area = {box.left - width, line.getRect().top, box.left, content.bottom};
    request.top = line.getRect().top;
    // The range from 0 to -1 is empty, so only the marker's elements are laid out.
    layoutInlineRun(0, -1, request, marker.get());

    // An estimate for lines without text, such as a picture: with a bottom of 200 and a font size
    // of 20 it is 197. The first text element of the line replaces it by its own baseline.
    float baseline = line.getRect().bottom - 0.15f * style.fontSize;
    for (int i = line.getStartElementIndex(); i <= line.getEndElementIndex(); ++i) {
        const BaseElement* element = reader.getElement(i);
        if (!element || !element->isText()) continue;
        baseline = element->getY();
        break;
    }
    for (BaseElement* element : marker->getElements())
        element->offset(0, baseline - element->getEndY());
    line.setListMarker(std::move(marker));
}

std::unique_ptr<ListMarker> CBlockLayout::makeListMarker(BaseLabel& item, const BaseLabel& list,
                                                         int number) const {
    const CSSStyle* style = list.getComputedStyle();
    if (!style || !item.getComputedStyle()) return nullptr;
    bool isOrdered = list.getKind() == TagKind::Ol;
    int type = style->listStyleType;
    if (type == ListStyleType::Unset) type = isOrdered ? ListStyleType::Decimal : ListStyleType::Disc;

    ElementList elements;
    // An image whose file doesn't exist falls back to the list's type, so the item still has a
    // marker.
    bool hasImage = !style->listStyleImage.empty() && ZLFile(style->listStyleImage).exists();
    if (hasImage) {
        auto* image = new ImageElement(0, 0, style->listStyleImage, {}, {});
        image->setReadThroughPlatform(reader.usesResourceReader());
        elements.push_back(image);
    } else if (type != ListStyleType::None) {
        for (char16_t unit : formatListMarker(type, listDepth, number))
            elements.push_back(new TextElement(unit));
    }
    // The type None without an image ends here, and the item gets no marker.
    if (elements.empty()) return nullptr;
    for (BaseElement* element : elements)
        element->setLabel(&item);
    auto marker = std::make_unique<ListMarker>();
    // The separator is for markers written as text, those of a type above Square; images and the
    // simple signs go without.
    marker->appendWithSeparator(elements, !hasImage && type > ListStyleType::Square);
    marker->setPosition(findMarkerPosition(list) == ListStylePosition::Outside ? ListMarker::Outside
                                                                               : ListMarker::Inside);
    return marker;
}

}
