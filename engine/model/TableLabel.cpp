/*
 * Makes a grid out of a table's tags. buildGrid gathers the rows that are shown, gives each cell a
 * row and a column, closes up columns in which no cell begins, and then notes what the cells ask
 * of each column. The order matters: places need the final list of rows, and the measuring needs
 * the final columns and spans. Cells that reach down over several rows are handed from row to row
 * in lists that the rows share.
 */
#include "engine/model/TableLabel.h"

#include "engine/css/CSSStyle.h"
#include "engine/model/TdLabel.h"
#include "engine/model/TextElement.h"
#include "engine/model/TrLabel.h"
#include "engine/text/Characters.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// Whatever the book asks for: there is no room for more, and each takes memory.
constexpr int maximumColumns = 1000;
// Bounds the lists of cells reaching down, which are copied whenever they change from one row to
// the next.
constexpr size_t mostSpanningCells = 100; // side by side

constexpr float columnEpsilon = 0.001f;

// The length of a cell's text in Chinese characters, of which a Western one takes a third.
int measureText(const ElementList& elements, int first, int last) {
    int full = 0;
    int narrow = 0;
    last = std::min(last, static_cast<int>(elements.size()) - 1);
    // The range is cut to the elements that exist, so a cell without any measures 0.
    for (int i = std::max(first, 0); i <= last; ++i) {
        const BaseElement* element = elements[i];
        bool isNarrow = element && element->isText() && !isCJKIdeograph(getCharacter(*element));
        ++(isNarrow ? narrow : full);
    }
    return full + static_cast<int>(std::ceil(narrow * 0.33f - columnEpsilon));
}

bool isImageCell(const TdLabel& cell) {
    return cell.getChildCount() == 1 && cell.getChildren().front()->getKind() == TagKind::Img;
}

// The columns' shares of the width in percent, as far as cells ask for such.
struct Shares {
    float left = 100;
    int count = 0;

    // A column that gets 80 pixels and then 40 percent ends with 40 percent, leaving 60; a later
    // length is ignored.
    void add(CSSLength& requested, CSSLength share) {
        bool isPercent = share.unit == CSSLength::Percent;
        if (requested.value > columnEpsilon && !isPercent) return;
        if (requested.value > columnEpsilon && requested.unit == CSSLength::Percent) {
            float more = std::max(share.value - requested.value, 0.0f);
            requested.value += more;
            left -= more;
            return;
        }
        requested = share;
        if (!isPercent) return;
        left -= share.value;
        ++count;
    }
};

void appendChildren(const BaseLabel* group, std::vector<BaseLabel*>& rows) {
    // A table may have no head or foot, for which findChild answers null.
    if (group) rows.insert(rows.end(), group->getChildren().begin(), group->getChildren().end());
}

BaseLabel* findChild(const BaseLabel& label, TagKind kind) {
    auto child = std::ranges::find(label.getChildren(), kind, &BaseLabel::getKind);
    return child == label.getChildren().end() ? nullptr : *child;
}

}

// The border must be known before buildGrid, since placeCells gives the cells a default border by
// it. The width isn't stored here: it goes to the style, and only where that has none.
void TableLabel::setTableAttributes(CSSLength newBorder, CSSLength newCellPadding, CSSLength newCellSpacing,
                                    CSSLength newWidth, int newAlign) {
    border = newBorder;
    cellPadding = newCellPadding;
    cellSpacing = newCellSpacing;
    align = newAlign;
    if (CSSStyle* style = getComputedStyle()) {
        if (border.value > 0) style->setDefaultBorder(0, 0, 0, 0, style->resolveLength(border, 0));
        style->setWidthIfUnset(newWidth);
    }
}

bool isCentredByTag(const BaseLabel& table) {
    const CSSStyle* around = table.getParent() ? table.getParent()->getComputedStyle() : nullptr;
    if (!around || around->textAlign != TextAlign::Center) return false;
    for (const BaseLabel* outer = table.getParent(); outer; outer = outer->getParent()) {
        if (outer->getKind() == TagKind::Center) return true;
        // The nearest align attribute decides. On a table it places that table among its
        // surroundings and says nothing of what stands in its cells.
        if (outer->getAttributes()->find("align")) return outer->getKind() != TagKind::Table;
    }
    return false;
}

// Asks the nearest table, which may be the label itself. Outside of tables the answer is true, and
// before buildGrid has run as well, since no table is stacked until then.
bool standsInGrid(const BaseLabel& label) {
    const BaseLabel* table = &label;
    while (table && table->getKind() != TagKind::Table)
        table = table->getParent();
    return !table || !static_cast<const TableLabel*>(table)->isStacked();
}

void TableLabel::buildGrid(const ElementList& elements) {
    caption = findChild(*this, TagKind::Caption);
    if (caption && caption->isHidden()) caption = nullptr;
    collectRows();
    placeCells();
    // Without the count, a table that has no cells would pass as stacked, since all_of is true of
    // nothing.
    areCellsBlocks = maxCellsPerRow > 0 && std::ranges::all_of(rows, [](const BaseLabel* row) {
                         return std::ranges::all_of(row->getChildren(), [](BaseLabel* child) {
                             const TdLabel* cell = TdLabel::of(child);
                             return !cell || cell->getComputedStyle()->display == CSSDisplay::Block;
                         });
                     });
    measureColumns(elements);
}

// The head goes first and the foot last, wherever they stand in the source; bodies and loose rows
// between them keep their order.
void TableLabel::collectRows() {
    rows.clear();
    appendChildren(findChild(*this, TagKind::Thead), rows);
    for (BaseLabel* child : getChildren()) {
        if (child->getKind() == TagKind::Tr) rows.push_back(child);
        if (child->getKind() == TagKind::Tbody) appendChildren(child, rows);
    }
    appendChildren(findChild(*this, TagKind::Tfoot), rows);
    // Hiding a head, body or foot hides its rows too, though the group itself isn't in the list.
    std::erase_if(rows, [](const BaseLabel* row) { return row->isHidden() || row->getParent()->isHidden(); });
}

void TableLabel::placeCells() {
    int32_t colors[4] = {};
    const CSSStyle* style = getComputedStyle();
    for (int side = SideLeft; style && side <= SideBottom; ++side)
        colors[side] = style->getBorderColor(side, -1, false);

    maxCellsPerRow = 0;
    // Rows share one list while nothing in it changes. It is const because earlier rows still hold
    // it: a change makes a new list for the rows below.
    auto spanning = std::make_shared<const TrLabel::CellList>();
    for (size_t row = 0; row < rows.size(); ++row) {
        if (rows[row]->getKind() == TagKind::Tr) static_cast<TrLabel*>(rows[row])->setSpanningCells(spanning);

        int column = 0;
        int cells = 0;
        TrLabel::CellList reachingDown;
        for (BaseLabel* child : rows[row]->getChildren()) {
            TdLabel* cell = TdLabel::of(child);
            if (!cell) continue;
            // If a cell in column 0 spans two rows, the next row's first cell is put into column
            // 1.
            column = TrLabel::skipColumns(*spanning, column);
            cell->setPlace(static_cast<int>(row), column);
            if (CSSStyle* cellStyle = border.value > 0 ? cell->getComputedStyle() : nullptr)
                cellStyle->setDefaultBorder(colors[0], colors[1], colors[2], colors[3], 1);
            // A cell beyond these limits still gets its place, but no longer pushes aside the
            // cells below it.
            const bool hasRoom =
                column < maximumColumns && spanning->size() + reachingDown.size() < mostSpanningCells;
            if (cell->getRowspan() > 1 && hasRoom) reachingDown.push_back(cell);
            column += cell->getColspan();
            ++cells;
        }
        maxCellsPerRow = std::max(maxCellsPerRow, cells);

        auto endsHere = [row](const TdLabel* cell) {
            // A cell from row 0 with a rowspan of 2 ends at row 1: 0 + 2 - 1 = 1. It still counted
            // for that row, and is dropped for the next.
            return cell->getRow() + cell->getRowspan() - 1 <= static_cast<int>(row);
        };
        if (reachingDown.empty() && std::ranges::none_of(*spanning, endsHere)) continue;
        TrLabel::CellList next = *spanning;
        std::erase_if(next, endsHere);
        next.insert(next.end(), reachingDown.begin(), reachingDown.end());
        // Both parts are already sorted by column, so merging them keeps the whole list in that
        // order.
        std::ranges::inplace_merge(next, next.end() - std::ssize(reachingDown), {}, &TdLabel::getColumn);
        spanning = std::make_shared<const TrLabel::CellList>(std::move(next));
    }
    // Assigning fresh columns also clears what an earlier run had measured.
    columns.assign(std::min(leaveOutEmptyColumns(), maximumColumns), {});
    for (const BaseLabel* row : rows) {
        TdLabel* cell = getCellOfRow(*row, 0);
        // Possible only now that the number of columns is final: in a table of five, such a cell
        // in column 0 spans all five.
        if (cell && cell->spansRow()) cell->setColspan(std::max(getColumnCount() - cell->getColumn(), 1));
    }
}

// Those in which no cell begins: many cells span 99 columns to be sure of them all. Answers how many remain.
int TableLabel::leaveOutEmptyColumns() {
    std::vector<TdLabel*> cells;
    std::vector<int> used;
    for (const BaseLabel* row : rows)
        for (BaseLabel* child : row->getChildren())
            if (TdLabel* cell = TdLabel::of(child)) {
                cells.push_back(cell);
                used.push_back(cell->getColumn());
            }
    std::ranges::sort(used);
    used.erase(std::unique(used.begin(), used.end()), used.end());
    // The number of used columns to the left, which is also the column's new number.
    const auto countBefore = [&](int column) {
        return static_cast<int>(std::ranges::lower_bound(used, column) - used.begin());
    };
    for (TdLabel* cell : cells) {
        // Both ends are counted in old columns, so the cell gets its new place last. With cells
        // beginning in columns 0, 1 and 5, one in column 1 that spans 99 keeps a span of 3 - 1 =
        // 2. A cell's own column is always among the used ones, so its span doesn't drop to 0. The
        // order of columns stays, and with it that of the rows' lists.
        const int first = countBefore(cell->getColumn());
        cell->setColspan(countBefore(cell->getColumn() + cell->getColspan()) - first);
        cell->setPlace(cell->getRow(), first);
    }
    return static_cast<int>(used.size());
}

void TableLabel::measureColumns(const ElementList& elements) {
    Shares shares;
    for (BaseLabel* row : rows) {
        const TrLabel* tr = row->getKind() == TagKind::Tr ? static_cast<const TrLabel*>(row) : nullptr;
        int next = 0;
        for (BaseLabel* child : row->getChildren()) {
            if (tr) next = tr->skipSpannedColumns(next);
            if (next >= getColumnCount()) break;
            const TdLabel* cell = TdLabel::of(child);
            if (!cell) continue;

            CSSLength request = cell->getCellWidth(0);
            CSSLength share{request.unit, request.value / cell->getColspan()};
            int measure = std::max(measureText(elements, cell->getStartIndex(), cell->getEndIndex()), 1);
            const CSSStyle* style = cell->getComputedStyle();
            // A span may reach past the last column once the number of columns is limited.
            int end = std::min(next + cell->getColspan(), getColumnCount());
            for (; next < end; ++next) {
                Column& column = columns[next];
                if (request.value > columnEpsilon) shares.add(column.requested, share);
                if (column.hasImage()) continue;
                for (int side = SideLeft; style && side <= SideBottom; ++side)
                    column.padding[side] = std::max(column.padding[side], style->getPadding(side, 0));
                // A picture across several columns says nothing about the width of any one of
                // them, so it counts like text. One that fills a single column replaces what the
                // rows above had measured there.
                if (isImageCell(*cell) && cell->getColspan() == 1) {
                    column.imageIndex = cell->getStartIndex();
                    column.textMeasure = measure;
                } else {
                    // Rounded down: a measure of 14 over three columns counts as 4 in each.
                    column.textMeasure = std::max(column.textMeasure, measure / cell->getColspan());
                }
            }
        }
    }

    // Columns without a percentage. If one of three asks for 40 percent, the other two get 30
    // each; if two columns ask for 20 and 30 and there are no others, they grow to 40 and 60.
    int others = getColumnCount() - shares.count;
    if (shares.count == 0 || shares.left <= 0) return;
    for (Column& column : columns) {
        if (others == 0)
            column.requested.value += shares.left * column.requested.value / (100 - shares.left);
        else if (column.requested.unit != CSSLength::Percent)
            column.requested = {CSSLength::Percent, shares.left / others};
    }
}

TdLabel* TableLabel::getCellOfRow(const BaseLabel& row, int n) {
    for (BaseLabel* child : row.getChildren()) {
        TdLabel* cell = TdLabel::of(child);
        // The count goes down only at cells, so other children of the row don't shift the
        // numbering; a negative n finds nothing.
        if (cell && n-- == 0) return cell;
    }
    return nullptr;
}

}
