#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

class BookFriendMoment;
class ZQFirstPageDigestList;

// Rows of ZQCommunityFocusAndHotCell, each in the layout for its kind.
Ref<ZQ50TableViewCellViewModel> feedRow(const Ref<ZQFirstPageDigestList>& item);
Ref<ZQ50TableViewCellViewModel> feedRow(const Ref<BookFriendMoment>& moment);
