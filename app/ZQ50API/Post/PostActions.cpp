/*
 * Builds the requests for reading, publishing, deleting, storing and marking posts. The calls that
 * read, and the star rating, go through typed requests and give decoded models. Publishing gives
 * the undecoded JSON, and the remaining actions a ZQNetworkingResult, so their callers must look
 * at the status themselves.
 */
#include "app/ZQ50API/Post/PostActions.h"

#include "app/ZQ50API/CacheKeys.h"
#include "app/ZQFramework/Network/RequestIds.h"
#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<BarPostListWrapModel>> ZQ50API::fetchBookBarPostList(const QString& barId,
                                                                   const QString& objectId,
                                                                   const QVariant& lastModifiedDateMsec,
                                                                   const QVariant& lastVisitDateMsec) {
    QVariantMap parameters = ZQNetworkParam::onlyGiven({{"barId", barId}, {"objectId", objectId}});
    // The times go in after onlyGiven has run, so unlike the two ids their keys are in the map
    // whatever they hold.
    parameters["lastModifiedDateMsec"] = lastModifiedDateMsec;
    parameters["lastVisitDateMsec"] = lastVisitDateMsec;
    return ZQAPI::get<BarPostListWrapModel>("queryArticleListV2", parameters);
}

// Asks the same API as fetchBookBarPostList, but by the book alone, and decodes into a model that
// also takes the bar's own record.
AsyncTask<Ref<BarHotArticleRequest>> ZQ50API::fetchBookBarPostListWithObjectID(const QString& bookId) {
    return ZQAPI::get<BarHotArticleRequest>("queryArticleListV2", {{"objectId", bookId}});
}

// The post is found in articleDetailModel; articleList is for the calls that bring a page.
AsyncTask<Ref<BarPostListWrapModel>> ZQ50API::fetchPostDetailWithArticleId(const QString& postId) {
    return getKeyed<BarPostListWrapModel>("queryArticleInfoV2", {{"mediaDigestId", postId}},
                                          "bookBar-articleInfo");
}

AsyncTask<Ref<ZQ50Request>> ZQ50API::addUserStarComment(const QString& mediaId, int starLevel) {
    return ZQAPI::get<ZQ50Request>("addUserStarComment", {{"mediaId", mediaId}, {"starLevel", starLevel}});
}

AsyncTask<QVariant> ZQ50API::publishPost(const QString& barId, const QString& title, const QString& content,
                                         const QStringList& imageUrls, const QString& requestId) {
    // Either a title or a content counts as text. Pictures with a title alone therefore make card
    // type 1, pictures with neither make 2, and a post without pictures is 0 even if it has no
    // text.
    const bool hasPictures = !imageUrls.isEmpty(), hasText = !title.isEmpty() || !content.isEmpty();
    // Several addresses travel as one string, "a,b" for a and b, so an address must not hold a
    // comma itself. Without pictures imgUrls is a null value and not an empty string.
    const QVariantMap parameters{
        {"barId", barId},
        {"title", title},
        {"content", content},
        {"imgUrls", hasPictures ? imageUrls.join(',') : QVariant()},
        {"cardType", !hasPictures ? 0 : (hasText ? 1 : 2)},
        {"actionType", 1},
        {"requestId", requestId},
    };
    // Left undecoded because a refused post still carries the refused words in its data;
    // BarPublishPostModel can be made from the whole answer afterwards.
    return ZQAPI::post<QVariant>("publishArticle", withRequestId(parameters));
}

AsyncTask<Ref<ZQNetworkingResult>> ZQ50API::deletePost(const QString& postId) {
    return ZQNetworking::dataWithParam(ZQNetworkParam::paramForAPI(
        "delArticle", {{"toekn", ZQNetworkParam::token()}, {"mediaDigestId", postId}}));
}

// Stores several things of one type with a single request: the ids "12" and "15" go out as
// "12,15". Things of different types need a call each.
AsyncTask<Ref<ZQNetworkingResult>> ZQ50API::storeBookOrArticle(const QString& type,
                                                               const QStringList& targetIds) {
    return ZQNetworking::uploadWithParam(ZQNetworkParam::paramForAPI(
        "zQReaderStoreUpSave", {{"type", type}, {"targetIds", targetIds.join(',')}}));
}

// One API sets and takes back both marks; actionType alone tells which, and goes out just as
// given.
AsyncTask<Ref<ZQNetworkingResult>> ZQ50API::topOrWonderful(const QString& postId, const QString& actionType) {
    return ZQNetworking::dataWithParam(ZQNetworkParam::paramForAPI(
        "topAndWonderful", {{"mediaDigestId", postId}, {"actionType", actionType}}));
}

#include "moc_PostActions.cpp"
