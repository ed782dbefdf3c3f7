#include "app/ZQ50API/Discover/MomentRecords.h"

ModelClass ZQBookFriendMomentsListRequest::modelClassForElementDictionary(const QVariantMap& moment) const {
    const bool isArticle = !moment.contains("barId") && moment.contains("channelId");
    return isArticle ? modelClass<ZQBFMArticleInfo>() : modelClass<ZQBFMPostInfo>();
}

#include "moc_MomentRecords.cpp"
