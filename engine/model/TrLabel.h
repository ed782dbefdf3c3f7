#pragma once

#include "engine/model/BaseLabel.h"

#include <memory>
#include <vector>

namespace engine {

class TdLabel;

class TrLabel : public BaseLabel {
public:
    using CellList = std::vector<TdLabel*>;

    using BaseLabel::BaseLabel;

    // The cells of earlier rows that reach down into this one, from the left. Rows with the same ones share
    // the list.
    const CellList& getSpanningCells() const;
    void setSpanningCells(std::shared_ptr<const CellList> cells) { spanningCells = std::move(cells); }

    // The first column from the given one on that no earlier row's cell covers.
    int skipSpannedColumns(int column) const { return skipColumns(getSpanningCells(), column); }
    static int skipColumns(const CellList& spanningCells, int column);
    // The cell that begins in the column, of this row or an earlier one; null when there is none.
    TdLabel* findCellAtColumn(int column) const;
    // The same for one column after another; `child` is where the search among the row's own goes on.
    TdLabel* findCellAtColumn(int column, int& child) const;

private:
    std::shared_ptr<const CellList> spanningCells;
};

}
