/*
 * Fetches one page of a user's posts, the caller's own or somebody else's, starting after a given
 * cursor.
 */
#include "app/ZQ50API/People/PostList.h"

#include "app/ZQ50API/SelfType.h"
#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<GetPostListRequest>> ZQ50API::loadGetPostListWithSelfType(const QString& selfType,
                                                                        const QString& pubId,
                                                                        const QString& lastArticleId) {
    QVariantMap parameters{{"selfType", selfType}, {"digestId", lastArticleId.isNull() ? "" : lastArticleId}};
    // The public id is sent only for somebody else, though it is part of the key below in both
    // cases.
    if (selfType == SelfType::other) parameters["pubId"] = pubId.isNull() ? "" : pubId;
    return ZQAPI::get<GetPostListRequest>("getPostList", parameters, "getPostList-" + selfType + '-' + pubId);
}

#include "moc_PostList.cpp"
