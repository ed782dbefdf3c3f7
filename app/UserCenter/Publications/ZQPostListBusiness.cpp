/*
 * Loads a user's posts page by page and makes a row of each, with a layout chosen by what the post
 * contains. The id of the last post becomes the next cursor, and the answer's user info is kept
 * beside the rows.
 */
#include "app/UserCenter/Publications/ZQPostListBusiness.h"

#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

namespace {
QString styleOfPost(const PostListModel& post) {
    // Pictures win over the title: a post with both gets Style1, one with a title alone Style3,
    // one with neither Style4.
    if (!post.imgList.isEmpty()) return "ZQPostListTableViewCell_Style1";
    return post.title.isEmpty() ? "ZQPostListTableViewCell_Style4" : "ZQPostListTableViewCell_Style3";
}
}

AsyncTask<> ZQPostListBusiness::loadDataWithSelfType(const QString& selfType, const QString& pubId,
                                                     const QVariant& lastArticleId) {
    const auto request = ZQ50API::loadGetPostListWithSelfType(selfType, pubId, lastArticleId.toString());
    return loadPage(lastArticleId, request, [=, this](const Ref<GetPostListRequest>& answer) {
        CellViewModels rows;
        QVariant lastId;
        for (const Ref<PostListModel>& post : answer->postListModel) {
            post->selfType = selfType;
            rows << ZQ50TableViewCellViewModel::modelWithNib(styleOfPost(*post), post);
            lastId = post->mediaDigestId;
        }
        postListUserInfo = answer->postListUserInfo;
        return ListPart::byCursor(rows, true, lastId);
    });
}
