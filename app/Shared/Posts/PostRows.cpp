/*
 * Picks the cell for each kind of post and answers the events that such cells send back. postRow
 * wraps the record with the name of its layout; a touch later returns through handlePostRowEvent,
 * which reads the post from the cell itself.
 */
#include "app/Shared/Posts/PostRows.h"

#include "app/Links/UserPages.h"
#include "app/Services/Posting/Arrivals.h"
#include "app/Shared/Posts/PostRowCell.h"
#include "app/ZQ50UI/Widgets/PictureViewer.h"

namespace {
QString cellNameFor(const BarPostListModel& post) {
    if (post.type == BarPostListModel::ReadingActivity) return "HotPostActivityCell";
    if (post.type == BarPostListModel::WordVote) return "WordVotePostCell";
    if (post.type == BarPostListModel::ImageVote) return "ImageVotePostCell";
    // Other kinds differ only by whether they have pictures.
    return post.imgList.isEmpty() ? "HotPostNoImageCell" : "HotPostWithImageCell";
}

QList<UIImage> thumbnailsIn(const PostRowCell& cell) {
    QList<UIImage> thumbnails;
    // Looks at no more than three pictures: a post with 9 yields at most 3 thumbnails, and one
    // without any yields none.
    for (int index = 0; index < std::min<qsizetype>(cell.post()->imgList.size(), 3); ++index)
        if (const UIImageView* view = cell.pictureView(index)) thumbnails << view->image();
    return thumbnails;
}
}

Ref<ZQ50TableViewCellViewModel> postRow(const Ref<BarPostListModel>& post) {
    noteListed(*post);
    if (post->planActivityInfo) post->planActivityInfo->leftRightMargin = 10;
    return ZQ50TableViewCellViewModel::modelWithNib(cellNameFor(*post), post);
}

Ref<ZQ50TableViewCellViewModel> pinnedPostRow(const Ref<BarPostListModel>& post) {
    return ZQ50TableViewCellViewModel::modelWithNib("MakeTopCell", post);
}

bool handlePostRowEvent(const CellEvent& event) {
    const auto cell = qobject_cast<PostRowCell*>(event.cell.get());
    // A negative number stands for a selected row, which the page handles.
    if (!cell || !cell->post() || event.number < 0) return false;
    if (event.number != PostRowCell::Author) {
        // The index follows the map of addresses in what tapImage sends, and so arrives fourth.
        const int index = event.parameters.fourth().toInt();
        PictureViewer::showPictures(cell->post()->imgList, index, *cell->pictureView(index),
                                    thumbnailsIn(*cell));
    } else {
        openPersonalPage(cell->post()->custId());
    }
    return true;
}
