#pragma once

#include "app/Shared/Comments/CommentRow.h"

// What a list of comments becomes with the newest page from the server: those that have come since stand in
// their places, and those that have gone are missing. Older ones stay, and so do unfolded replies. When there
// may be others in between, the newest page stands alone. It is the same list when nothing is new.
CellViewModels withNewComments(const CellViewModels& shown, const CellViewModels& newest);

qsizetype placeOfComment(const ZQ50TableViewCellViewModel& row, const CellViewModels& rows); // -1: nowhere
