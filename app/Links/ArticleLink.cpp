/*
 * Packs the article's kind and ids into one "articleInfo" object, replacing any entry of that name
 * in `more`, and opens the page with it.
 */
#include "app/Links/ArticleLink.h"

#include "app/ZQFramework/Category/NSDictionaryObject.h"
#include "app/ZQFramework/Route/ZQRoute.h"

void openArticlePage(int targetSource, const QString& articleId, const QString& channelId, QVariantMap more) {
    more["articleInfo"] = QVariant::fromValue(NSDictionaryObject::objectWithNSDictionary(
        {{"articleType", targetSource}, {"articleID", articleId}, {"channelID", channelId}}));
    ZQRoute::route().pushViewWithURL("sb://Discover/DiscoverDetailViewController", more);
}
