/*
 * Asks for the tags on offer and, by tag ids, for the bars and books behind them. Both are gets,
 * parsed into the type given as template argument.
 */
#include "app/ZQ50API/Start/InterestTags.h"

#include "app/ZQFramework/Network/ZQAPI.h"

AsyncTask<Ref<RecommendTagRequest>> ZQ50API::loadRecommendTagList() {
    return ZQAPI::get<RecommendTagRequest>("getRecommendTags");
}

AsyncTask<Ref<TagDetailContentRequest>> ZQ50API::loadTagDetailContentList(const QString& tagIds) {
    return ZQAPI::get<TagDetailContentRequest>("getTagContentList", {{"tagIds", tagIds}});
}

#include "moc_InterestTags.cpp"
