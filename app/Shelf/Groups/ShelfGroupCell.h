#pragma once

#include "app/Services/Library/Covers/BookCoverView.h"
#include "app/Shelf/Page/ShelfItemCell.h"

struct ShelfItem;

// A group on the shelf: the covers of its first books, its name, and how many books lie in it.
class ShelfGroupCell : public ShelfItemCell {
    Q_OBJECT
    FIELD(QList<Ref<BookCoverView>>, coverViews)
public:
    void showGroup(const ShelfItem& item);
};
