#include "app/Services/WebPages/WebPageLinks.h"

#include "app/Common/BuryPoint.h"
#include "app/Links/ArticleLink.h"
#include "app/Services/WebPages/WebAddress.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/web/JavaScriptBridge.h"

namespace {
using Data = const QVariantMap&;

const QString webPageLink = "xib://ZQ50InteractiveWebViewController";

void openLink(const QString& link, const Params& params = nullptr) {
    ZQRoute::route().pushViewWithURL(link, params);
}

bool isGiven(Data data, const QString& key) { return !data[key].isNull(); }

// Empty, but never null, for what is missing.
QString textIn(Data data, const QString& key) { return isGiven(data, key) ? data[key].toString() : ""; }

void toChannelList(Data data) {
    if (!isGiven(data, "id")) return;
    const QString id = textIn(data, "id");
    if (id == "all_rec_pdzbtj")
        return ZQRoute::route().pushViewWithURL("sb://Discover/DiscoverChannelController");
    if (id == "all_rec_pdhyzq") return WebPageLinks::openVipPage();
    ZQRoute::route().pushViewWithURL("sb://BookStore/ChannelListController", {{"channelCode", id}});
}

void toChannelDetail(Data data) {
    if (isGiven(data, "id"))
        ZQRoute::route().pushViewWithURL("sb://BookStore/ChannelDetailController",
                                         {{"channelID", textIn(data, "id")}});
}

void toH5Page(Data data) {
    if (isGiven(data, "url"))
        openLink(webPageLink, {{"pageTitle", textIn(data, "title")}, {"pageURL", textIn(data, "url")}});
}

void toSpecialDetail(Data data) {
    if (!textIn(data, "url").isEmpty()) toH5Page(data);
}

void toSearch(Data data) {
    const QString key = textIn(data, "key");
    if (!key.isEmpty())
        openLink("sb://Home/SearchController", {{"enterFrom", 1}, {"inComingSearchWord", key}});
}

void toProduct(Data data) {
    if (textIn(data, "id").isEmpty() && textIn(data, "mediaId").isEmpty()) return;
    BuryPointModelWrap& road = BuryPoint::modelWrap();
    road.setWayWrap(textIn(data, "way"));
    road.setShowTypeWrap(textIn(data, "showType"));
    road.showTypeID = textIn(data, "showTypeId");
    road.rowNum = data["rowNum"].toLongLong();

    QVariantMap params{{"bookType", data["mediaType"].toInt()}, {"orderSource", textIn(data, "orderSource")}};
    if (isGiven(data, "id")) params["saleOrProductID"] = textIn(data, "id");
    if (isGiven(data, "mediaId")) params["mediaID"] = textIn(data, "mediaId");
    openLink("sb://BookStore/BookDetailController", params);
}

void toBarDetail(Data data) {
    const QString id = textIn(data, "id");
    if (!id.isEmpty()) openLink("xib://ZQBookBarViewController", {{"barID", id}});
}

void toBarList(Data data) {
    const QString id = textIn(data, "id");
    if (!id.isEmpty()) openLink("code://MoreBarListController", {{"barModuleId", id.toLongLong()}});
}

void toArticlePage(Data data) {
    openArticlePage(data["type"].toInt() == ArticleKind::BookGuide ? TargetSource::BookGuide
                                                                   : TargetSource::ChannelArticle,
                    textIn(data, "id"), textIn(data, "cid"), {{"enterFrom", 11}});
}
}

void WebPageLinks::registerWith(JavaScriptBridge& bridge) {
    const std::pair<QString, void (*)(Data)> handlers[] = {
        {"toChannelList", toChannelList},
        {"toChannelDetail", toChannelDetail},
        {"onShowToast", [](Data data) { ZQHUD::alertWithMessage(textIn(data, "message")); }},
        {"toH5Page", toH5Page},
        {"toSpecialDetail", toSpecialDetail},
        {"toSearch", toSearch},
        {"toProduct", toProduct},
        {"toBarDetail", toBarDetail},
        {"toBarList", toBarList},
        {"toArticlePage", toArticlePage},
        {"toBookstoreIndex", [](Data) { ZQRoute::route().popToBookStore(); }},
        {"toOpenLoginIndex", [](Data) { openLogin(); }}};
    for (const auto& [name, handler] : handlers)
        bridge.registerHandler(name, &bridge, handler);
}

void WebPageLinks::openVipPage() {
    openLink(webPageLink,
             {{"pageTitle", "VIP"}, {"pageURL", WebAddress::vipPage()}, {"needConfigBottomView", true}});
}

void WebPageLinks::openLogin() { openLink("sb://UserCenter/ZQLoginController"); }
