/*
 * Finds the elements under points of a page, and the rectangles in which ranges of elements are
 * seen. A point goes first to the page or the active picture of a gallery, then to a line, then to
 * an element on that line; for each line it is taken back through the transform that drawing
 * applies, and rectangles go forward through the same one. The Aim passed along decides how far
 * beside the text a point may lie. Private steps rely on a page being there, so the functions that
 * start a search check for it first.
 */
#include "engine/entry/CInterfaceImpl.h"

#include "engine/css/CSSStyle.h"
#include "engine/entry/Application.h"
#include "engine/entry/BookCache.h"
#include "engine/entry/DocumentText.h"
#include "engine/layout/CGalleryPage.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/TextElement.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <unicode/uchar.h>

namespace engine {

// The page is looked up in the document, which is therefore declared, and so initialized, before
// it. Without a page the font size stays 0.
CInterfaceImpl::CInterfaceImpl(const CEBookParams& params)
    : document(Application::getInstance().getBookCache()->getLaidOutReader(params)),
      page(document.getPage(params.getPageIndex())) {
    if (page) fontSize = document.getLayout()->getFontSize();
}

// The picture of a gallery that shows, or the page itself.
const BasePage& CInterfaceImpl::pageAt(Point point) const {
    // The active block is hit in layout coordinates, so the fit to the screen is undone first. If
    // it can't be inverted, the point is used as it is.
    TransformMatrix back;
    if (getScreenFit().invert(back)) back.mapPoint(point);
    return page->hitTestActiveBlock(point.x, point.y) ? *page->getActiveSubPage() : *page;
}

// Elements and lines lie where the layout has put them; drawing may scale or turn them.
TransformMatrix CInterfaceImpl::getTransform(const PageLine& line) const {
    // Joins the line's own transform, at the animation time that the page's view holds, with the
    // fit to the screen. Hit tests and selection rectangles both use it, so they agree with each
    // other.
    TransformMatrix matrix;
    TransformMatrix::concat(findTransform(line, page->getView().getAnimationTime()), getScreenFit(), matrix);
    return matrix;
}

// Lines may have different transforms, so a point has to be converted anew for each line and the
// result can't be kept for the next.
Point CInterfaceImpl::toLayout(const PageLine& line, Point point) const {
    TransformMatrix back;
    if (getTransform(line).invert(back)) back.mapPoint(point);
    return point;
}

bool CInterfaceImpl::isInColumn(Point point) const {
    const PageStyle& style = document.getLayout()->getPageStyle();
    // A fixed page has no text column; the whole of it counts.
    if (document->isPrePaginated()) return true;
    const float left = style.getMarginHorizontal(), top = style.getMarginTop();
    return point.x >= left && point.x <= left + static_cast<float>(style.getContentWidth()) &&
           point.y >= top && point.y <= top + static_cast<float>(style.getContentHeight());
}

// Nobody selects the picture behind the words of a fixed page, which mostly is as large as that.
bool CInterfaceImpl::mayMean(const BasePage& from, const PageLine& line, Aim aim) const {
    // A tap may mean a picture, but not a line that its box cuts off. A selection goes by text
    // instead: on fixed pages a line without any is passed over.
    if (aim == Aim::Element) return !isClipped(from, line);
    return !document->isPrePaginated() || holdsText(line);
}

// What is painted last lies on top, as words do on a picture.
const PageLine* CInterfaceImpl::findTopmost(const BasePage& from, const PageNode& node, Point point,
                                            Aim aim) const {
    // Goes backwards and stops at the first hit. The node's own parts come before its children, so
    // a part wins where both cover the point.
    for (auto part = node.parts.rbegin(); part != node.parts.rend(); ++part) {
        const Point at = toLayout(*part->line, point);
        const Rect& rect = part->line->getRect();
        const bool isInside =
            at.y >= rect.top && at.y <= rect.bottom && at.x >= rect.left && at.x <= rect.right;
        // A line that can't be meant doesn't end the search; what lies beneath it may still be
        // found.
        if (isInside && mayMean(from, *part->line, aim)) return part->line;
    }
    for (auto child = node.children.rbegin(); child != node.children.rend(); ++child)
        if (const PageLine* line = findTopmost(from, **child, point, aim)) return line;
    return nullptr;
}

const PageLine* CInterfaceImpl::findLine(const BasePage& from, Point point, Aim aim) const {
    // Only Aim::Nearest accepts points in the margins.
    if (from.getLines().empty() || (aim != Aim::Nearest && !isInColumn(point))) return nullptr;
    const PageNode* root = from.getRootNode();
    // An exact hit in the tree of nodes comes first. The loop below is for points that missed, and
    // for pages without such a tree.
    if (const PageLine* line = root ? findTopmost(from, *root, point, aim) : nullptr) return line;
    const PageLine* nearest = nullptr;
    float shortest = std::numeric_limits<float>::max();
    const PageLine* last = from.getLines().back().get();
    for (const auto& line : from.getLines()) {
        if (!mayMean(from, *line, aim)) continue;
        const Point at = toLayout(*line, point);
        const Rect& rect = line->getRect();
        // A finger may miss a line by a quarter of a character, and the last one by a whole one.
        const float above = rect.top - fontSize / 4;
        // With type of 20, a line from 100 to 124 catches points from 95 to 129, and down to 144
        // if it is the last.
        const float below = rect.bottom + (line.get() == last ? fontSize : fontSize / 4);
        // Where the widened bands of two lines overlap, the earlier line wins.
        if (at.y >= above && at.y <= below && at.x >= rect.left && at.x <= rect.right) return line.get();
        // Only the height counts for the nearest line, measured to its middle; of two equally far,
        // the earlier stays. A tap takes no part in this and ends with null.
        const float distance = std::abs((rect.top + rect.bottom) / 2 - at.y);
        if (aim == Aim::Element || distance >= shortest) continue;
        shortest = distance;
        nearest = line.get();
    }
    return nearest;
}

// Whether a box that hides what overflows it doesn't show the whole line.
bool CInterfaceImpl::isClipped(const BasePage& from, const PageLine& line) const {
    // The first element found on the line gives the label from which the search climbs.
    const BaseLabel* label = nullptr;
    for (int i = line.getStartElementIndex(); i <= line.getEndElementIndex() && !label; ++i)
        if (const BaseElement* element = document->getElement(i)) label = element->getLabel();
    for (; label; label = label->getParent()) {
        const CSSStyle* style = label->getComputedStyle();
        if (!style || style->overflow != CSSOverflow::Hidden) continue;
        const Rect* clip = from.getClipRect(label);
        const Rect& rect = line.getRect();
        // The nearest ancestor that hides its overflow decides alone; those further out aren't
        // asked. Without a recorded rectangle for it the line counts as shown, and so does one
        // that just touches the edges.
        return clip && !(clip->left <= rect.left && clip->right >= rect.right && clip->top <= rect.top &&
                         clip->bottom >= rect.bottom);
    }
    return false;
}

bool CInterfaceImpl::isBreak(int index) const {
    const BaseElement* element = document->getElement(index);
    // A missing element counts as a break, so that searches step over it as well.
    return !element || element->getType() == ElementType::Br;
}

// Pictures are selectable too; breaks, missing elements and the pronunciations above the text are
// not.
bool CInterfaceImpl::isSelectable(int index) const {
    const BaseElement* element = document->getElement(index);
    return element && element->getType() != ElementType::Br && !element->isInRubyText();
}

// Handles a point before the line's first element, one behind its last, one on an element and one
// in a gap, in this order. Beside the line a tap finds nothing, while the other aims take the
// selectable element at that end.
int CInterfaceImpl::findOnLine(const PageLine& line, Point point, Aim aim) const {
    int first = line.getStartElementIndex();
    const int last = line.getEndElementIndex();
    // The break that a drawing has before its words is no place.
    while (first < last && isBreak(first))
        ++first;
    // A line of nothing but breaks has no element to offer. findElements then looks on the lines
    // beside it.
    if (first > last || isBreak(first) || !document->getElement(last)) return -1;

    const float x = toLayout(line, point).x;
    // In text that runs to the left the line starts at its right edge, so both comparisons swap
    // sides: if the first element ends at 500, a point at 510 lies before the line.
    const bool runsLeft = line.runsLeft(first, last);
    if (runsLeft ? x >= line.getPlace(first).right : x < line.getPlace(first).left) {
        if (aim == Aim::Element) return -1;
        for (int i = first; i <= last; ++i)
            if (isSelectable(i)) return i;
        return -1;
    }
    if (runsLeft ? x < line.getPlace(last).left : x >= line.getPlace(last).right) {
        if (aim == Aim::Element) return -1;
        for (int i = last; i >= first; --i)
            if (isSelectable(i)) return i;
        return -1;
    }
    for (int i = first; i <= last; ++i) {
        const BaseElement* element = document->getElement(i);
        if (!element || element->isInRubyText()) continue;
        // The signs of footnotes are small.
        const BaseLabel* label = element->getLabel();
        const bool isNote =
            element->getType() == ElementType::Image && label && label->hasClass(LabelClass::Footnote);
        // With type of 20, a sign from 100 to 108 answers for points from 90 up to just below 118.
        const float reach = isNote ? fontSize / 2 : 0;
        const Rect place = line.getPlace(i);
        if (x < place.left - reach || x >= place.right + reach) continue;
        // Letters that a drawing places one by one may reach under the next.
        int found = i;
        // Of overlapping letters the later one is taken: with one from 10 to 22 and the next from
        // 20 to 30, a point at 21 means the second. The search ends at the first element that
        // begins right of the point.
        for (int next = i + 1; !isNote && next <= last && line.getPlace(next).left <= x; ++next)
            if (isSelectable(next) && x < line.getPlace(next).right) found = next;
        return found;
    }
    return findNearestOnLine(line, x);
}

int CInterfaceImpl::findNearestOnLine(const PageLine& line, float x) const {
    int nearest = -1;
    float shortest = line.getRect().width();
    for (int i = line.getStartElementIndex(); i < line.getEndElementIndex(); ++i) {
        if (!isSelectable(i)) continue;
        const Rect place = line.getPlace(i);
        // Measured to the closer of the two edges. On equal distance the earlier element stays.
        const float distance = std::min(std::abs(x - place.left), std::abs(x - place.right));
        if (distance >= shortest) continue;
        shortest = distance;
        nearest = i;
    }
    return nearest;
}

// Gives -1 when there is no page, no line that fits the aim, or no element on the line.
int CInterfaceImpl::findElement(Point point, Aim aim) const {
    if (!page) return -1;
    const PageLine* line = findLine(pageAt(point), point, aim);
    return line ? findOnLine(*line, point, aim) : -1;
}

// For a line without anything to select: the near end of the next line that isn't empty.
int CInterfaceImpl::findBeside(const BasePage& from, const PageLine& line, bool forward) const {
    const auto& lines = from.getLines();
    // The line must be one of this page's own, since its place in the list is where the walk
    // begins.
    const int here = static_cast<int>(
        std::ranges::find(lines, &line, [](const auto& candidate) { return candidate.get(); }) -
        lines.begin());
    // The walk ends when getLine has no line for the number. A line whose near end is a break is
    // passed over.
    for (int i = here + (forward ? 1 : -1); const PageLine* next = from.getLine(i); i += forward ? 1 : -1) {
        const int index = forward ? next->getStartElementIndex() : next->getEndElementIndex();
        if (!isBreak(index)) return index;
    }
    return -1;
}

bool CInterfaceImpl::findElements(Point first, Point second, int& start, int& end) const {
    start = end = -1;
    if (!page) return false;
    // The first point chooses between page and gallery picture, and the second is looked up on the
    // same one, so a selection doesn't span both.
    const BasePage& from = pageAt(first);
    const PageLine* firstLine = findLine(from, first, Aim::Nearest);
    const PageLine* secondLine = findLine(from, second, Aim::Nearest);
    if (!firstLine || !secondLine) return false;
    // Tells which point comes first in the text. An end on a line with nothing to select moves
    // towards the other end: forward for the earlier point, backward for the later, so the
    // selection shrinks instead of growing.
    const bool forward = firstLine->getStartElementIndex() <= secondLine->getStartElementIndex();
    start = findOnLine(*firstLine, first, Aim::Nearest);
    if (start == -1) start = findBeside(from, *firstLine, forward);
    end = findOnLine(*secondLine, second, Aim::Nearest);
    if (end == -1) end = findBeside(from, *secondLine, !forward);
    if (start != -1 && end != -1) return true;
    // Both are reset, so a failed call doesn't leave one end set.
    start = end = -1;
    return false;
}

// The nearest on its line; of two that are as near, the one before it.
int CInterfaceImpl::findLetterBeside(int blank) const {
    const PageLine* line = findLineOf(blank);
    if (!line) return -1;
    const int first = line->getStartElementIndex(), last = line->getEndElementIndex();
    const auto isLetter = [&](int index) {
        // The bounds and isSelectable come first because the character is read from the element
        // without another check.
        return index >= first && index <= last && isSelectable(index) &&
               u_isalnum(static_cast<UChar32>(getCharacter(*document->getElement(index))));
    };
    // From a blank at 12 the order is 11, 13, 10, 14 and so on. As many steps as the line has
    // elements less one reach its far end from either side.
    for (int step = 1; step <= last - first; ++step)
        for (const int index : {blank - step, blank + step})
            if (isLetter(index)) return index;
    return -1;
}

bool CInterfaceImpl::findWord(Point point, PageRange& range) const {
    int index = findElement(point, Aim::Column);
    // A point on a blank means the word next to it, as long as a letter or digit stands on the
    // same line.
    if (index != -1 && u_isUWhiteSpace(static_cast<UChar32>(getCharacter(*document->getElement(index)))))
        index = findLetterBeside(index);
    if (index == -1) return false;
    // The word is searched within the elements of this page, so a part that stands on another page
    // isn't included.
    const ElementRange elements = page->getElementRange();
    return findWordRange(*document, {elements.first, elements.last}, index, range);
}

bool CInterfaceImpl::holdsText(const PageLine& line) const {
    for (int i = line.getStartElementIndex(); i <= line.getEndElementIndex(); ++i) {
        const BaseElement* element = document->getElement(i);
        if (element && element->isText()) return true;
    }
    return false;
}

bool CInterfaceImpl::getSelectionRects(int first, int last, std::vector<Rect>& rects) const {
    const ElementRange elements = page ? page->getElementRange() : ElementRange();
    if (elements.first < 0) return false;
    // The ends may come in the order of the points, as findElements returns them, so they are put
    // in the order of the text here.
    if (first > last) std::swap(first, last);
    // A range beyond the page crosses over: 50 to 60 on a page of 10 to 40 becomes 50 to 40, which
    // meets none of the page's lines.
    first = std::max(first, elements.first);
    last = std::min(last, elements.last);
    std::vector<const PageLine*> lines;
    auto collect = [&](const BasePage& from) {
        for (const auto& line : from.getLines())
            if (line->getStartElementIndex() <= last && line->getEndElementIndex() >= first)
                lines.push_back(line.get());
    };
    collect(*page);
    if (const BasePage* picture = page->getActiveSubPage()) collect(*picture);
    // Brings the lines of the gallery picture in between those of the page, in the order of the
    // text.
    std::ranges::stable_sort(lines, {}, &PageLine::getStartElementIndex);

    for (const PageLine* line : lines) {
        if (!holdsText(*line)) continue;
        Rect rect = line->getTextRect();
        // Only the lines where the range starts or ends are trimmed. Of a line with elements 10 to
        // 30, a range of 15 to 50 loses what lies before 15 and keeps the rest; in text that runs
        // to the left it is the right side that is trimmed.
        const bool startsHere = first >= line->getStartElementIndex();
        const bool endsHere = last <= line->getEndElementIndex();
        const int from = startsHere ? first : line->getStartElementIndex();
        const int to = endsHere ? last : line->getEndElementIndex();
        const bool runsLeft = line->runsLeft(from, to);
        const Rect start = line->getPlace(from), end = line->getPlace(to);
        if (startsHere && !runsLeft) rect.left = std::max(rect.left, start.left);
        if (endsHere && !runsLeft) rect.right = std::min(rect.right, end.right);
        if (startsHere && runsLeft) rect.right = std::min(rect.right, start.right);
        if (endsHere && runsLeft) rect.left = std::max(rect.left, end.left);
        rects.push_back(getTransform(*line).mapRect(rect));
    }
    // Lines without text count here too, so the answer can be true with no rectangle added.
    return !lines.empty();
}

const PageLine* CInterfaceImpl::findLineOf(int index) const {
    if (!page || !document->getElement(index)) return nullptr;
    // The page's own lines come first; the active gallery picture is asked only when none of them
    // has the element.
    const PageLine* line = page->getLine(page->findLineByElementIndex(index));
    const BasePage* picture = page->getActiveSubPage();
    return line || !picture ? line : picture->getLine(picture->findLineByElementIndex(index));
}

Rect CInterfaceImpl::getElementRect(int index) const {
    const PageLine* line = findLineOf(index);
    if (!line) return {};
    const Rect text = line->getTextRect(), place = line->getPlace(index);
    return getTransform(*line).mapRect({place.left, text.top, place.right, text.bottom});
}

}
