#include "app/Links/ChannelPages.h"

#include "app/ZQFramework/Category/NSDictionaryObject.h"
#include "app/ZQFramework/Route/ZQRoute.h"

void openChannelPage(const QString& channelId) {
    ZQRoute::route().pushViewWithURL("sb://BookStore/ChannelDetailController", {{"channelID", channelId}});
}

void openChannelListPage(const QString& columnCode) {
    ZQRoute::route().pushViewWithURL("sb://BookStore/ChannelListController", {{"channelCode", columnCode}});
}

void openChannelsPage() { ZQRoute::route().pushViewWithURL("sb://Discover/DiscoverChannelController"); }

void openColumnPage(int targetSource) {
    ZQRoute::route().pushViewWithURL("sb://Discover/DiscoverChapterListController",
                                     {{"targetSource", targetSource}});
}

void openArticlePage(const ArticleLink& article) {
    const auto address = NSDictionaryObject::objectWithNSDictionary(
        {{"articleType", article.source}, {"articleID", article.id}, {"channelID", article.channelId}});
    ZQRoute::route().pushViewWithURL("sb://Discover/DiscoverDetailViewController",
                                     {{"articleInfo", QVariant::fromValue(address)},
                                      {"enterFrom", article.from},
                                      {"bGotoComment", article.showsComments}});
}

void writeGuide(const QList<Ref<StrategySearchBookModel>>& books) {
    QVariantMap page;
    if (!books.isEmpty()) page["books"] = QVariant::fromValue(books);
    ZQRoute::route().pushViewWithURL("sb://RecommendBook/CreateStrategyController", page);
}
