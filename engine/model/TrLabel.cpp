/*
 * Finds the cell that begins in a given column of a row, among the row's own children and the
 * cells reaching down from earlier rows. The searches need the cells' places set and their columns
 * ascending.
 */
#include "engine/model/TrLabel.h"

#include "engine/model/TdLabel.h"

#include <algorithm>

namespace engine {

namespace {

TdLabel* findSpanningCell(const TrLabel::CellList& cells, int column) {
    // A column in the middle of a wide cell gives null, since only the column where a cell begins
    // matches.
    auto cell = std::ranges::lower_bound(cells, column, {}, &TdLabel::getColumn);
    return cell != cells.end() && (*cell)->getColumn() == column ? *cell : nullptr;
}

}

const TrLabel::CellList& TrLabel::getSpanningCells() const {
    static const CellList none;
    return spanningCells ? *spanningCells : none;
}

int TrLabel::skipColumns(const CellList& spanningCells, int column) {
    // With cells at column 0 spanning two and at column 2 spanning one, a start at 0 goes to 2 and
    // then to 3.
    while (const TdLabel* cell = findSpanningCell(spanningCells, column))
        column += cell->getColspan();
    return column;
}

TdLabel* TrLabel::findCellAtColumn(int column) const {
    int child = 0;
    return findCellAtColumn(column, child);
}

TdLabel* TrLabel::findCellAtColumn(int column, int& child) const {
    if (TdLabel* spanning = findSpanningCell(getSpanningCells(), column)) return spanning;
    for (; child < getChildCount(); ++child) {
        TdLabel* cell = TdLabel::of(getChildren()[static_cast<size_t>(child)]);
        // `child` stays on this cell, so a caller has to ask for columns in ascending order.
        if (cell && cell->getColumn() >= column) return cell->getColumn() == column ? cell : nullptr;
    }
    return nullptr;
}

}
