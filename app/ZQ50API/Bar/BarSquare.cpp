/*
 * Fetches the two parts of the bar square and chooses the class of each element by the keys it
 * has, as one list mixes several kinds.
 */
#include "app/ZQ50API/Bar/BarSquare.h"

#include "app/ZQFramework/Network/ZQAPI.h"

ModelClass BarSquareModel::modelClassForElementDictionary(const QVariantMap& element) const {
    return element.contains("tagContent") ? modelClass<TagContentModelWrap>()
                                          : modelClass<BarContentModelWrap>();
}

ModelClass BarHotPostWrap::modelClassForElementDictionary(const QVariantMap& element) const {
    // An element with both keys is a module with posts; one with neither also falls to the wrap.
    const bool isBare = !element.contains("articleContent") && element.contains("module");
    return isBare ? modelClass<ModuleModel>() : modelClass<BarHotPostListModelWrap>();
}

AsyncTask<Ref<BarSquareModel>> ZQ50API::fetchBookBarSquareContent() {
    return ZQAPI::get<BarSquareModel>("squareV2", {{"moduleLocation", "square"}});
}

AsyncTask<Ref<BarHotPostWrap>> ZQ50API::fetchBookBarSquareHotArticles() {
    return ZQAPI::get<BarHotPostWrap>("squareV2", {{"moduleLocation", "hotArticle"}});
}

#include "moc_BarSquare.cpp"
