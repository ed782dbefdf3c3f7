/*
 * Turns what the user shares into a post for a bar and sends it. The content's kind decides the
 * kind of post and the source that a tap opens. The kind of post then decides the card's look and,
 * with the reason, note and summary, the text. Everything is derived in postFor, and only
 * shareToBarWithShareInfo reaches the server.
 */
#include "app/BookBar/Sharing/ShareToBarBusiness.h"

#include "app/Links/Columns.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Category/NSString/Util.h"

namespace {
enum SharedCard { TextCard, PictureAndTextCard, PictureCard };

// Cuts off whatever follows the first ".jpg", so "a/b.jpg?w=90" becomes "a/b.jpg". An address
// without it stays as it is; the match is case-sensitive.
QString upToJpg(const QString& address) {
    const qsizetype place = address.indexOf(".jpg");
    return place < 0 ? address : address.first(place + 4);
}

void leadToBook(ShareToBarInfo& post, const ZQRouteInfo& route) {
    post.bookType = route.bookType;
    post.shareSourceId = route.mediaID;
    post.saleID = route.saleOrProductID;
}

void leadToArticle(ShareToBarInfo& post, const ShareInfo& info) {
    const auto source = TargetSource::Kind(info.routeInfo->targetSource.toInt());
    post.postType = source == TargetSource::BookGuide ? BarPostListModel::SharedOtherArticle
                                                      : BarPostListModel::SharedArticle;
    // A source with no matching article type leaves targetSource at its default.
    if (const auto kind = articleTypeOfTargetSource(source)) post.targetSource = kind;
    post.shareSourceId = info.routeInfo->digestID;
    post.sourceChannelId = info.routeInfo->channelID;
    post.specialTopicName = info.title;
    post.specialTopicUrl = info.imageURL;
}

// The kind of the post, and what a tap on it opens.
void leadToSource(ShareToBarInfo& post, const ShareInfo& info) {
    const ZQRouteInfo& route = *info.routeInfo;
    switch (info.moduleType) {
    case ContentKind::Book:
        post.postType = BarPostListModel::SharedBook;
        leadToBook(post, route);
        // Only a shared book has type 0 replaced; passages, notes and pictures keep the type of
        // their route.
        if (post.bookType == 0) post.bookType = 2;
        return;
    case ContentKind::Passage:
    case ContentKind::Note:
    case ContentKind::PictureInBook:
        post.postType =
            info.isPassageOrNote() ? BarPostListModel::SharedSale : BarPostListModel::SharedTypedBook;
        // The kind of post is already set, so one with such an id is still posted, only without a
        // book to open.
        if (isAllNumber(route.mediaID)) leadToBook(post, route); // the seller doesn't know an imported one
        return;
    case ContentKind::Channel:
        post.postType = BarPostListModel::SharedChannel;
        post.shareSourceId = route.channelID;
        return;
    case ContentKind::BookList:
        post.postType = BarPostListModel::SharedBookList;
        post.shareSourceId = route.bookListID;
        post.sourceChannelId = route.channelID;
        return;
    case ContentKind::ChannelArticle:
    case ContentKind::DiscoverArticle:
    case ContentKind::GuideArticle:
        return leadToArticle(post, info);
    case ContentKind::WebPage:
        post.postType = BarPostListModel::SharedTopic;
        post.shareSourceId = "0";
        post.specialTopicName = route.pageTitle;
        post.specialTopicUrl = route.pageURL;
        return;
    case ContentKind::Bar:
        post.postType = BarPostListModel::SharedBar;
        post.shareSourceId = route.barID;
        return;
    case ContentKind::Post:
        post.postType = BarPostListModel::SharedPost;
        post.shareSourceId = route.digestID;
        return;
    default:
        // An unlisted kind leaves the post's kind and source at their defaults.
        return;
    }
}

SharedCard sharedCardOf(quint64 postType, const ShareInfo& info) {
    switch (postType) {
    case 0:
        return TextCard;
    case BarPostListModel::SharedSale:
    case BarPostListModel::SharedArticle:
    case BarPostListModel::SharedOtherArticle:
        return info.imageURL.isEmpty() ? TextCard : PictureAndTextCard;
    case BarPostListModel::SharedPost:
        // A shared post without a picture gets a text card. With one, the summary decides: empty
        // gives the picture alone, otherwise both.
        if (info.imageURL.isEmpty()) return TextCard;
        return info.summary.isEmpty() ? PictureCard : PictureAndTextCard;
    default:
        return PictureAndTextCard;
    }
}

QString sharedContentOf(quint64 postType, const ShareInfo& info) {
    // A shared passage with reason R, note N and summary S gives three lines in that order.
    // Missing reasons and notes leave no blank line, since only present parts are joined.
    QStringList lines;
    if (!info.shareReson.isEmpty()) lines << QString("分享给大家的理由：“%1。”").arg(info.shareReson);
    if (postType == BarPostListModel::SharedTopic && !info.summary.isEmpty()) lines << info.summary;
    if (postType == BarPostListModel::SharedSale) {
        const QString& note = info.routeInfo->noteRealize;
        if (!note.isEmpty()) lines << QString("读书有感：【%1】").arg(note);
        lines << QString("【%1】").arg(info.summary);
    }
    return lines.join('\n');
}
}

ShareToBarInfo ShareToBarBusiness::postFor(const ShareInfo& info) {
    ShareToBarInfo post{.barID = info.routeInfo->targetBarID, .title = info.title};
    post.imgUrls = upToJpg(info.imageURL);
    // Has to come before the next two steps, which read the postType it sets.
    leadToSource(post, info);
    post.cardType = sharedCardOf(post.postType, info);
    post.content = sharedContentOf(post.postType, info);
    return post;
}

AsyncTask<Ref<ShareToBarModel>> ShareToBarBusiness::shareToBarWithShareInfo(const Ref<ShareInfo>& info) {
    // Without a target bar nothing is sent, and the caller gets a cancelled task instead of an
    // error. The test for null comes first because postFor dereferences the info.
    if (!info || info->routeInfo->targetBarID.isEmpty()) return AsyncTask<Ref<ShareToBarModel>>::cancelled();
    return ZQ50API::shareToBarWithInfo(postFor(*info));
}
