#pragma once

#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQ50UI/Table/CellEvent.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

// What every list of posts needs:
//     rows << postRow(post);
//     void Page::handleTableCellEvent(const CellEvent& event) { if (!handlePostRowEvent(event)) … }

// In the cell for the post's kind.
Ref<ZQ50TableViewCellViewModel> postRow(const Ref<BarPostListModel>& post);
// The single line in which a bar's own page shows a pinned post.
Ref<ZQ50TableViewCellViewModel> pinnedPostRow(const Ref<BarPostListModel>& post);

// Opens the author's page, unless that is the user, or shows the post's pictures. False for a selected row
// and for the events of other cells, which are left to the page.
bool handlePostRowEvent(const CellEvent& event);
