#pragma once

#include "engine/model/BaseLabel.h"

#include <vector>

namespace engine {

class TdLabel;

class TrLabel : public BaseLabel {
public:
    using BaseLabel::BaseLabel;
    std::unique_ptr<BaseLabel> clone() const override;

    // The cells of earlier rows that reach down into this one.
    const std::vector<TdLabel*>& getSpanningCells() const { return spanningCells; }
    void setSpanningCells(std::vector<TdLabel*> cells) { spanningCells = std::move(cells); }

    // The first column from the given one on that no earlier row's cell covers.
    int skipSpannedColumns(int column) const;
    // The cell that begins in the column, of this row or an earlier one; null when there is none.
    TdLabel* findCellAtColumn(int column) const;

private:
    std::vector<TdLabel*> spanningCells;
};

}
