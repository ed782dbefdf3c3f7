#pragma once

#include "app/ZQ50API/Bar/BarSquare.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

// A module of the square, with the rows that its template makes of it.
struct SquareSection {
    static QList<SquareSection> sectionsOf(const QList<Ref<ZQModel>>& modules);

    Ref<ModuleModel> module;
    bool hasBars = false; // otherwise tags
    CellViewModels rows;
};
