#pragma once

#include "app/Services/Library/Covers/BookCoverView.h"
#include "app/Shared/Books/ZQBSLoadingProgressView.h"
#include "app/Shelf/Page/ShelfItemCell.h"

// A book on the shelf: its cover, its name and how far it has been downloaded or read.
class BookShelfCell : public ShelfItemCell {
    Q_OBJECT
    FIELD(Ref<BookCoverView>, coverView)
    FIELD(Ref<ZQBSLoadingProgressView>, downloadView)
    FIELD(Ref<UILabel>, authorLabel) // only in the list
    FIELD(Ref<UIView>, progressTrack)
    FIELD(Ref<UIView>, progressBar)
public:
    void showBook(const ZQEBook& book);

    void layoutSubviews() override;

private:
    void showRowOf(const ZQEBook& download);
    void followDownload(const ZQEBook& book);

    double progress = 0;
    QMetaObject::Connection download;
};
