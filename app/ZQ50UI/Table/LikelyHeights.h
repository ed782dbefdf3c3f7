#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

// What is known of a row's height before it is measured. Negative when there is nothing.
double likelyHeightOf(const ZQ50TableViewCellViewModel& row);

// Rows that come again are as high as before until they are measured: what stands below them stays in place.
void expectHeightsOf(const CellViewModels& before, const CellViewModels& rows);
