/*
 * Loads the moments page by page and picks the layout of each one. The rows pair a nib name from
 * cellNameFor with the moment itself, and the time of the last moment becomes the cursor with
 * which the next page is asked for.
 */
#include "app/Discover/Moments/DiscoverBookFriendMomentsBusiness.h"

#include "app/ZQ50API/Discover/DiscoverActions.h"
#include "app/ZQ50API/Discover/MomentRecords.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

QString DiscoverBookFriendMomentsBusiness::cellNameFor(const BookFriendMoment& moment) {
    if (const auto* article = qobject_cast<const ZQBFMArticleInfo*>(&moment)) {
        // An article with indexNum "0" gets Style2, but a BookGuide with the same number still
        // gets Style3.
        const bool isLarge = article->type != ArticleKind::BookGuide && article->indexNum == "0";
        return isLarge ? "DiscoverBookFriendMomentsCell_Style2" : "DiscoverBookFriendMomentsCell_Style3";
    }
    // Whatever is no article must be a ZQBFMPostInfo, as the cast doesn't check it. The vote types
    // are tested before the pictures, so an ImageVote post gets Style6 even if it has pictures.
    const auto& post = static_cast<const ZQBFMPostInfo&>(moment);
    if (post.postType == BarPostListModel::ImageVote) return "DiscoverBookFriendMomentsCell_Style6";
    if (post.postType == BarPostListModel::WordVote) return "DiscoverBookFriendMomentsCell_Style5";
    return post.showsPictures() ? "DiscoverBookFriendMomentsCell_Style1"
                                : "DiscoverBookFriendMomentsCell_Style4";
}

AsyncTask<> DiscoverBookFriendMomentsBusiness::getBookFriendMoments(const QVariant& cursor) {
    const auto request =
        ZQ50API::getBookFriendMomentsWithAct(cursor.isNull() ? "new" : "old", cursor.toString(), "10");
    return loadPage(cursor, request, [this](const Ref<ZQBookFriendMomentsListRequest>& answer) {
        CellViewModels rows;
        QVariant next;
        for (const Ref<BookFriendMoment>& moment : answer->bookFriendMoments) {
            rows << ZQ50TableViewCellViewModel::modelWithNib(cellNameFor(*moment), moment);
            // The last moment wins: with times 300, 200 and 100 the next request asks for "old"
            // with 100.
            next = moment->createDateLong;
        }
        return ListPart::byCursor(rows, answer->hasNext, next);
    });
}

#include "moc_DiscoverBookFriendMomentsBusiness.cpp"
