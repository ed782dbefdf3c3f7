#include "app/Shared/Posts/SharedItem.h"

#include "app/Links/ArticleLink.h"
#include "app/Links/Columns.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/ZQReaderBookHandler.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Route/ZQRoute.h"

namespace {
using SharingPost = BarPostListModel;

bool sharesABook(const SharingPost& post) {
    return post.type == SharingPost::SharedBook || post.type == SharingPost::SharedSale ||
           post.type == SharingPost::SharedTypedBook;
}

void openSharedBook(const SharingPost& post, UIViewController* page) {
    if (post.shareSourceId.toLongLong() < 1) return;
    const Ref<ZQEBook> book = ZQShelfInterface::eBookFromShelf(post.shareSourceId);
    if (book && book->downloadState == ZQEBook::Downloaded)
        return make<ZQReaderBookHandler>()->openBookWithEBook(book, page);
    ZQRoute::route().pushViewWithURL(
        "sb://BookStore/BookDetailController",
        {{"saleOrProductID", post.saleId ? QString::number(post.saleId) : post.shareSourceId},
         {"mediaID", post.shareSourceId},
         {"bookType", post.bookType ? post.bookType : 2},
         {"orderSource", "bar"}});
}
}

QString sharedItemTitle(const BarPostListModel& post) {
    if (sharesABook(post)) return post.shareSourceId.isEmpty() ? "" : "查看书籍";
    static const QMap<qint64, QString> titles{
        {SharingPost::SharedChannel, "查看频道"},     {SharingPost::SharedArticle, "查看文章"},
        {SharingPost::SharedBar, "查看吧"},           {SharingPost::SharedPost, "查看贴子"},
        {SharingPost::SharedBookList, "查看书单"},    {SharingPost::SharedTopic, "查看专题"},
        {SharingPost::SharedOtherArticle, "查看攻略"}};
    return titles.value(post.type);
}

void openSharedItem(const BarPostListModel& post, UIViewController* page) {
    if (sharesABook(post)) return openSharedBook(post, page);
    ZQRoute& route = ZQRoute::route();
    const QString& id = post.shareSourceId;
    switch (post.type) {
    case SharingPost::SharedChannel:
        return route.pushViewWithURL("sb://BookStore/ChannelDetailController", {{"channelID", id}});
    case SharingPost::SharedArticle:
    case SharingPost::SharedOtherArticle:
        return openArticlePage(articleTypeOfNewType(post.targetSource), id, "");
    case SharingPost::SharedBar:
        return route.pushViewWithURL("xib://ZQBookBarViewController", {{"barID", id}});
    case SharingPost::SharedPost:
        return route.pushViewWithURL("code://PostContentController", {{"mediaDigestID", id.toLongLong()}});
    case SharingPost::SharedBookList:
        return route.pushViewWithURL(
            "sb://BookStore/BookListController",
            {{"channelID", QString::number(post.sourceChannelId)}, {"bookListID", id}});
    case SharingPost::SharedTopic:
        return route.pushViewWithURL(
            "xib://ZQ50InteractiveWebViewController",
            {{"pageTitle", post.specialTopicName}, {"pageURL", post.specialTopicUrl}});
    }
}
