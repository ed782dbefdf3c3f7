#include "app/Shared/Sharing/Card/ShareMessage.h"

#include "app/Shared/Sharing/ShareInfo.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQFramework/Network/ZQNetworkParam.h"

namespace {
// The page that a tap in the chat opens.
ContentKind kindInChat(const ShareInfo& info) {
    if (info.moduleType == ContentKind::GuideArticle) return ContentKind::ChannelArticle;
    return info.recommendsApplication() ? ContentKind::WebPage : info.moduleType;
}

// By which the receiving chat opens the shared thing.
QVariantMap getMsgIdWithShareInfo(const ShareInfo& info) {
    const ZQRouteInfo& route = *info.routeInfo;
    const QString source = route.targetSource.toString();
    QVariantMap book{{"saleId", route.saleOrProductID}, {"mediaId", route.mediaID}, {"targetSource", source}};
    switch (info.recommendsApplication() ? ContentKind::WebPage : info.moduleType) {
    case ContentKind::Book:
        if (route.targetSource.toLongLong() < 1)
            book["targetSource"] = QString::number(TargetSource::ChannelArticle);
        [[fallthrough]];
    case ContentKind::Passage:
    case ContentKind::Note:
        book["bookType"] = route.bookType;
        [[fallthrough]];
    case ContentKind::PartOfBook:
    case ContentKind::PictureInBook:
        return book;
    case ContentKind::Channel:
        return {{"channelId", route.channelID}, {"targetSource", source}};
    case ContentKind::BookList:
        return {{"channelId", route.channelID}, {"bookListId", route.bookListID}, {"targetSource", source}};
    case ContentKind::ChannelArticle:
    case ContentKind::GuideArticle:
        return {{"channelId", route.channelID}, {"articalId", route.digestID}, {"targetSource", source}};
    case ContentKind::DiscoverArticle:
        return {{"channelId", route.channelID.isNull() ? "" : route.channelID},
                {"articalId", route.digestID},
                {"targetSource", source}};
    case ContentKind::ReadingData:
    case ContentKind::WebPage:
        return {{"dissertationTitle", route.pageTitle},
                {"dissertationHtmlPath", route.pageURL},
                {"targetSource", source}};
    case ContentKind::Bar:
        return {{"barId", route.barID}, {"targetSource", QString::number(TargetSource::Post)}};
    case ContentKind::Post:
        return {{"articalId", route.digestID}, {"targetSource", QString::number(TargetSource::Post)}};
    default:
        return {};
    }
}
}

ShareMessage::ShareMessage(ShareInfo& info) : moduleType(kindInChat(info)) {
    if (info.routeInfo->targetSource.isNull()) info.routeInfo->targetSource = int(TargetSource::Post);
    const QVariantMap params = ZQNetworkParam::onlyGiven(getMsgIdWithShareInfo(info));
    if (info.moduleType == ContentKind::BookGift)
        content = {{"params", params},
                   {"id", info.routeInfo->mediaPacketId},
                   {"message", info.shareReson},
                   {"coverUrl", info.imageURL},
                   {"num", 0}};
    else
        content = {{"params", params},
                   {"shareType", int(moduleType)},
                   {"title", info.title},
                   {"shareContent", info.summary},
                   {"imageUrl", info.imageURL}};
}
