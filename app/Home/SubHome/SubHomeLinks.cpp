#include "app/Home/SubHome/SubHomeLinks.h"

#include "app/Links/ArticleLink.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQFramework/Route/ZQRoute.h"

namespace {
void pushFromSubHome(const QString& link, const QVariantMap& parameters = {}) {
    ZQRoute::route().pushViewWithURL(link, parameters);
}

void openBarSquare() { pushFromSubHome("code://ZQBookBarSquareViewController"); }

void openBookLists(const QString& code, const QString& title = "") {
    if (code.isEmpty()) return;
    pushFromSubHome("sb://SubHome/FeaturedBookListController",
                    {{"booklistColumnCode", code}, {"vcTitle", title}});
}

void openOneOfTag(const TaglinkList& tag) {
    switch (tag.targetType) {
    case TaglinkList::Channel:
        return SubHomeLinks::openChannel(tag.targetId);
    case TaglinkList::Bar:
        return SubHomeLinks::openBar(tag.targetId);
    case TaglinkList::BookList:
        return openArticlePage(TargetSource::BookGuide, tag.targetId, "");
    case TaglinkList::Article:
        return openArticlePage(TargetSource::ChannelArticle, tag.targetId, "", {{"enterFrom", 0}});
    case TaglinkList::BarSquare:
        return openBarSquare();
    }
}

void openSeveralOfTag(const TaglinkList& tag) {
    const QString title = QString("") + tag.title;
    switch (tag.targetType) {
    case TaglinkList::Channel:
        return pushFromSubHome("sb://BookStore/ChannelListController", {{"channelCode", tag.targetId}});
    case TaglinkList::Bar:
        return pushFromSubHome("code://MoreBarListController",
                               {{"barModuleId", tag.targetId.toLongLong()}, {"vcTitle", title}});
    case TaglinkList::BookList:
        return openBookLists(tag.targetId, title);
    case TaglinkList::Article:
        return pushFromSubHome("sb://Discover/DiscoverChapterListController",
                               {{"targetSource", int(TargetSource::ChannelArticle)}});
    }
}
}

void SubHomeLinks::openBanner(const Banner& banner) {
    if (!banner.toStrategy.isEmpty()) return openArticlePage(TargetSource::BookGuide, banner.toStrategy, "");
    if (!banner.toArticle.isEmpty()) return openArticlePage(TargetSource::DailyArticle, banner.toArticle, "");
    if (!banner.toPost.isEmpty()) return openPost(banner.toPost.toLongLong());
    openChannel(banner.toChannelDetail);
}

void SubHomeLinks::openTag(const TaglinkList& tag) {
    if (tag.targetType == TaglinkList::Post) return openPost(tag.targetId.toLongLong());
    if (tag.type == TaglinkList::One) openOneOfTag(tag);
    if (tag.type == TaglinkList::Several) openSeveralOfTag(tag);
}

void SubHomeLinks::openMore(const SectionFooterModel& footer) {
    const QString& title = footer.footerTitle;
    const QString code = footer.subSubData ? footer.subSubData->columnCode : QString();
    if (title.contains("精选书单")) return openBookLists(code);
    if (title.contains("频道")) return pushFromSubHome("sb://Discover/DiscoverChannelController");
    if (title.contains("书吧广场")) return openBarSquare();
    if (!title.contains("活动")) return;
    ZQRoute::route().markCurrentController();
    pushFromSubHome("sb://UserCenter_New/MyReadingActivityListVC", {{"columnCode", code}});
}

void SubHomeLinks::openBookList(const DigestList& list) {
    openArticlePage(TargetSource::BookGuide, QString::number(list.digest->digestId),
                    QString::number(list.subChannel->channelId));
}

void SubHomeLinks::openChannel(const QString& id) {
    if (!id.isEmpty()) pushFromSubHome("sb://BookStore/ChannelDetailController", {{"channelID", id}});
}

void SubHomeLinks::openBar(const QString& id) {
    if (!id.isEmpty()) pushFromSubHome("xib://ZQBookBarViewController", {{"barID", id}});
}

void SubHomeLinks::openPost(qint64 id, QVariantMap more) {
    more["mediaDigestID"] = id;
    pushFromSubHome("code://PostContentController", more);
}

void SubHomeLinks::openBook(const BookInfo& book) {
    constexpr qint64 eBook = 2;
    const auto productOr = [&](qint64 id) {
        return QString::number(book.productId >= 1 ? book.productId : id);
    };
    pushFromSubHome("sb://BookStore/BookDetailController",
                    {{"saleOrProductID", productOr(book.saleID)},
                     {"mediaID", productOr(book.mediaID)},
                     {"bookType", book.mediaType > 0 ? book.mediaType : eBook},
                     {"orderSource", "bar"}});
}
