/*
 * Decides which page a record of the sub-home opens. Banners are judged by which of their targets
 * is filled in, tags by their type and target type, and footers by the target set when the rows
 * were built. The choices end in a few small openers that drop empty ids, so a record without a
 * target does nothing when tapped.
 */
#include "app/Home/SubHome/SubHomeLinks.h"

#include "app/Home/SubHome/FeaturedBookListController.h"
#include "app/Links/BarPages.h"
#include "app/Links/BookPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/PlanPages.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "app/ZQFramework/Store/Records/MediaType.h"

namespace {
// Does nothing without a code, which the page requires. An empty title lets the page take the
// column's name once it has loaded.
void openBookLists(const QString& code, const QString& title = "") {
    if (code.isEmpty()) return;
    const auto lists = make<FeaturedBookListController>();
    // Both fields are set before the push, since the page reads them when it builds itself and
    // starts to load.
    lists->booklistColumnCode = code;
    lists->vcTitle = title;
    ZQRoute::route().pushView(lists);
}

// For a tag that stands for a single thing: targetId is the id of that thing, except for the bar
// square, which needs none.
void openOneOfTag(const TaglinkList& tag) {
    switch (tag.targetType) {
    case TaglinkList::Channel:
        return SubHomeLinks::openChannel(tag.targetId);
    case TaglinkList::Bar:
        return SubHomeLinks::openBar(tag.targetId);
    case TaglinkList::BookList:
        return openArticlePage({.source = TargetSource::BookGuide, .id = tag.targetId});
    case TaglinkList::Article:
        return openArticlePage({.source = TargetSource::ChannelArticle, .id = tag.targetId});
    case TaglinkList::BarSquare:
        return openBarSquare();
    }
}

// For a tag that stands for a collection: targetId now names the list and not an item, and the
// tag's title heads the page where the page takes one. Articles open their general column without
// an id. Target types that have no case open nothing.
void openSeveralOfTag(const TaglinkList& tag) {
    const QString title = QString("") + tag.title;
    switch (tag.targetType) {
    case TaglinkList::Channel:
        return openChannelListPage(tag.targetId);
    case TaglinkList::Bar:
        return openMoreBarsPage(tag.targetId.toLongLong(), title);
    case TaglinkList::BookList:
        return openBookLists(tag.targetId, title);
    case TaglinkList::Article:
        return openColumnPage(TargetSource::ChannelArticle);
    }
}
}

// The first target that is filled in wins, in the order strategy, article, post, channel: a banner
// with both a post and a channel opens the post. With none set, openChannel() gets an empty id and
// ignores it.
void SubHomeLinks::openBanner(const Banner& banner) {
    if (!banner.toStrategy.isEmpty())
        return openArticlePage({.source = TargetSource::BookGuide, .id = banner.toStrategy});
    if (!banner.toArticle.isEmpty())
        return openArticlePage({.source = TargetSource::DailyArticle, .id = banner.toArticle});
    if (!banner.toPost.isEmpty()) return openPostPage({.id = banner.toPost.toLongLong()});
    openChannel(banner.toChannelDetail);
}

// A post is opened whether the tag is for one or for several, so it is checked first and returns.
void SubHomeLinks::openTag(const TaglinkList& tag) {
    if (tag.targetType == TaglinkList::Post) return openPostPage({.id = tag.targetId.toLongLong()});
    if (tag.type == TaglinkList::One) openOneOfTag(tag);
    if (tag.type == TaglinkList::Several) openSeveralOfTag(tag);
}

void SubHomeLinks::openMore(const SectionFooterModel& footer) {
    // Footers for channels and the bar square carry no column, so the code stays empty; their
    // pages don't use it.
    const QString code = footer.subSubData ? footer.subSubData->columnCode : QString();
    // The targets are those that SubHomeBusiness gives its footers; a new one needs a case here,
    // or its row leads nowhere.
    switch (footer.target) {
    case SectionFooterModel::BookLists:
        return openBookLists(code);
    case SectionFooterModel::Channels:
        return openChannelsPage();
    case SectionFooterModel::BarSquare:
        return openBarSquare();
    case SectionFooterModel::Activities:
        return openActivitiesPage(code);
    }
}

// Needs both the digest and the subChannel of the list, which are read without a check.
void SubHomeLinks::openBookList(const DigestList& list) {
    openArticlePage({.source = TargetSource::BookGuide,
                     .id = QString::number(list.digest->digestId),
                     .channelId = QString::number(list.subChannel->channelId)});
}

// Callers may pass an empty id, as openBanner() does for a banner without targets.
void SubHomeLinks::openChannel(const QString& id) {
    if (!id.isEmpty()) openChannelPage(id);
}

void SubHomeLinks::openBar(const QString& id) {
    if (!id.isEmpty()) openBarPage({.barId = id});
}

void SubHomeLinks::openBook(const BookInfo& book) {
    // A productId of 1 or more takes the place of both ids: productId 7 with saleID 3 and mediaID
    // 9 gives 7 and 7. With productId 0, each keeps its own, 3 and 9.
    const auto productOr = [&](qint64 id) {
        return QString::number(book.productId >= 1 ? book.productId : id);
    };
    // A mediaType of 0 or less counts as not set, and the book is then opened as an e-book.
    openBookPage({.saleId = productOr(book.saleID),
                  .mediaId = productOr(book.mediaID),
                  .kind = book.mediaType > 0 ? book.mediaType : qint64(MediaType::EBook),
                  .orderSource = OrderSource::bar});
}
