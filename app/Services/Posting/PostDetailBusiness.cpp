/*
 * Loads a post in two steps after the request. The first turns an answer without a post into an
 * error, and the second sets the property that fits the outcome and hands the same task on to the
 * caller.
 */
#include "app/Services/Posting/PostDetailBusiness.h"

#include "platform/core/Log.h"

AsyncTask<Ref<BarPostListModel>> PostDetailBusiness::loadPostDetailInfoWithArticleId(qint64 postId) {
    using Post = AsyncTask<Ref<BarPostListModel>>;
    return ask(ZQ50API::fetchPostDetailWithArticleId(QString::number(postId)), "post")
        .then(this,
              [](const Ref<BarPostListWrapModel>& answer) {
                  return answer->articleDetailModel
                             ? Post::withValue(answer->articleDetailModel)
                             : Post::withError({ZQAPI::domain, -1, "获取贴子详情失败"});
              })
        .continueWith(this, [this](const Post& post) {
            // An empty answer arrives here as an error already, so a null post is never set as a
            // success.
            if (post.succeeded()) setPostDetailModel(post.result());
            if (post.error()) {
                LogInfo("获取贴子详情时error -- > %1", post.error());
                setLoadError(post.takeError());
            }
            return post;
        });
}

#include "moc_PostDetailBusiness.cpp"
