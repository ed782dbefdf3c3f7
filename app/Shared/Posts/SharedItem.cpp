#include "app/Shared/Posts/SharedItem.h"

#include "app/Links/BarPages.h"
#include "app/Links/BookPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/Columns.h"
#include "app/Links/WebPage.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/ZQ50API/Post/PostRecords.h"

namespace {
using SharingPost = BarPostListModel;

bool sharesABook(const SharingPost& post) {
    return post.type == SharingPost::SharedBook || post.type == SharingPost::SharedSale ||
           post.type == SharingPost::SharedTypedBook;
}

void openSharedBook(const SharingPost& post, UIViewController* page) {
    if (post.shareSourceId.toLongLong() < 1) return;
    const Ref<ZQEBook> book = ZQShelfInterface::eBookFromShelf(post.shareSourceId);
    if (book && book->downloadState == ZQEBook::Downloaded) return openBook(book, page);
    openBookPage({.saleId = post.saleId ? QString::number(post.saleId) : "",
                  .mediaId = post.shareSourceId,
                  .kind = post.bookType ? post.bookType : qint64(MediaType::EBook),
                  .orderSource = OrderSource::bar});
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
    const QString& id = post.shareSourceId;
    switch (post.type) {
    case SharingPost::SharedChannel:
        return openChannelPage(id);
    case SharingPost::SharedArticle:
    case SharingPost::SharedOtherArticle:
        return openArticlePage({.source = articleTypeOfNewType(post.targetSource), .id = id});
    case SharingPost::SharedBar:
        return openBarPage({.barId = id});
    case SharingPost::SharedPost:
        return openPostPage({.id = id.toLongLong()});
    case SharingPost::SharedBookList:
        return openBookListPage(QString::number(post.sourceChannelId), id);
    case SharingPost::SharedTopic:
        return openWebPage({.title = post.specialTopicName, .address = post.specialTopicUrl});
    }
}
