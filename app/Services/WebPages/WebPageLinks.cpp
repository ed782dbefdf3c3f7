/*
 * Lets a web page's script reach native screens by name. registerWith puts a table of names and
 * functions on the bridge. When the script calls a name, its function reads what it needs from the
 * page's data, a map with text keys, and opens a screen, returns to the bookstore or shows a
 * toast. Nothing is remembered here between calls, so each function depends on its own data alone.
 */
#include "app/Services/WebPages/WebPageLinks.h"

#include "app/Common/BuryPoint.h"
#include "app/Links/BarPages.h"
#include "app/Links/BookPages.h"
#include "app/Links/ChannelPages.h"
#include "app/Links/SearchPage.h"
#include "app/Links/UserPages.h"
#include "app/Links/WebPage.h"
#include "app/Services/WebPages/WebAddress.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50API/Discover/ArticleRecords.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Route/LoginPage.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/web/JavaScriptBridge.h"

namespace {
using Data = const QVariantMap&;

// A key the page left out reads as an invalid QVariant, which is also null, so absent and null
// count as the same. Reading through the const map adds no entry.
bool isGiven(Data data, const QString& key) { return !data[key].isNull(); }

// Empty, but never null, for what is missing.
QString textIn(Data data, const QString& key) { return isGiven(data, key) ? data[key].toString() : ""; }

// Two ids stand for screens of their own and are picked out first; any other id is taken as a
// channel's.
void toChannelList(Data data) {
    if (!isGiven(data, "id")) return;
    const QString id = textIn(data, "id");
    if (id == "all_rec_pdzbtj") return openChannelsPage();
    if (id == "all_rec_pdhyzq") return WebPageLinks::openVipPage();
    openChannelListPage(id);
}

void toChannelDetail(Data data) {
    if (isGiven(data, "id")) openChannelPage(textIn(data, "id"));
}

void toH5Page(Data data) {
    if (isGiven(data, "url")) openWebPage({.title = textIn(data, "title"), .address = textIn(data, "url")});
}

// Stricter than toH5Page, which stops only at a missing address: here an empty one stops it too.
void toSpecialDetail(Data data) {
    if (!textIn(data, "url").isEmpty()) toH5Page(data);
}

void toSearch(Data data) {
    const QString key = textIn(data, "key");
    if (!key.isEmpty()) openSearchPage({.from = SearchEntry::WithWord, .word = key});
}

// Either of the two ids is enough to go on. The values that describe the way to the book go into
// the object BuryPoint shares, and this happens before the book opens.
void toProduct(Data data) {
    if (textIn(data, "id").isEmpty() && textIn(data, "mediaId").isEmpty()) return;
    BuryPointModelWrap& road = BuryPoint::modelWrap();
    road.setWayWrap(textIn(data, "way"));
    road.setShowTypeWrap(textIn(data, "showType"));
    road.showTypeID = textIn(data, "showTypeId");
    // A missing or unreadable number becomes 0.
    road.rowNum = data["rowNum"].toLongLong();

    openLinkedBook(data, {.orderSource = textIn(data, "orderSource")});
}

void toBarDetail(Data data) {
    const QString id = textIn(data, "id");
    if (!id.isEmpty()) openBarPage({.barId = id});
}

void toBarList(Data data) {
    const QString id = textIn(data, "id");
    if (!id.isEmpty()) openMoreBarsPage(id.toLongLong());
}

void toArticlePage(Data data) {
    // Any type but BookGuide, a missing one included, is compared as a number and otherwise leads
    // to a channel article.
    const bool isGuide = data["type"].toInt() == ArticleKind::BookGuide;
    openArticlePage({.source = isGuide ? TargetSource::BookGuide : TargetSource::ChannelArticle,
                     .id = textIn(data, "id"),
                     .channelId = textIn(data, "cid"),
                     .from = ArticleOrigin::WebPage});
}
}

void WebPageLinks::registerWith(JavaScriptBridge& bridge) {
    // The table holds plain function pointers. The lambdas fit in because they capture nothing;
    // one with a capture would not compile here.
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
        {"toCommunity", [](Data) { openCommunityPage(); }},
        {"toSubHome", [](Data) { openSubHomePage(); }},
        {"toWallet", [](Data) { openWalletPage(); }},
        {"toBookstoreIndex", [](Data) { ZQRoute::route().popToBookStore(); }},
        {"toOpenLoginIndex", [](Data) { openLoginPage(); }}};
    for (const auto& [name, handler] : handlers)
        bridge.registerHandler(name, &bridge, handler);
}

void WebPageLinks::openVipPage() {
    openWebPage({.title = "VIP", .address = WebAddress::vipPage(), .sellsVip = true});
}
