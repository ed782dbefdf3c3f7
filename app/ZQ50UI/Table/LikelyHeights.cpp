/*
 * Carries heights from an old list of rows over to a new one.
 */
#include "app/ZQ50UI/Table/LikelyHeights.h"

double likelyHeightOf(const ZQ50TableViewCellViewModel& row) {
    return row.height >= 0 ? row.height : row.likelyHeight;
}

void expectHeightsOf(const CellViewModels& before, const CellViewModels& rows) {
    // Pairs rows by position, so rows behind the shorter list's end keep their own value.
    for (qsizetype index = 0; index < std::min(before.size(), rows.size()); ++index)
        if (before[index]->reuseIdentifier == rows[index]->reuseIdentifier)
            rows[index]->likelyHeight = likelyHeightOf(*before[index]);
}
