/*
 * Decides which record a moment becomes and under which type its deeds are stored.
 */
#include "app/ZQ50API/Discover/MomentRecords.h"

#include "app/ZQ50API/Discover/ArticleRecords.h"

QString ZQBFMPostInfo::storeUpType() const {
    const bool isOfColumn = type == ArticleKind::DailyArticle || type == ArticleKind::EarlyChapters;
    return isOfColumn ? StoreUpType::article : StoreUpType::post;
}

ModelClass ZQBookFriendMomentsListRequest::modelClassForElementDictionary(const QVariantMap& moment) const {
    // The absence of barId is required too, so a moment with both ids is a post.
    const bool isArticle = !moment.contains("barId") && moment.contains("channelId");
    return isArticle ? modelClass<ZQBFMArticleInfo>() : modelClass<ZQBFMPostInfo>();
}

#include "moc_MomentRecords.cpp"
