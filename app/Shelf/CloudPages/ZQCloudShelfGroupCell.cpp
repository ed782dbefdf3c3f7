/*
 * Fills a cell with a group's name, its number of books and its first covers, and empties the
 * covers again before reuse.
 */
#include "app/Shelf/CloudPages/ZQCloudShelfGroupCell.h"

#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQCloudShelfGroupCell)

void ZQCloudShelfGroupCell::showGroup(const ZQCloudBooksGroup& group) {
    groupNameLabel->setText(group.categoryName);
    numLabel->setText(QString("共%1本").arg(group.books.size()));
    // Stops at the smaller count: with four views and two books, two covers are set and the other
    // views stay as prepareForReuse() left them.
    for (int i = 0; i < std::min(coverImageViews.size(), group.books.size()); ++i)
        coverImageViews[i]->setImageWithURL(group.books[i]->coverPic, UIImage::imageNamed(placeholderCover));
}

void ZQCloudShelfGroupCell::prepareForReuse() {
    ZQCloudShelfBaseCell::prepareForReuse();
    for (const auto& cover : std::as_const(coverImageViews)) {
        // Cancelled before the image is cleared, or a late download for the previous group could
        // still put its cover into the reused cell.
        cover->cancelCurrentImageLoad();
        cover->setImage({});
    }
}

bool ZQCloudShelfGroupCell::pointInside(const QPointF& point, const UIEvent*) const {
    // united() gives the smallest rectangle round both frames, so the gap between covers and name
    // takes the touch too.
    return booksContentView->frame().united(groupNameLabel->frame()).contains(point);
}

#include "moc_ZQCloudShelfGroupCell.cpp"
