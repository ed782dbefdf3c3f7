/*
 * Shows a web page whose HTML it fetches itself and then hands to the web view as a string. An
 * address gets the common parameters, then goes to the cache or to a fetch, and the result ends in
 * show or fail. state_ guards this: a load by address starts only from Idle or Failed, while
 * refresh goes straight to fetch and leaves a loaded page standing. The page's scripts reach the
 * controller through the bridge, whose handlers set the share data, the bar buttons, the scroll
 * directions and the way of refreshing.
 */
#include "app/Shared/Web/ZQ50InteractiveWebViewController.h"

#include "app/Links/ChannelPages.h"
#include "app/Links/SearchPage.h"
#include "app/Links/UserPages.h"
#include "app/Services/Following/Notifications.h"
#include "app/Services/WebPages/WebAddress.h"
#include "app/Services/WebPages/WebPageLinks.h"
#include "app/ZQ50UI/Widgets/BookRefreshHeader.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Controller/PassingMessage.h"
#include "app/ZQFramework/Network/ZQNetworking.h"
#include "platform/core/Bundle.h"
#include "platform/core/Classes.h"
#include "platform/core/Files.h"
#include "platform/core/Log.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/UserDefaults.h"
#include "platform/core/network/ImageCache.h"
#include "platform/ui/components/Collapsible.h"

#include <QStringDecoder>

REGISTER_CLASS(ZQ50InteractiveWebViewController)

namespace {
// Its code is the one promptMetadataForError answers, and fail compares with it to decide that an
// old page must not stay.
const Error pageIsGone{"zqapi", ZQViewController::emptyResult};

// Gives nothing for bytes that are not whole UTF-8. Stateless makes a character cut off at the end
// an error, where the decoder would otherwise wait for the rest. The conversion runs when text is
// initialised, so hasError must be asked after it.
std::optional<QString> asUTF8(const QByteArray& bytes) {
    QStringDecoder decoder(QStringDecoder::Utf8, QStringDecoder::Flag::Stateless);
    const QString text = decoder(bytes);
    return decoder.hasError() ? std::nullopt : std::optional(text);
}
}

ZQ50InteractiveWebViewController::~ZQ50InteractiveWebViewController() {
    cancelFetch();
    if (!webView) return;
    // Cleared before stopping, so that the web view cannot call back into an object that is being
    // destroyed.
    webView->setDelegate(nullptr);
    webView->stopLoading();
}

Schemes ZQ50InteractiveWebViewController::schemes() const {
    const Scheme text(Scheme::Optional, "NSString"), flag(Scheme::Optional, "BOOL");
    return {{"pageURL", {Scheme::Required, "NSString"}},
            {"pageTitle", text},
            {"shareURL", text},
            {"shareImageURL", text},
            {"shareText", text},
            {"delayLoad", flag},
            {"dataCache", {Scheme::Optional, "NSCache"}},
            {"needConfigBottomView", flag}};
}

void ZQ50InteractiveWebViewController::buildData() {
    ZQViewController::buildData();
    if (!pageTitle.isNull()) navigationItem()->setTitle(pageTitle);
    // The delegate and the handlers must be in place before the load starts, or the page's first
    // calls could be missed.
    webView->setDelegate(this);
    registerHandlers();
    NotificationCenter::shared().addObserver(
        this, ZQFollowedChannelSuccess, [this](const Notification& note) {
            bridge->callFunction(
                "channelSub", {note.userInfo["msgId"].toString(), note.userInfo["followCount"].toString()});
        });
    if (!delayLoad) startLoading();
}

void ZQ50InteractiveWebViewController::buildUI() {
    ZQViewController::buildUI();
    setEnableRefreshAccessory(true);
    setCollapsed(bottomView.get(), !needConfigBottomView);
    if (needConfigBottomView) configNavigationItem();
    ADoffsetY = 50;
}

// Loading

void ZQ50InteractiveWebViewController::startLoading() {
    if (!pageURL.isNull()) loadBookStorePage(pageURL);
}

void ZQ50InteractiveWebViewController::loadBookStorePage(const QString& pathOrAddress) {
    loadWithURLString(WebAddress::ofPage(pathOrAddress));
}

void ZQ50InteractiveWebViewController::loadWithURLString(const QString& address) {
    // Kept without the common parameters, so that refresh and loadData can add the current ones.
    plainAddress = address;
    const QUrl built = WebAddress::withCommonParameters(address);
    // A page that is loading or loaded ignores the call below, so its originURL must stay for the
    // comparison in refresh.
    if (state_ == Idle || state_ == Failed) originURL = built;
    loadWithURL(built);
}

void ZQ50InteractiveWebViewController::loadData(const QVariant&) { loadWithURLString(plainAddress); }

void ZQ50InteractiveWebViewController::loadWithURL(const QUrl& address) {
    if (!address.isValid() || address.host().isEmpty()) return setError(pageIsGone);
    UIView* page = view(); // building it may start the load
    // Checked after view(), because building it may already have set Loading; the page would
    // otherwise be fetched twice.
    if (state_ != Idle && state_ != Failed) return;
    LogInfo("load %1", pageURL);
    ZQHUD::loadingWithMessage("页面加载中...", page);
    state_ = Loading;
    // The key is the full address with its common parameters, so HTML stored under other
    // parameters is not found.
    const QString known = dataCache ? dataCache->objectForKey(address.toString()) : QString();
    if (known.isNull()) return fetch(address);
    show(known, redirectURL.isEmpty() ? address : redirectURL);
}

void ZQ50InteractiveWebViewController::loadBundleHTML(const QString& fileName) {
    view();
    const auto bytes = Files::read(Bundle::pathForResource(fileName));
    const auto html = bytes ? asUTF8(*bytes) : std::nullopt;
    // The bundle's folder is the base, so that relative names in the HTML resolve to bundled
    // files.
    html ? show(*html, QUrl::fromLocalFile(Bundle::path())) : fail(pageIsGone);
}

void ZQ50InteractiveWebViewController::fetch(const QUrl& address) {
    cancelFetch();
    const auto request = ZQNetworkParam::paramWithHost(address.toEncoded(QUrl::RemoveFragment), "none", {});
    // The continuation owns the ticket and token only watches it. Once the fetch is over the
    // ticket goes, and cancelFetch finds nothing to cancel.
    const auto ticket = std::make_shared<Token>(request);
    token = ticket;
    if (!WebAddress::isSellers(address)) request->parameters = {{"action", request->action}};

    using Answer = AsyncTask<Ref<ZQNetworkingResult>>;
    ZQNetworking::dataWithParam(request).continueWith(this, [this, ticket, address](const Answer& answer) {
        if (ticket->canceled) {
            LogInfo("canceled %1", pageURL);
            // After stopLoading this is still the latest ticket, and Failed lets a new load start.
            // If a newer fetch has replaced it, Loading belongs to that one and must stay.
            if (token.lock() == ticket && state_ == Loading) state_ = Failed;
            return;
        }
        if (const Error failure = answer.takeError())
            return fail(failure.code == URLError::BadAddress ? pageIsGone : failure); // or it never ends
        // Anybody's upload may lie beside the seller's pages, and the page's address holds the token.
        const bool isPage = answer.result() && answer.result()->response.isHTML();
        const auto html = isPage ? asUTF8(answer.result()->responseData) : std::nullopt;
        if (!html) return fail(pageIsGone);
        if (dataCache) dataCache->setObject(*html, address.toString());
        redirectURL = answer.result()->response.url;
        // The fragment was not sent with the request. For page#part2 it is put back here, so that
        // the web view can go to part2.
        if (address.hasFragment()) redirectURL.setFragment(address.fragment());
        show(*html, redirectURL);
    });
}

void ZQ50InteractiveWebViewController::show(const QString& html, const QUrl& base) {
    setError({});
    webView->loadHTMLString(html, base);
    // It can be read before its pictures have come.
    disconnect(webView.get(), &UIWebView::laidOut, this, nullptr);
    const auto uncover = [this] { ZQHUD::hideHUDInView(view(), true); };
    // Fires once. An earlier wait that never fired was disconnected above, so repeated loads do
    // not pile up connections.
    connect(webView.get(), &UIWebView::laidOut, this, uncover, Qt::SingleShotConnection);
}

void ZQ50InteractiveWebViewController::fail(const Error& failure) {
    // A refresh leaves state_ at Loaded while it fetches. If it then times out, the old page stays
    // and the failure is only told; with pageIsGone, or during a first load, the error takes the
    // page's place.
    const bool keepsPage = state_ == Loaded && failure != pageIsGone;
    if (!keepsPage) state_ = Failed;
    ZQHUD::hideHUDInView(view(), true);
    refreshFinished();
    keepsPage ? tellFailure(failure) : setError(failure);
}

void ZQ50InteractiveWebViewController::cancelFetch() {
    const auto ticket = token.lock();
    if (!ticket) return;
    // Marked before cancel, so that a continuation run from within it already sees the flag.
    ticket->canceled = true;
    ticket->request->cancel();
}

void ZQ50InteractiveWebViewController::stopLoading() {
    if (webView) webView->stopLoading();
    cancelFetch();
}

void ZQ50InteractiveWebViewController::clear() {
    if (webView) webView->loadRequest(HTTPRequest::get("about:blank"));
    state_ = Idle;
}

void ZQ50InteractiveWebViewController::webViewDidFinishLoad(UIWebView*) {
    webView->setAlpha(0.5);
    UIView::animate(1.0, 0, UIView::AllowUserInteraction, [this] { webView->setAlpha(1); });
    ZQHUD::hideHUDInView(view(), true);
    // The blank page from clear counts as no page. Without this test it would end as Loaded, and
    // later loads would be ignored.
    state_ = webView->request().url.toString().startsWith("about:blank") ? Idle : Loaded;
    refreshFinished();
}

void ZQ50InteractiveWebViewController::webViewDidFailLoad(UIWebView*, const Error& failure) {
    // A load that was stopped or replaced by another reports this, and it is no failure.
    if (failure.code == URLError::Cancelled) return;
    LogWarning("The web page failed: %1 %2", failure.domain, failure.code);
    fail(pageIsGone);
}

ZQPromptMetadata ZQ50InteractiveWebViewController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    const auto startAgain = [this] {
        setError({});
        startLoading();
    };
    return {"blank_404", "页面不见了", {"刷新", startAgain}};
}

// Pulling down

void ZQ50InteractiveWebViewController::setEnableRefreshAccessory(bool enabled) {
    if (RefreshHeader* header = RefreshHeader::of(webView->scrollView())) header->removeFromSuperview();
    if (!enabled) return;
    const auto header = make<RefreshHeader>([page = QPointer(this)] {
        if (page) page->refresh();
    });
    showTurningBook(*header);
    webView->scrollView()->addSubview(header);
}

void ZQ50InteractiveWebViewController::refresh() {
    // The page refreshes itself here and has to call refreshFinished when done, since no fetch
    // will end the header's refreshing.
    if (refreshByCallJSFunction) return bridge->callFunction("refresh");
    const QUrl address = WebAddress::withCommonParameters(plainAddress); // another one after a login
    const bool isElsewhere = webView->request().url != (redirectURL.isEmpty() ? originURL : redirectURL);
    // If the user has followed a link from A to B, B is reloaded as long as A's address is
    // unchanged. Once a login has altered the parameters, A is fetched anew. Without a
    // plainAddress, as after loadBundleHTML alone, there is nothing to fetch, so the web view
    // reloads.
    if (plainAddress.isNull() || (isElsewhere && address == originURL)) return webView->reload();
    originURL = address;
    fetch(address); // until the answer is there, the page stays
}

void ZQ50InteractiveWebViewController::refreshFinished() {
    if (RefreshHeader* header = RefreshHeader::of(webView->scrollView())) header->endRefreshing();
}

// What the HTML page asks of this one

void ZQ50InteractiveWebViewController::registerHandlers() {
    using Data = const QVariantMap&;
    bridge = make<JavaScriptBridge>(webView.get(), WebAddress::mayCall);
    WebPageLinks::registerWith(*bridge);
    bridge->registerHandler("getServerFont", [](const QVariant&, const JavaScriptBridge::Respond& respond) {
        respond(QVariantMap{{"name", "FZLTHK--GBK1-0"}, {"url", "FZLTKHK.TTF"}});
    });
    bridge->registerHandler("getShareInfo", this, [this](Data data) {
        takeShareInfo(data);
        addShareButtonItem();
    });
    bridge->registerHandler("getSearchInfo", this, [this](Data data) {
        searchType = data["searchType"].toInt();
        addSearchButtonItem();
    });
    // The add methods replace the whole right side of the bar. getShareInfo followed by
    // getSearchInfo would leave only the search button, so a page that wants both asks here.
    bridge->registerHandler("getShareSearchInfo", this, [this](Data data) {
        takeShareInfo(data);
        searchType = data["searchType"].toInt();
        addShareAndSearchButtonItem();
    });
    bridge->registerHandler("getNativeScrollState", this,
                            [this](Data data) { takeScrollState(data["type"].toInt()); });
    bridge->registerHandler("localStorageImg", this, [this](Data data) {
        storeImage(data["srcImgUrl"].toString(), data["callbackFunName"].toString());
    });
    bridge->registerHandler("refreshState", this,
                            [this](Data data) { refreshByCallJSFunction = data["tf"].toBool(); });
    bridge->registerHandler("refreshFinished", this, [this](Data) { refreshFinished(); });
}

void ZQ50InteractiveWebViewController::takeShareInfo(const QVariantMap& data) {
    // A missing key gives a null string, and a null shareURL makes shareItem return nothing.
    shareURL = data["shareUrl"].toString();
    shareText = data["shareDesc"].toString();
    shareImageURL = data["banner"].toString();
}

void ZQ50InteractiveWebViewController::takeScrollState(int type) {
    static const QMap<int, int> byType{{1, ToPrevious}, {2, ToNext}, {3, 0}, {4, BothDirections}};
    // Type 3 allows no direction; a type outside the table, such as 7, leaves the directions as
    // they were.
    directions = byType.value(type, directions);
}

void ZQ50InteractiveWebViewController::storeImage(const QString& address, const QString& callback) {
    if (!address.startsWith("http://") && !address.startsWith("https://")) return;
    ImageCache::shared()
        .load(address, ImageCache::LowPriority)
        .then(this, [=, this](const ImageCache::Picture& picture) {
            // The original address goes back as well, so that the page can tell which picture has
            // come.
            bridge->callFunction(callback, {webView->offerPicture(picture.data), address});
        });
}

// Bar buttons

void ZQ50InteractiveWebViewController::addShareButtonItem() {
    if (const auto item = shareItem()) navigationItem()->setRightBarButtonItems({spacer(), item});
}

void ZQ50InteractiveWebViewController::addSearchButtonItem() {
    navigationItem()->setRightBarButtonItems({spacer(), searchItem()});
}

void ZQ50InteractiveWebViewController::addShareAndSearchButtonItem() {
    const auto item = shareItem();
    item ? navigationItem()->setRightBarButtonItems({spacer(), item, searchItem()}) : addSearchButtonItem();
}

Ref<UIBarButtonItem> ZQ50InteractiveWebViewController::shareItem() {
    if (needConfigBottomView || shareURL.isNull()) return nullptr;
    const auto item = itemWithImageName("share");
    item->view()->accessibilityLabel = "分享";
    // Title and share data are read at the tap, so what the page has changed since then counts.
    item->setTarget(this, [this](UIBarButtonItem*) { share(ContentKind::WebPage, pageTitle); });
    return item;
}

Ref<UIBarButtonItem> ZQ50InteractiveWebViewController::searchItem() {
    const auto item = itemWithImageName("search");
    item->view()->accessibilityLabel = "搜索";
    item->setTarget(this, [this](UIBarButtonItem*) {
        openSearchPage({.from = SearchEntry::WithKind, .kind = searchType});
    });
    return item;
}

void ZQ50InteractiveWebViewController::share(ContentKind kind, const QString& title) {
    // WebShare is filled by position: shareImageURL stands before shareURL, and since both are
    // strings a swap would compile unnoticed.
    WebShare{kind, title, shareText, shareImageURL, shareURL, closedShareChannels()}.showOver(*this);
}

// The VIP page

void ZQ50InteractiveWebViewController::configNavigationItem() {
    navigationItem()->setRightBarButtonItems({spacer(), itemWithView(vipButtons)});
}

void ZQ50InteractiveWebViewController::shareVIPPage() {
    // Only the kind and the title are fixed here; text, picture and link come from the same fields
    // as for other pages.
    share(ContentKind::VipPage, "@你，VIP免费阅读30万册精品图书，只有这！！");
}

void ZQ50InteractiveWebViewController::searchBtnClicked() { openSearchPage({.from = SearchEntry::VipPage}); }

void ZQ50InteractiveWebViewController::gotoBookList() {
    openChannelPage(UserDefaults::standard().string("MonthlyChannelId"));
}

void ZQ50InteractiveWebViewController::gotoBuyVip() { openVipPurchase(); }

#include "moc_ZQ50InteractiveWebViewController.cpp"
