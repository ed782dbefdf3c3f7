#pragma once

#include "app/Shared/Comments/CommentRow.h"

// What a list of comments becomes with the newest ones from the server: those that have come since stand in
// their places, and those that have gone are missing. Older ones stay, and so do unfolded replies. It is the
// same list when nothing is new, and null when there is so much that the two have nothing in common.
std::optional<CellViewModels> withNewComments(const CellViewModels& shown, const CellViewModels& newest);
