#include "app/UserCenter/Lists/ItemLinks.h"

#include "app/Links/ArticleLink.h"
#include "app/Links/Columns.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Route/ZQRoute.h"

void openListedArticle(qint64 newType, const QString& articleId, const QString& channelId) {
    openArticlePage(articleTypeOfNewType(newType), articleId, channelId.isNull() ? "" : channelId);
}

void openListedPost(qint64 postType, const QString& postId, UIViewController* list) {
    using Post = BarPostListModel;
    const bool hasOwnPage =
        postType == Post::ImageVote || postType == Post::WordVote || postType == Post::ReadingActivity;
    QVariantMap parameters{{"mediaDigestID", postId.toLongLong()},
                           {"votePostType", hasOwnPage ? postType : qint64(Post::Ordinary)}};
    if (postType != Post::ReadingActivity) parameters["delegate"] = QVariant::fromValue(list);
    ZQRoute::route().pushViewWithURL("code://PostContentController", parameters);
}

void openListedBar(const QString& barId) {
    ZQRoute::route().pushViewWithURL("xib://ZQBookBarViewController", {{"barID", barId}});
}
