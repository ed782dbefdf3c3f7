/*
 * Loads a page of a user's posts and articles and chooses the model class for the entries of the
 * mixed list.
 */
#include "app/ZQ50API/People/Publications.h"

#include "app/ZQ50API/SelfType.h"
#include "app/ZQFramework/Network/ZQAPI.h"

ModelClass
GetPublishArticleAndPostRequest::modelClassForElementDictionary(const QVariantMap& publication) const {
    // Only the presence of the key counts, not its value, and the bar is tested first: an entry
    // with both "barId" and "channelId" becomes a post.
    if (publication.contains("barId")) return modelClass<PublishPostModel>();
    return publication.contains("channelId") ? modelClass<PublishArticleModel>() : nullptr;
}

AsyncTask<Ref<GetPublishArticleAndPostRequest>>
ZQ50API::fetchPublishInfoWithSelfType(const QString& selfType, const QString& createDateLong,
                                      const QString& pubId, const QString& pageSize,
                                      const QString& pubTypeStr) {
    // Both "" and "0" mean the first page and are sent as ""; another value goes out unchanged.
    const bool isFirstPage = createDateLong.isEmpty() || createDateLong == "0";
    QVariantMap fields{{"selfType", selfType},
                       {"createDateLong", isFirstPage ? "" : createDateLong},
                       {"pageSize", pageSize}};
    if (selfType == SelfType::other) fields["pubId"] = pubId.isNull() ? "" : pubId;
    // Without a type the field is left out, which is how fetchPublishArticleAndPostWithSelfType
    // asks for posts and articles together.
    if (!pubTypeStr.isEmpty()) fields["pubType"] = pubTypeStr;
    return ZQAPI::post<GetPublishArticleAndPostRequest>("getPublishArticleAndPost", fields);
}

#include "moc_Publications.cpp"
