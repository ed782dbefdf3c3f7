/*
 * Finds for the columns of a table the width of their widest unbreakable piece (word) and of their
 * longest unwrapped line (line). measure walks the cells, has measureContents go through the
 * elements of each, and raises the needs of the column; cells that span several columns come last
 * and share out what is still missing. measureContents follows the text run by run and gives inner
 * tables to measureInnerTable, which starts another TableMeasure with one level less. measure sets
 * usualPicture, which later caps the word width of pictures.
 */
#include "engine/layout/TableMeasure.h"

#include "engine/css/CSSStyle.h"
#include "engine/css/PageStyle.h"
#include "engine/layout/ImageFit.h"
#include "engine/layout/LayoutCost.h"
#include "engine/layout/ListLayout.h"
#include "engine/model/ImageElement.h"
#include "engine/model/TableLabel.h"
#include "engine/readers/BaseReader.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <span>
#include <utility>

namespace engine {

namespace {

const BaseLabel* findBlock(const BaseLabel* label) { return findOutwards(label, &BaseLabel::isSpecialBlock); }

// The outermost table between the block and what it holds, or what is hidden or stands elsewhere.
const BaseLabel* findApart(const BaseLabel& block, const BaseLabel* label) {
    const BaseLabel* apart = nullptr;
    // The climb goes on after a match, so the outermost one wins: for a table in a hidden div the
    // div is returned.
    for (; label && label != &block; label = label->getParent()) {
        const bool isText = label->getKind() == TagKind::LabelText; // it has its tag's style
        if (!isText && (label->getKind() == TagKind::Table || label->isHidden() || label->isOutOfFlow()))
            apart = label;
    }
    return apart;
}

// What a cell needs beyond the columns that it spans, these share.
void shareAmong(std::span<ColumnNeed> columns, float width, float cellEdges) {
    if (columns.empty()) return;
    const auto count = static_cast<float>(columns.size());
    // The cell also covers the edges between its columns. With a width of 100, three columns and
    // edges of 2, 96 remain; columns that need 20 each leave 36 missing, 12 for each.
    float missing = width - (count - 1) * cellEdges;
    for (const ColumnNeed& need : columns)
        missing -= need.word + need.padding;
    if (missing <= 0) return;
    for (ColumnNeed& need : columns) {
        need.word += missing / count;
        need.line = std::max(need.line, need.word);
    }
}

}

CellInsets::CellInsets(const BaseLabel& cell, float width, const CellEdges& table) {
    const CSSStyle* style = cell.getComputedStyle();
    for (int side = 0; side < 4; ++side) {
        border[side] = std::max(0.0f, style->getBorderWidth(side) - table.border);
        padding[side] = std::max(0.0f, style->getPadding(side, width) - table.padding);
    }
}

std::vector<ColumnNeed> TableMeasure::measure(const TableLabel& table) {
    const CellEdges edges(table, roomWidth, job.pageStyle.getFontSize());
    // Half of an even share: a room of 600 and three columns give 100. max keeps a table without
    // columns from dividing by zero.
    usualPicture = roomWidth / static_cast<float>(2 * std::max(table.getColumnCount(), 1));
    std::vector<ColumnNeed> needs(static_cast<size_t>(table.getColumnCount()));
    std::vector<std::pair<const TdLabel*, float>> wide; // with the widths that they need
    for (const BaseLabel* row : table.getRows())
        for (BaseLabel* child : row->getChildren()) {
            const TdLabel* cell = TdLabel::of(child);
            // A column past the count would index outside needs.
            if (!cell || cell->getColumn() >= table.getColumnCount()) continue;
            const CellInsets insets(*cell, roomWidth, edges);
            const float border = insets.border[SideLeft] + insets.border[SideRight];
            const float ownPadding = insets.padding[SideLeft] + insets.padding[SideRight];
            const ColumnNeed own = measureContents(*cell);
            // Set aside until the other cells are measured, since what shareAmong finds missing
            // depends on what the columns have by then.
            if (cell->getColspan() != 1) {
                wide.emplace_back(cell, own.word + insets.sides());
                continue;
            }
            ColumnNeed& need = needs[static_cast<size_t>(cell->getColumn())];
            // word includes the border but not the padding, which has its own field; shareAmong
            // and measureInnerTable add the two up.
            need.word = std::max(need.word, own.word + border);
            need.line =
                std::max(need.line, own.line + border + airBehind(*cell, edges.between() + ownPadding));
            need.padding = std::max(need.padding, ownPadding);
        }
    for (const auto& [cell, width] : wide) {
        const auto first = needs.begin() + cell->getColumn();
        // A span that reaches past the last column is cut: five columns from the second last on
        // become two.
        shareAmong({first, first + std::min<long>(cell->getColspan(), needs.end() - first)}, width,
                   edges.between());
    }
    return needs;
}

// Words of two cells without any padding would run together.
float TableMeasure::airBehind(const BaseLabel& cell, float edges) const {
    constexpr float least = 0.4f; // in em
    const BaseElement* last = getElementAt(job.document.getElements(), cell.getEndIndex());
    const CSSStyle* style = cell.getComputedStyle();
    const bool endsWithWord = last && last->isText() && holdsText(cell);
    return endsWithWord ? std::max(least * style->fontSize - edges, 0.0f) : 0;
}

ColumnNeed TableMeasure::measureContents(const BaseLabel& block) {
    job.work.spend(block.getEndIndex() - block.getStartIndex() + 1);
    text.prepare(job.document.getElements(), block.getStartIndex(), block.getEndIndex());
    // A Chinese name or a heading isn't parted, though a line may end between its characters.
    constexpr int longestName = 4;
    // Both ends count: elements 10 to 13 differ by 3 and are four, still a name; a fifth makes it
    // ordinary text.
    const bool isName = block.getEndIndex() - block.getStartIndex() < longestName;
    ColumnNeed need;
    float edges = 0; // of the blocks around the text
    float word = 0;
    float line = 0;
    const InlineRun* run = nullptr;
    for (int i = block.getStartIndex(); i <= text.lastIndex(); ++i) {
        // before is the run of the previous element, or null at the start and behind an inner
        // table, where a new block begins.
        const InlineRun* before = std::exchange(run, &text.runOf(i));
        if (const BaseLabel* apart = run != before ? findApart(block, run->label) : nullptr) {
            // Jumps to the last element of what stands apart; the loop's own step then leaves it.
            i = std::max(i, apart->getEndIndex());
            const bool isTable =
                apart->getKind() == TagKind::Table && !apart->isHidden() && !apart->isOutOfFlow();
            run = isTable ? nullptr : before; // the line goes on behind what is no part of it
            if (!isTable) continue;
            const ColumnNeed inner = measureInnerTable(static_cast<const TableLabel&>(*apart));
            need.word = std::max(need.word, inner.word);
            need.line = std::max(need.line, inner.line);
            continue;
        }
        const bool startsBlock =
            !before || (run != before && findBlock(run->label) != findBlock(before->label));
        if (startsBlock) edges = measureEdgesInside(block, run->label);
        if (startsBlock || text[i].type == ElementType::Br) word = line = edges;
        if (startsBlock)
            word = line += run->style->resolveLength(styleOf(findBlock(run->label)).textIndent, roomWidth);
        if (text[i].followsSpace) {
            word = edges;
            line += text.getSpaceWidth(i);
        }
        // Objects end the word: a picture is compared with need.word but not kept in word, so text
        // behind it starts afresh.
        if (!text[i].isText()) {
            ColumnNeed picture;
            if (text[i].type == ElementType::Image) picture = measurePicture(text.element(i), *run);
            word = edges;
            line += picture.line;
            need.word = std::max(need.word, word + picture.word);
            need.line = std::max(need.line, line);
            continue;
        }
        const float frames = text.getFrameBefore(i) + text.getFrameAfter(i) + text.getMarginAfter(i);
        // Frames count up to twice the font size: of 50 at a size of 16 just 32 are added.
        const float width = text.getAdvance(i, line - edges) + std::min(frames, 2 * run->fontSize);
        line += width;
        word = isWhiteSpace(text.character(i)) ? edges : word + width;
        need.word = std::max(need.word, word);
        need.line = std::max(need.line, line);
        // need.word is already raised, so the character in front of the break still counts.
        if (!isName && text.canBreakAfter(i)) word = edges;
    }
    return need;
}

// One that can't be read needs room for its text.
ColumnNeed TableMeasure::measurePicture(const BaseElement& element, const InlineRun& run) {
    const auto& image = static_cast<const ImageElement&>(element);
    const PageRoom page = PageRoom::of(job.document, job.pageStyle);
    ImageRoom room;
    room.width = roomWidth;
    room.height = page.contentHeight;
    room.mustFit = room.isOpen = true;
    const std::optional<ImageSize> size = fitImage(image, *run.style, page, room);
    const PictureEdges edges = findPictureEdges(image, roomWidth);
    const float width =
        (size ? *size : fitAltText(image, *run.style, job.fonts, roomWidth)).width + edges.left + edges.right;
    // word is capped, line is not: a picture 300 wide with a usualPicture of 100 yields 100 and
    // 300.
    return {std::min(width, usualPicture), width};
}

ColumnNeed TableMeasure::measureInnerTable(const TableLabel& table) const {
    const CSSStyle* style = table.getComputedStyle();
    // With the default of two levels, an inner table and one within it are measured; a third
    // counts as nothing.
    if (innerLevels == 0) return {};
    const CellEdges edges(table, roomWidth, job.pageStyle.getFontSize());
    ColumnNeed all;
    all.word = all.line =
        edges.spacing + style->getBoxEdge(SideLeft, roomWidth) + style->getBoxEdge(SideRight, roomWidth);
    // A new object is needed because the caller is still walking through its own text, which must
    // stay as prepared.
    for (const ColumnNeed& column : TableMeasure(job, roomWidth, innerLevels - 1).measure(table)) {
        all.word += column.word + column.padding + edges.between();
        all.line += column.line + column.padding + edges.between();
    }
    // A percentage depends on the room, not on the contents. A width in lengths raises line alone,
    // so word stays what the contents need.
    const float declared = style->width.unit == CSSLength::Percent ? 0 : style->getWidth(roomWidth);
    all.line = std::max(all.line, declared);
    return all;
}

float TableMeasure::measureEdgesInside(const BaseLabel& block, const BaseLabel* label) const {
    float edges = 0;
    // Stops before the block itself: measure adds a cell's own edges.
    for (; label && label != &block; label = label->getParent()) {
        const CSSStyle* style = label->getComputedStyle();
        if (!label->isSpecialBlock()) continue;
        edges += style->getBoxEdge(SideLeft, roomWidth) + style->getBoxEdge(SideRight, roomWidth) +
                 getMarkerRoom(*label, roomWidth);
    }
    return edges;
}

}
