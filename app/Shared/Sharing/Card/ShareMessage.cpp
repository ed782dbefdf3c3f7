#include "app/Shared/Sharing/Card/ShareMessage.h"

#include "app/Shared/Sharing/ShareInfo.h"
#include "app/ZQFramework/Network/ZQNetworkParam.h"

namespace {
// By which the receiving chat opens the shared thing.
QVariantMap getMsgIdWithShareInfo(const ShareInfo& info) {
    const ZQRouteInfo& route = *info.routeInfo;
    const QString source = route.targetSource.toString();
    QVariantMap book{{"saleId", route.saleOrProductID}, {"mediaId", route.mediaID}, {"targetSource", source}};
    switch (info.moduleType) {
    case ShareInfo::Book:
        if (route.targetSource.toLongLong() < 1) book["targetSource"] = "4000";
        [[fallthrough]];
    case ShareInfo::Passage:
    case ShareInfo::Note:
        book["bookType"] = route.bookType;
        [[fallthrough]];
    case 9:
    case ShareInfo::PictureInBook:
        return book;
    case ShareInfo::Channel:
        return {{"channelId", route.channelID}, {"targetSource", source}};
    case ShareInfo::BookList:
        return {{"channelId", route.channelID}, {"bookListId", route.bookListID}, {"targetSource", source}};
    case ShareInfo::ChannelArticle:
    case ShareInfo::GuideArticle:
        return {{"channelId", route.channelID}, {"articalId", route.digestID}, {"targetSource", source}};
    case ShareInfo::DiscoverArticle:
        return {{"channelId", route.channelID.isNull() ? "" : route.channelID},
                {"articalId", route.digestID},
                {"targetSource", source}};
    case ShareInfo::ReadingData:
    case ShareInfo::WebPage:
        return {{"dissertationTitle", route.pageTitle},
                {"dissertationHtmlPath", route.pageURL},
                {"targetSource", source}};
    case ShareInfo::Bar:
        return {{"barId", route.barID}, {"targetSource", "1000"}};
    case ShareInfo::Post:
        return {{"articalId", route.digestID}, {"targetSource", "1000"}};
    default:
        return {};
    }
}
}

ShareMessage::ShareMessage(ShareInfo& info)
    : moduleType(int(info.moduleType == ShareInfo::GuideArticle ? quint64(ShareInfo::ChannelArticle)
                                                                : info.moduleType)) {
    if (info.routeInfo->targetSource.isNull()) info.routeInfo->targetSource = 1000;
    const QVariantMap params = ZQNetworkParam::onlyGiven(getMsgIdWithShareInfo(info));
    if (info.moduleType == ShareInfo::BookGift)
        content = {{"params", params},
                   {"id", info.routeInfo->mediaPacketId},
                   {"message", info.shareReson},
                   {"coverUrl", info.imageURL},
                   {"num", 0}};
    else
        content = {{"params", params},
                   {"shareType", moduleType},
                   {"title", info.title},
                   {"shareContent", info.summary},
                   {"imageUrl", info.imageURL}};
}
