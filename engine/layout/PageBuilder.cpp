/*
 * Makes the pages of a layout when they are asked for and closes them behind it. page() creates
 * pages up to an index and, unless they are held open, closes earlier ones; closing sorts the
 * lines and, where the job draws, has the decorator find the boxes. goBack() returns pages to the
 * extents that snapshot() recorded, so that a trial can be undone. takeBackBlankPage() has to run
 * before finish(), as it moves nothing onto a closed page.
 */
#include "engine/layout/PageBuilder.h"

#include "engine/css/CSSStyle.h"
#include "engine/layout/CGalleryPage.h"
#include "engine/layout/LayoutCost.h"
#include "engine/model/BaseLabel.h"
#include "engine/model/TextElement.h"
#include "engine/readers/BaseReader.h"
#include "engine/text/Characters.h"

#include <algorithm>

namespace engine {

namespace {

// The labels tell it: pages that are only counted have no markers, nor boxes of what was laid out on the
// side.
bool isSeen(const BaseElement& element) {
    const char32_t character = getCharacter(element);
    if (element.getType() != ElementType::Br && !isSpaceChar(character) && !isInvisible(character))
        return true;
    // A blank element can still show through what encloses it. The body ends the walk before its
    // own background counts, so a blank line in a coloured body is unseen, while one in a list
    // item is seen.
    for (const BaseLabel* label = element.getTagLabel(); label; label = label->getParent()) {
        const TagKind kind = label->getKind();
        const CSSStyle* style = label->getComputedStyle();
        if (kind == TagKind::Body) break;
        const bool isLine = element.isText() && style->textDecoration != TextDecoration::None;
        if (kind == TagKind::Li || kind == TagKind::Table || label->hasBackgroundOrBorder() || isLine ||
            style->isOutOfFlow())
            return true;
    }
    return false;
}

bool isSeen(const PageLine& line, const BaseReader& reader) {
    for (int i = line.getStartElementIndex(); i <= line.getEndElementIndex(); ++i)
        if (const BaseElement* element = reader.getElement(i); element && isSeen(*element)) return true;
    return false;
}

bool holdsOnlyBlankLines(const BasePage& page, const BaseReader& reader) {
    return !page.getLines().empty() && page.getSubPages().empty() &&
           std::ranges::none_of(page.getLines(), [&](const auto& line) { return isSeen(*line, reader); });
}

}

// For page(5), closeBefore(4) closes page 3 and lower at most, so page 4 can still give and take
// lines. The list holds pointers, so references to pages survive its growth.
BasePage& PageBuilder::page(int index) {
    while (count() <= index) {
        job.work.spend(LayoutCost::page);
        pages.push_back(std::make_unique<BasePage>());
    }
    // The page before stays open: what belongs with this page's text may still move over from it.
    if (!staysOpen) closeBefore(index - 1);
    return *pages[index];
}

BasePage& PageBuilder::target(int index) {
    BasePage& around = page(index);
    if (!fillsSlides) return around;
    if (!slide) slide = &around.addSubPage(std::make_unique<CGalleryPage>());
    return *slide;
}

void PageBuilder::addSlidePicture(int index, int element, const Rect& rect) {
    // A slide that has its picture is left, and target() starts another; one that holds only text
    // so far takes this picture. Slides have to be switched on, as target() makes one only then.
    if (slide && slide->getImageRect() != Rect{}) slide = nullptr;
    target(index);
    slide->setImage(element, rect);
    page(index).addGalleryImage(rect);
    page(index).addPageFlags(PageGallery);
}

int PageBuilder::lineCount(int index) const {
    if (fillsSlides) return slide ? slide->getLineCount() : 0;
    return index < count() ? pages[index]->getLineCount() : 0;
}

PageBuilder::LinePlace PageBuilder::findLine(int element) const {
    // Searches from the last page back. Of a picture cut into strips, the later ones have a part
    // above them and are passed over, so that the first strip answers.
    for (int i = count() - 1; i >= 0; --i) {
        job.work.spend(LayoutCost::look);
        const int line = pages[i]->findLineByElementIndex(element);
        if (line >= 0 && pages[i]->getLine(line)->getPicturePart().above <= 0) return {i, line};
    }
    return {};
}

PageBuilder::Snapshot PageBuilder::snapshot(int firstPage) const {
    Snapshot now{firstPage, {}};
    for (int i = firstPage; i < count(); ++i)
        now.pages.push_back(pages[i]->getExtent());
    return now;
}

// If a snapshot from page 3 recorded two pages and the list has grown to seven, it is cut to five,
// and pages 3 and 4 shrink to their old extents.
void PageBuilder::goBack(const Snapshot& to) {
    const size_t first = static_cast<size_t>(to.firstPage);
    pages.resize(std::min(pages.size(), first + to.pages.size()));
    for (size_t i = first; i < pages.size(); ++i)
        pages[i]->shrinkTo(to.pages[i - first]);
    // Pages that fill again must be looked at again by closeBefore(). The slide is let go because
    // it may have belonged to a page just removed.
    lookedAt = std::min(lookedAt, to.firstPage);
    slide = nullptr;
}

void PageBuilder::attach(int index, BasePage& source, float dy) {
    BasePage& goal = target(index);
    for (const auto& line : source.getLines())
        line->offset(0, dy);
    for (const BoxRecord& record : source.getBoxRecords()) {
        const Rect& box = record.rect;
        goal.addBoxRecord({box.left, box.top + dy, box.right, box.bottom + dy}, record.label, record.wholeBox,
                          record.wide);
    }
    goal.addPageFlags(source.getPageType());
    source.moveLinesTo(goal, 0);
}

void PageBuilder::takeBackBlankPage() {
    if (count() < 2) return;
    BasePage &last = *pages.back(), &before = *pages[count() - 2];
    if (!last.getBoxRecords().empty() || before.getLines().empty() || before.isClosed() ||
        !holdsOnlyBlankLines(last, job.document))
        return;
    const float end = before.getLines().back()->getRect().bottom;
    for (const auto& line : last.getLines()) {
        const Rect rect = line->getRect();
        // The line first moves up to end where the text before ends, then its rectangle loses its
        // height: its elements stay on a page but take no room.
        line->offset(0, end - rect.bottom);
        line->setRect({rect.left, end, rect.right, end});
    }
    last.moveLinesTo(before, 0);
    pages.pop_back();
    takeBackBlankPage(); // there may be a few
}

void PageBuilder::finish() {
    for (const auto& open : pages)
        if (!open->isClosed()) close(*open);
}

void PageBuilder::closeBefore(int end) {
    if (end <= lookedAt || pages[end - 1]->isClosed()) return;
    lookedAt = end; // once a page, not for each of its lines
    // A few blank pages may turn out to end the chapter, and go back to the page before.
    const int lowest = std::max(end - 4, 0);
    // With end at 6 and pages 6 and 5 blank, end falls to 4: page 3 and lower close, and page 4
    // stays open to take the blank lines. It goes back four pages at most.
    while (end > lowest && holdsOnlyBlankLines(*pages[end], job.document))
        --end;
    for (int i = end - 1; i >= 0 && !pages[i]->isClosed(); --i)
        close(*pages[i]);
}

void PageBuilder::close(BasePage& closing) {
    // The decorator reads the page's range of elements from its first and last line, so sorting
    // comes first.
    closing.sortLines();
    if (job.isForDrawing) {
        decorator.build(closing);
        for (const auto& picture : closing.getSubPages()) {
            if (picture->isClosed()) continue;
            decorator.build(*picture);
            picture->close();
        }
    }
    closing.close();
    if (!job.isForDrawing && !keepsPlaces) closing.forgetPlaces();
}

}
