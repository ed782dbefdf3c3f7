/*
 * Keeps what the layout puts on one page and answers where elements, boxes and gallery pictures
 * stand. While a page is being filled, lines and records are added, moved, or taken back to an
 * earlier extent. Once its lines are in place, describe gathers what they hold and builds the
 * label tree, a single time even when several threads ask. The searches by element are binary and
 * need the lines in element order, which sortLines restores.
 */
#include "engine/layout/BasePage.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/CGalleryPage.h"
#include "engine/layout/Tolerance.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/ImageElement.h"
#include "engine/model/VideoElement.h"
#include "engine/readers/BaseReader.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <utility>

namespace engine {

BasePage::BasePage() { lines.reserve(32); }
// Defined here because destroying the sub-pages needs the complete CGalleryPage, which the header
// only declares.
BasePage::~BasePage() = default;

// The page owns each line through a pointer, so the reference stays good when the list grows,
// until the line itself is removed.
PageLine& BasePage::addLine() {
    closed = false;
    return *lines.emplace_back(std::make_unique<PageLine>());
}

PageLine* BasePage::getLine(int index) const {
    return index >= 0 && index < getLineCount() ? lines[static_cast<size_t>(index)].get() : nullptr;
}

BasePage::Extent BasePage::getExtent() const {
    return {getLineCount(), boxRecords.size(), interactiveBlocks.size(), subPages.size(), flags};
}

// The minimum matters when lines have left the page since the extent was taken: with 6 lines left
// and an extent of 10, a plain resize would add four null lines. The gallery frame is cleared with
// the last sub-page, or addGalleryImage would measure new pictures against the old frame.
void BasePage::shrinkTo(const Extent& extent) {
    closed = false;
    lines.resize(std::min(lines.size(), static_cast<size_t>(extent.lines)));
    boxRecords.resize(std::min(boxRecords.size(), extent.boxRecords));
    interactiveBlocks.resize(std::min(interactiveBlocks.size(), extent.interactiveBlocks));
    subPages.resize(std::min(subPages.size(), extent.subPages));
    if (subPages.empty()) galleryFrame = {};
    flags = extent.flags;
}

void BasePage::moveSince(const Extent& extent, float dx, float dy) {
    for (int i = extent.lines; i < getLineCount(); ++i)
        getLine(i)->offset(dx, dy);
    for (size_t i = extent.boxRecords; i < boxRecords.size(); ++i)
        boxRecords[i].rect = boxRecords[i].rect.moved(dx, dy);
}

void BasePage::sortLines() {
    std::stable_sort(lines.begin(), lines.end(), [](const auto& a, const auto& b) {
        return a->getStartElementIndex() < b->getStartElementIndex();
    });
}

void BasePage::moveLinesTo(BasePage& target, int firstIndex) {
    int first = std::clamp(firstIndex, 0, getLineCount());
    if (first == getLineCount() || &target == this) return;
    closed = target.closed = false;
    for (size_t i = static_cast<size_t>(first); i < lines.size(); ++i)
        target.lines.push_back(std::move(lines[i]));
    lines.resize(static_cast<size_t>(first));
}

// The line has to lie wholly within the block's label; one that only overlaps it doesn't count.
bool BasePage::isLineInInteractiveBlock(const PageLine& line) const {
    return std::ranges::any_of(interactiveBlocks, [&](const InteractiveBlock& block) {
        return block.label && block.label->getStartIndex() <= line.getStartElementIndex() &&
               block.label->getEndIndex() >= line.getEndElementIndex();
    });
}

// Both indexes are included, so 2 and 4 unite three lines. A lastLine that is given must be an
// existing index, as the loop doesn't test for null. A page without lines gives an empty
// rectangle.
Rect BasePage::getBounds(int firstLine, int lastLine) const {
    const PageLine* first = getLine(firstLine);
    Rect bounds = first ? first->getRect() : Rect();
    for (int i = firstLine + 1; i < (lastLine < 0 ? getLineCount() : lastLine + 1); ++i)
        bounds = united(bounds, getLine(i)->getRect());
    return bounds;
}

namespace {

// The first line that ends at or behind the element. It may also start behind it, when the element
// is in no line, so callers have to check the start.
template <class Lines>
auto findLineThatReaches(const Lines& lines, int elementIndex) {
    return std::lower_bound(lines.begin(), lines.end(), elementIndex,
                            [](const auto& line, int index) { return line->getEndElementIndex() < index; });
}

}

int BasePage::findLineByElementIndex(int elementIndex) const {
    const auto found = findLineThatReaches(lines, elementIndex);
    // With lines of elements 0 to 9 and 12 to 20, element 10 leads to the second line, which
    // starts too late, so the answer is -1.
    const bool holds = found != lines.end() && (*found)->getStartElementIndex() <= elementIndex;
    return holds ? static_cast<int>(found - lines.begin()) : -1;
}

BasePage::LineRange BasePage::findLinesForRange(int first, int last) const {
    // The range may begin with hidden elements, which are in no line.
    const auto start = findLineThatReaches(lines, first);
    // With the same two lines, the range 10 to 15 gives the second line alone, while 10 to 11 ends
    // where it starts and gives -1 for both.
    auto end = start;
    while (end != lines.end() && (*end)->getStartElementIndex() <= last)
        ++end;
    if (start == end) return {};
    return {static_cast<int>(start - lines.begin()), static_cast<int>(end - lines.begin()) - 1};
}

ElementRange BasePage::getElementRange() const {
    ElementRange range;
    if (!lines.empty()) range = {lines.front()->getStartElementIndex(), lines.back()->getEndElementIndex()};
    if (!(flags & PageGallery) || subPages.empty()) return range;
    const int first = subPages.front()->getElementRange().first;
    if (first >= 0 && (range.first < 0 || first < range.first)) range.first = first;
    range.last = std::max(range.last, subPages.back()->getElementRange().last);
    return range;
}

CGalleryPage& BasePage::addSubPage(std::unique_ptr<CGalleryPage> page) {
    return *subPages.emplace_back(std::move(page));
}

// Replaces this page's own gallery, but leaves it alone when the source has none. The PageGallery
// flag isn't carried over, and getElementRange counts slides only where it is set.
void BasePage::takeGallery(BasePage& source) {
    if (source.subPages.empty()) return;
    subPages = std::move(source.subPages);
    galleryArea = source.galleryArea;
    galleryFrame = source.galleryFrame;
    indicatorArea = source.indicatorArea;
}

CGalleryPage* BasePage::getActiveSubPage() const {
    // Read once, because another thread may change the slide between the range check and the
    // access.
    const int slide = view.getSlide();
    bool inRange = slide >= 0 && slide < static_cast<int>(subPages.size());
    return inRange ? subPages[static_cast<size_t>(slide)].get() : nullptr;
}

// A frame without width or height counts as unset and takes the first picture. After that the
// higher bottom edge wins: bottoms of 500, 400 and 450 leave the frame of the second.
void BasePage::addGalleryImage(const Rect& rect) {
    bool isSet = exceeds(galleryFrame.width(), 0) && exceeds(galleryFrame.height(), 0);
    if (!isSet || exceeds(galleryFrame.bottom, rect.bottom)) galleryFrame = rect;
}

bool BasePage::hitTestActiveBlock(float x, float y) const {
    const Rect& area = galleryArea;
    return getActiveSubPage() && x >= area.left && x <= area.right && y >= area.top && y <= area.bottom;
}

void BasePage::addBoxRecord(const Rect& rect, BaseLabel* label, bool wholeBox, bool wide) {
    boxRecords.push_back({rect, label, wholeBox, wide});
}

void BasePage::zoom(const TransformMatrix& matrix) {
    for (const auto& line : lines)
        line->zoom(matrix);
    for (BoxRecord& record : boxRecords)
        record.rect = matrix.mapRect(record.rect);
}

void BasePage::sortBoxRecords() {
    std::stable_sort(boxRecords.begin(), boxRecords.end(),
                     [](const BoxRecord& a, const BoxRecord& b) { return a.rect.width() > b.rect.width(); });
}

void BasePage::describe(const BaseReader& reader, const BaseLabel& root) {
    // Threads that come at the same time wait here until the first is done, so they all find the
    // finished records. Lines added or moved later are not noted again. Findings go to lineFlags,
    // apart from the flags that shrinkTo puts back.
    std::call_once(described, [&] {
        for (const auto& line : lines)
            noteContents(reader, *line);
        buildLabelTree(reader, root);
        for (const auto& slide : subPages) {
            slide->describe(reader, root);
            lineFlags |= slide->getPageType() & PageAnimatedBox;
        }
    });
}

void BasePage::forgetPlaces() {
    for (const auto& line : lines)
        line->forgetPlaces();
}

void BasePage::noteContents(const BaseReader& reader, const PageLine& line) {
    static constexpr std::pair<LineKind, int> flagsOfKinds[] = {
        {LineKind::FullScreenImage, PageFullScreenImage},
        {LineKind::Cover, PageCover},
        {LineKind::AcrossPageImage, PageAcrossImage},
        {LineKind::Audio, PageAudio},
        {LineKind::Answer, PageAnswers},
    };
    for (const auto& [kind, flag] : flagsOfKinds)
        if (line.getKind() == kind) lineFlags |= flag;
    if (line.getKind() == LineKind::Answer) addAnswerCovers(reader, line);

    // Only the label of the line's first element decides about bleeding.
    const BaseElement* element = reader.getElement(line.getStartElementIndex());
    const BaseLabel* label = element ? element->getLabel() : nullptr;
    if (label && label->hasClass(LabelClass::BleedTop)) lineFlags |= PageBleedTop;
    if (label && label->hasClass(LabelClass::BleedBottom)) lineFlags |= PageBleedBottom;
}

// The rectangle is copied from the line as it stands now and doesn't follow later moves, so the
// lines must have their final places. Elements under an invisible label leave neither record nor
// flag.
void BasePage::noteElement(const BaseElement& element, int index, const PageLine& line) {
    if (element.getLabel() && element.getLabel()->isInvisible()) return;
    if (element.getType() == ElementType::Video) {
        const auto& video = static_cast<const VideoElement&>(element);
        videoRecords.push_back({line.getPlace(index),
                                video.getSrc(),
                                video.getPoster(),
                                {video.hasControls(), video.isAutoplay(), video.isLoop()},
                                index});
        lineFlags |= PageVideo;
    }
    if (element.getType() != ElementType::Image) return;
    const auto& image = static_cast<const ImageElement&>(element);
    if (image.getFormat() != ImageFormat::Gif) return;
    animatedImages.push_back({line.getPlace(index), image.getSrc(), index});
    lineFlags |= PageAnimatedImage;
}

// A page without lines is blank, and indexes without an element are passed over. CBlockLayout asks
// this before it lets a chapter's title begin another page.
bool BasePage::isBlank(const BaseReader& reader) const {
    for (const auto& line : lines)
        for (int i = line->getStartElementIndex(); i <= line->getEndElementIndex(); ++i) {
            const BaseElement* element = reader.getElement(i);
            if (element && !isSpaceChar(getCharacter(*element))) return false;
        }
    return true;
}

}
