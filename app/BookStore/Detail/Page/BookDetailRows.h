#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

class BookDetailBusiness;

// The rows of a book's page from top to bottom, of as much as the business knows by now.
CellViewModels bookDetailRows(const BookDetailBusiness& business);
