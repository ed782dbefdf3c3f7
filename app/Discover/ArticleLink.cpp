/*
 * Opens the article page by its route, packing kind, id and channel into one articleInfo object,
 * which replaces an entry of that name in more.
 */
#include "app/Discover/ArticleLink.h"

#include "app/ZQ50UI/Controller/LaterLink.h"
#include "app/ZQFramework/Category/NSDictionaryObject.h"

void openArticlePage(int targetSource, const QString& articleId, const QString& channelId, QVariantMap more) {
    more["articleInfo"] = QVariant::fromValue(NSDictionaryObject::objectWithNSDictionary(
        {{"articleType", targetSource}, {"articleID", articleId}, {"channelID", channelId}}));
    pushOrSayLater("sb://Discover/DiscoverDetailViewController", more, "文章页面");
}
