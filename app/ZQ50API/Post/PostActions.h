#pragma once

#include "app/ZQ50API/Bar/BarRecords.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Network/RawAnswer.h"

// A page of a bar's posts, or one post.
class BarPostListWrapModel : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<BarPostListModel>>, articleList, "data.articleList?")
    JSON_FIELD(QString, systemDate, "data.systemDate?")
    JSON_FIELD(Ref<BarPostListModel>, articleDetailModel, "data.article?")
};

// The posts of a book's bar.
class BarHotArticleRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<BarPostListModel>>, articles, "data.articleList?")
    JSON_FIELD(Ref<BarDetailInfoModel>, barInfo, "data.barInfo?")
};

// Made of the whole answer of publishPost. A post whose words were refused has nothing but those.
class BarPublishPostModel : public ZQModel {
    Q_OBJECT
    JSON_FIELD(QString, isIllegalWords, "data.isIllegalWords?")
    JSON_FIELD(QString, mediaDigestId, "data.mediaDigestId?")
    JSON_FIELD(QString, experience, "data.experience?")
    JSON_FIELD(QString, integral, "data.integral?")
public:
    bool requiresProperty(const QString& name) const override {
        return name != "isIllegalWords" && isIllegalWords.isEmpty();
    }
};

namespace ZQ50API {
// The bar goes by its id or by its book; what is null is not given.
AsyncTask<Ref<BarPostListWrapModel>> fetchBookBarPostList(const QString& barId, const QString& objectId,
                                                          const QVariant& lastModifiedDateMsec,
                                                          const QVariant& lastVisitDateMsec);
AsyncTask<Ref<BarHotArticleRequest>> fetchBookBarPostListWithObjectID(const QString& bookId);
AsyncTask<Ref<BarPostListWrapModel>> fetchPostDetailWithArticleId(const QString& postId);
AsyncTask<Ref<ZQ50Request>> addUserStarComment(const QString& mediaId, int starLevel);

// These leave the status to their caller: see RawAnswer.
AsyncTask<QVariant> publishPost(const QString& barId, const QString& title, const QString& content,
                                const QStringList& imageUrls, const QString& requestId = {});
AsyncTask<Ref<ZQNetworkingResult>> deletePost(const QString& postId);
AsyncTask<Ref<ZQNetworkingResult>> storeBookOrArticle(const QString& type, const QStringList& targetIds);
// The action is "top", "cancelTop", "wonderful" or "cancelWonderful".
AsyncTask<Ref<ZQNetworkingResult>> topOrWonderful(const QString& postId, const QString& actionType);
}
