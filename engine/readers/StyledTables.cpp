// How a BookReader makes tables of boxes that only their style shows as such.

#include "engine/css/CSSStyle.h"
#include "engine/model/TableLabel.h"
#include "engine/model/TdLabel.h"
#include "engine/readers/BookReader.h"
#include "engine/text/Characters.h"

#include <algorithm>

namespace engine {

namespace {

using Labels = std::vector<BaseLabel*>;

struct Row {
    BaseLabel* label; // null where the book has none around the cells
    Labels cells;
};

// Rows, groups of them and cells; others are nothing of these.
int findPart(const BaseLabel* label) {
    if (!isBlockTag(label->getKind()) || isTableTag(label->getKind())) return CSSDisplay::Unset;
    const CSSStyle& style = *label->getComputedStyle();
    return style.display >= CSSDisplay::RowGroup && !style.isOutOfFlow() ? style.display : CSSDisplay::Unset;
}

bool isList(TagKind kind) { return kind == TagKind::Ul || kind == TagKind::Ol || kind == TagKind::Dl; }

// A list needs its label for itself.
bool isCell(const BaseLabel* label) {
    return findPart(label) == CSSDisplay::Cell && !isList(label->getKind());
}

void addRows(const Labels& labels, std::vector<Row>& rows) {
    for (auto label = labels.begin(); label != labels.end();) {
        const auto end = std::find_if_not(label, labels.end(), isCell);
        if (label != end) {
            rows.push_back({nullptr, {label, end}});
            label = end;
            continue;
        }
        const int part = findPart(*label);
        if (part == CSSDisplay::RowGroup)
            addRows((*label)->getChildren(), rows);
        else
            rows.push_back({*label, part == CSSDisplay::Row ? (*label)->getChildren() : Labels()});
        ++label;
    }
}

bool isRowOfCells(const Labels& cells, long fewest) {
    return std::ranges::count_if(cells, isCell) >= fewest && std::ranges::all_of(cells, [](auto* cell) {
               return isCell(cell) || cell->isHidden() || !holdsText(*cell);
           });
}

// What is longer than a page is no row, but the page's own columns. The rows beside it then look like it.
bool isLong(const Row& row) {
    constexpr int longest = 600; // in characters
    return isRowOfCells(row.cells, 2) &&
           row.cells.back()->getEndIndex() - row.cells.front()->getStartIndex() >= longest;
}

// Tables have their first column at the left.
bool runsLeft(const Row& row, const ElementList& elements) {
    const BaseElement* first = isRowOfCells(row.cells, 2)
                                   ? getElementAt(elements, row.cells.front()->getShownStartIndex())
                                   : nullptr;
    return first && first->isText() && isRightToLeft(getCharacter(*first));
}

// Whose colour or frame goes around all its rows.
bool isPaintedGroup(const BaseLabel* label) {
    return findPart(label) == CSSDisplay::RowGroup && label->hasBackgroundOrBorder();
}

}

// One for which the book has no label. It has all the width that its parent asks for.
BaseLabel& BookReader::addTablePart(TagKind kind, int start, BaseLabel& parent) {
    auto attributes = std::make_shared<TagAttributes>();
    attributes->tagName = "zq-part";
    if (parent.getComputedStyle()->width.value > 0) attributes->style = "width:100%";
    BaseLabel* part = addLabel(makeLabel(kind, start, std::move(attributes)));
    parent.addChild(part);
    styleLabel(*part);
    return *part;
}

BaseLabel& BookReader::replaceByTablePart(TagKind kind, BaseLabel& old, BaseLabel& parent) {
    auto attributes = std::make_shared<TagAttributes>(*old.getAttributes());
    attributes->tagName = old.getTagName();
    BaseLabel* part = addLabel(makeLabel(kind, old.getStartIndex(), std::move(attributes)));
    part->takePlaceOf(old);
    parent.addChild(part);
    return *part;
}

void BookReader::addCell(BaseLabel& cell, BaseLabel& row) {
    if (!isCell(&cell)) return row.addChild(&cell); // nothing that shows
    auto& td = static_cast<TdLabel&>(replaceByTablePart(TagKind::Td, cell, row));
    td.setCellAttributes(0, 0, td.getComputedStyle()->width, 1, 1);
}

// Without it the lines of two rows would touch, or the words of two cells.
void BookReader::padCell(BaseLabel& cell) {
    if (!isCell(&cell)) return;
    const CSSStyle& style = *cell.getComputedStyle();
    const bool lacksHeight = style.getPadding(SideTop, 0) <= 0;
    const bool lacksWidth = style.getPadding(SideLeft, 0) + style.getPadding(SideRight, 0) <= 0;
    if (!lacksHeight && !lacksWidth) return;
    auto attributes = std::make_shared<TagAttributes>(*cell.getAttributes());
    if (lacksHeight) attributes->style += ";padding-top:0.3em;padding-bottom:0.3em";
    if (lacksWidth) attributes->style += ";padding-right:0.5em";
    cell.changeTag(cell.getKind(), std::move(attributes));
    styleAgain(cell);
}

// Before a label ends: those in it that are shown as rows and cells.
void BookReader::finishStyledTables(BaseLabel& around) {
    constexpr long mostAround = 3; // cells; each table makes the tree of labels deeper
    if (std::ranges::none_of(around.getChildren(), findPart) || isPrePaginated()) return;
    const int own = findPart(&around);
    if (own == CSSDisplay::RowGroup || own == CSSDisplay::Row ||
        std::ranges::count_if(labels, isCell) > mostAround)
        return;
    std::vector<Row> rows;
    addRows(around.getChildren(), rows);
    const auto isLeftAlone = [&](const Row& row) { return isLong(row) || runsLeft(row, elements); };
    if (std::ranges::any_of(rows, isLeftAlone) || std::ranges::any_of(around.getChildren(), isPaintedGroup))
        return;
    around.removeChildren();
    Labels tables;
    BaseLabel* table = nullptr;
    for (const Row& row : rows) {
        if (!isRowOfCells(row.cells, table ? 1 : 2)) {
            table = nullptr;
            for (BaseLabel* label : row.label ? Labels{row.label} : row.cells)
                around.addChild(label);
            continue;
        }
        const int start = row.cells.front()->getStartIndex(), end = row.cells.back()->getEndIndex();
        for (BaseLabel* cell : row.cells)
            padCell(*cell);
        if (!table) tables.push_back(table = &addTablePart(TagKind::Table, start, around));
        BaseLabel& tr = row.label ? replaceByTablePart(TagKind::Tr, *row.label, *table)
                                  : addTablePart(TagKind::Tr, start, *table);
        tr.removeChildren();
        for (BaseLabel* cell : row.cells)
            addCell(*cell, tr);
        tr.setEndIndex(end);
        table->setEndIndex(end);
    }
    for (BaseLabel* finished : tables)
        static_cast<TableLabel*>(finished)->buildGrid(elements);
}

}
