#include "app/ZQFramework/Route/ZQRouteInfo.h"

#include "app/ZQFramework/Category/NSDictionaryObject.h"
#include "app/ZQFramework/Route/ZQRoute.h"

Ref<ZQRouteInfo> ZQRouteInfo::routeWithChannelID(const QString& channelID, const QString& digestID,
                                                 const QVariant& targetSource, const QString& bookListID,
                                                 const QString& saleID, const QString& mediaID,
                                                 qint64 bookType, const QString& pageTitle,
                                                 const QString& pageURL, const QString& barID) {
    const auto info = make<ZQRouteInfo>();
    info->channelID = channelID;
    info->digestID = digestID;
    info->targetSource = targetSource;
    info->bookListID = bookListID;
    info->saleOrProductID = saleID;
    info->mediaID = mediaID;
    info->bookType = bookType;
    info->pageTitle = pageTitle;
    info->pageURL = pageURL;
    info->barID = barID;
    return info;
}

namespace {
QString orEmpty(const QString& text) { return text.isNull() ? QString("") : text; }

// The article page reads all three, so none may be missing.
Ref<NSDictionaryObject> articleInfo(const ZQRouteInfo& info) {
    return NSDictionaryObject::objectWithNSDictionary(
        {{"articleType", info.targetSource.isValid() ? info.targetSource : QVariant("")},
         {"articleID", orEmpty(info.digestID)},
         {"channelID", orEmpty(info.channelID)}});
}
}

void ZQRoute::pushToView(quint64 contentType, const ZQRouteInfo& info) {
    QVariantMap book{{"bookType", info.bookType},
                     {"saleOrProductID", orEmpty(info.saleOrProductID)},
                     {"mediaID", orEmpty(info.mediaID)}};
    switch (contentType) {
    case 0:
        book["orderSource"] = "push";
        return pushViewWithURL("sb://BookStore/BookDetailController", book);
    case 1:
    case 2:
        if (info.saleOrProductID.isNull()) return;
        [[fallthrough]];
    case 18:
        return pushViewWithURL("sb://BookStore/BookDetailController", book);
    case 5:
        return pushViewWithURL("sb://BookStore/ChannelDetailController",
                               {{"channelID", orEmpty(info.channelID)}});
    case 6:
        return pushViewWithURL(
            "sb://BookStore/BookListController",
            {{"channelID", orEmpty(info.channelID)}, {"bookListID", orEmpty(info.bookListID)}});
    case 7:
    case 8:
    case 20:
        return pushViewWithURL("sb://Discover/DiscoverDetailViewController",
                               {{"articleInfo", QVariant::fromValue(articleInfo(info))}});
    case 11:
        return pushViewWithURL("code://ZQShakeViewController", {});
    case 12:
    case 15:
        return pushViewWithURL("xib://ZQ50InteractiveWebViewController",
                               {{"pageTitle", orEmpty(info.pageTitle)}, {"pageURL", orEmpty(info.pageURL)}});
    case 16:
        return pushViewWithURL("xib://ZQBookBarViewController", {{"barID", orEmpty(info.barID)}});
    case 17:
        return pushViewWithURL("code://PostContentController",
                               {{"mediaDigestID", info.digestID.toLongLong()}});
    }
}

#include "moc_ZQRouteInfo.cpp"
