#include "app/Shared/Sharing/ShareLink.h"

#include "app/Common/UserInfo.h"
#include "app/Services/WebPages/WebAddress.h"
#include "app/Shared/Sharing/ShareInfo.h"
#include "app/ZQFramework/Category/NSString/URLEncode.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"

#include <QUrlQuery>

namespace {
using LinkQuery = QList<std::pair<QString, QString>>;

QString linkOn(const QString& host, const QString& path, const LinkQuery& query) {
    QStringList pairs;
    for (const auto& [name, value] : query)
        pairs << name + '=' + CFURLEncodeString(value);
    return WebAddress::joined(host, path) + '?' + pairs.join('&');
}

LinkQuery fromSharer() { return {{"custId", UserInfo::sharedInstance().userPubId}, {"deviceType", "h5"}}; }

QString sharePage(const QString& path, const LinkQuery& query) {
    return linkOn(ZQNetworkConfigure::sharedConfigure().h5shareHost(), "fenxiang/" + path,
                  query + fromSharer());
}

QString webPage(const QString& path, const LinkQuery& query) {
    return linkOn(ZQNetworkConfigure::sharedConfigure().htmlHost(), "media/h5/fenxiang/" + path, query);
}

// A web page may hand back the address under which it was loaded.
QString withoutToken(const QString& address) {
    QUrl url(address);
    QUrlQuery query(url);
    if (!query.hasQueryItem("token")) return address;
    query.removeAllQueryItems("token");
    url.setQuery(query);
    return url.toString(QUrl::FullyEncoded);
}

QString linkFor(const ShareInfo& info) {
    const ZQRouteInfo& route = *info.routeInfo;
    const QString sharer = UserInfo::sharedInstance().userPubId;
    const LinkQuery article{{"digestId", route.digestID},
                            {"cId", route.channelID},
                            {"targetSource", route.targetSource.toString()}};
    const LinkQuery training{
        {"trainingId", route.trainingId}, {"processId", route.processId}, {"pubCustId", sharer}};
    switch (info.moduleType) {
    case ContentKind::Book:
    case ContentKind::Passage:
    case ContentKind::Note:
        if (route.saleOrProductID.isEmpty()) return ShareLink::applicationPage(); // the store hasn't got it
        return sharePage("product/product.html", {{"id", route.saleOrProductID},
                                                  {"mediaId", route.mediaID},
                                                  {"mediaType", QString::number(route.bookType)}});
    case ContentKind::Channel:
        return sharePage("channel/channel.html", {{"cId", route.channelID}});
    case ContentKind::BookList:
        return sharePage("channel/channelbooklist.html",
                         {{"cId", route.channelID}, {"bookListId", route.bookListID}});
    case ContentKind::ChannelArticle:
    case ContentKind::GuideArticle:
        return sharePage("channel/channelartical.html", article);
    case ContentKind::DiscoverArticle:
        return sharePage("discover/discover-page.html", article);
    case ContentKind::Application:
        return ShareLink::applicationPage();
    case ContentKind::Bar:
        return sharePage("bar/bar.html", {{"barId", route.barID}});
    case ContentKind::Post:
        return sharePage("bar/bar_posts.html", {{"DigestId", route.digestID}, {"barId", route.barID}});
    case ContentKind::BookGift:
        return webPage("zs/index.html", LinkQuery{{"mediaPacketId", route.mediaPacketId}} + fromSharer());
    case ContentKind::Plan:
        return webPage(
            "dushujihua/plan_detail.html",
            {{"planId", route.planId}, {"pageDate", "0"}, {"deviceType", "h5"}, {"pubCustId", sharer}});
    case ContentKind::TodaysReading:
        return webPage("dushujihua/dkpm.html", training);
    case ContentKind::TodaysRank:
        return webPage("dushujihua/dkpm.html", LinkQuery{{"tab", "pm"}} + training);
    case ContentKind::WebPage:
    case ContentKind::VipPage:
    case ContentKind::Invitation:
    case ContentKind::DayCelebration:
    case ContentKind::FinishedTraining:
    case ContentKind::FinishedPlan:
    case ContentKind::ReadingActivity:
    case ContentKind::FinishedActivity:
        return route.pageURL;
    default:
        return info.urlResource;
    }
}
}

QString ShareLink::applicationPage() {
    return WebAddress::joined(ZQNetworkConfigure::sharedConfigure().h5shareHost(), "zqreader50/load.html");
}

void ShareLink::composeURL(ShareInfo& info) {
    info.routeInfo->pageURL = withoutToken(info.routeInfo->pageURL);
    info.urlResource = linkFor(info);
}
