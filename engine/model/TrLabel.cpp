#include "engine/model/TrLabel.h"

#include "engine/model/TdLabel.h"

#include <algorithm>

namespace engine {

std::unique_ptr<BaseLabel> TrLabel::clone() const {
    auto copy = std::unique_ptr<TrLabel>(new TrLabel(*this));
    copy->spanningCells.reset();
    return copy;
}

const TrLabel::CellList& TrLabel::getSpanningCells() const {
    static const CellList none;
    return spanningCells ? *spanningCells : none;
}

int TrLabel::skipColumns(const CellList& spanningCells, int column) {
    for (;;) {
        auto cell = std::ranges::find(spanningCells, column, &TdLabel::getColumn);
        if (cell == spanningCells.end()) return column;
        column += (*cell)->getColspan();
    }
}

TdLabel* TrLabel::findCellAtColumn(int column) const {
    const CellList& cells = getSpanningCells();
    auto spanning = std::ranges::find(cells, column, &TdLabel::getColumn);
    if (spanning != cells.end()) return *spanning;
    for (BaseLabel* child : getChildren()) {
        TdLabel* cell = TdLabel::of(child);
        if (cell && cell->getColumn() == column) return cell;
    }
    return nullptr;
}

}
