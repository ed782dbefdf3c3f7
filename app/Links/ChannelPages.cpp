/*
 * Turns typed arguments into a page address and a map of named parameters, and hands both to
 * ZQRoute to push. channelList only builds and fills its page, so openChannelListPage can push the
 * same page that another page embeds. Addresses and keys are plain strings, so a misspelt one
 * still compiles.
 */
#include "app/Links/ChannelPages.h"

#include "app/ZQFramework/Category/NSDictionaryObject.h"
#include "app/ZQFramework/Route/UILink.h"
#include "app/ZQFramework/Route/ZQRoute.h"

void openChannelPage(const QString& channelId) {
    ZQRoute::route().pushViewWithURL("sb://BookStore/ChannelDetailController", {{"channelID", channelId}});
}

void openChannelListPage(const QString& columnCode) { ZQRoute::route().pushView(channelList(columnCode)); }

Ref<UIViewController> channelList(const QString& columnCode) {
    const auto page = instantiateController("sb://BookStore/ChannelListController");
    Scheme::applyParams({{"channelCode", columnCode}}, *page);
    return page;
}

void openChannelsPage() { ZQRoute::route().pushViewWithURL("sb://Discover/DiscoverChannelController"); }

void openColumnPage(TargetSource::Kind source) {
    ZQRoute::route().pushViewWithURL("sb://Discover/DiscoverChapterListController",
                                     {{"targetSource", int(source)}});
}

// Source, id and channel travel together as one object under "articleInfo"; the origin and the
// wish to see the comments stay separate parameters.
void openArticlePage(const ArticleLink& article) {
    const auto address = NSDictionaryObject::objectWithNSDictionary(
        {{"articleType", int(article.source)}, {"articleID", article.id}, {"channelID", article.channelId}});
    ZQRoute::route().pushViewWithURL("sb://Discover/DiscoverDetailViewController",
                                     {{"articleInfo", QVariant::fromValue(address)},
                                      {"enterFrom", article.from},
                                      {"bGotoComment", article.showsComments}});
}

void writeGuide(const QList<Ref<StrategySearchBookModel>>& books) {
    QVariantMap page;
    // With no books the key is left out altogether, so the page gets an empty map and not an empty
    // list.
    if (!books.isEmpty()) page["books"] = QVariant::fromValue(books);
    ZQRoute::route().pushViewWithURL("sb://RecommendBook/CreateStrategyController", page);
}
