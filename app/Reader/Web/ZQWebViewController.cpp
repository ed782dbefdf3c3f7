/*
 * Shows web pages with a toolbar for moving back and forward, reloading, stopping and sharing the
 * address. An address given at construction waits in curRequest until buildUI sends it; the load
 * methods make sure of the view first, because they need webView. From then on the web view's
 * delegate calls drive the buttons, the title and the error label, and they record the address
 * that an error message will name.
 */
#include "app/Reader/Web/ZQWebViewController.h"

#include "app/ZQ50UI/Controller/ZQ50NavigationController.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/NSString/URLEncode.h"
#include "app/ZQFramework/Network/ZQNetworkConfigure.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationItem.h"
#include "platform/ui/UINib.h"
#include "platform/ui/text/UIPasteboard.h"

#include <QJsonDocument>

REGISTER_CLASS(ZQWebViewController)

void ZQWebViewController::present(const QString& address, UIViewController& presenter,
                                  UIViewController& owner) {
    const auto page = make<ZQWebViewController>(address);
    // The owner may be destroyed while the page is open, so it is held weakly; closing then does
    // nothing.
    page->closeButtonAction = [owner = QPointer(&owner)] {
        if (owner) owner->dismissViewController(true);
    };
    presenter.presentViewController(make<ZQ50NavigationController>(page), true);
}

void ZQWebViewController::presentSearch(const QString& engine, const QString& text,
                                        UIViewController& presenter, UIViewController& owner) {
    const QString host = ZQNetworkConfigure::sharedConfigure().activeConfigure.value(engine).toString();
    // "baidu" takes its term after "/s?wd=", and any other engine after "/search?q=". The text is
    // encoded, since a raw & or # in it would end the term early.
    const QString query = engine == "baidu" ? "/s?wd=" : "/search?q=";
    present(host + query + CFURLEncodeString(text), presenter, owner);
}

ZQWebViewController::ZQWebViewController(const QString& address) { curRequest.url = QUrl(address); }

void ZQWebViewController::buildUI() {
    ZQViewController::buildUI();
    noCareAD = true;
    if (UIView* bar = navigationBarBackground()) bar->setBackgroundColor(QColor(40, 44, 51));
    navigationItem()->setLeftBarButtonItem(make<UIBarButtonItem>(UINib::view("ZQWebCloseButton", this)));
    buildToolbar();
    // The delegate is set before the first load, so that the start or failure of that load is
    // reported here too.
    webView->setDelegate(this);
    // Without an address nothing is loaded until one of the load methods is called.
    if (!curRequest.url.isEmpty()) webView->loadRequest(curRequest);
}

void ZQWebViewController::buildToolbar() {
    QList<Ref<UIBarButtonItem>> items;
    // Puts a flexible space before each button but the first, which spreads them over the bar:
    // five buttons make nine items. The item is returned so that those whose state changes can be
    // kept.
    const auto add = [&](const QString& image, const QString& label, const Block& action) {
        const auto item =
            make<UIBarButtonItem>(UIImage::imageNamed(image).imageWithRenderingMode(UIImage::AlwaysTemplate));
        item->setTarget(this, [action](UIBarButtonItem*) { action(); });
        item->view()->accessibilityLabel = label;
        if (!items.isEmpty()) items << UIBarButtonItem::flexibleSpace();
        items << item;
        return item;
    };
    backward = add("backward_white", "后退", [this] { webView->goBack(); });
    forward = add("forward_white", "前进", [this] { webView->goForward(); });
    add("reader_web_refresh", "刷新", [this] { reload(); });
    stop = add("close_white", "停止", [this] { stopLoading(); });
    add("reader_top_share", "更多", [this] { showLinkSheet(); });
    bottomToolbar->setItems(items);
    updateButtons();
}

void ZQWebViewController::updateButtons() {
    stop->setEnabled(webView->isLoading());
    backward->setEnabled(webView->canGoBack());
    forward->setEnabled(webView->canGoForward());
}

void ZQWebViewController::closeButtonClicked() {
    if (closeButtonAction) closeButtonAction();
}

// The view is loaded before webView is touched. If the controller was made with an address,
// building the view may start that one first, and this request then follows it.
void ZQWebViewController::loadURL(const QUrl& address) {
    HTTPRequest request;
    request.url = address;
    loadViewIfNeeded();
    webView->loadRequest(request);
}

void ZQWebViewController::loadURLString(const QString& address, const QVariantMap& postParas) {
    HTTPRequest request;
    request.url = QUrl(address);
    request.method = "POST";
    // The parameters travel in the body as JSON text, not as form fields.
    request.body = QJsonDocument::fromVariant(postParas).toJson(QJsonDocument::Indented);
    loadViewIfNeeded();
    webView->loadRequest(request);
}

void ZQWebViewController::loadHTMLData(const QByteArray& data) {
    loadViewIfNeeded();
    // The base host resolves the relative links in the data, which is read as UTF-8.
    webView->loadHTMLString(QString::fromUtf8(data), QUrl(ZQNetworkConfigure::sharedConfigure().baseHost()));
}

void ZQWebViewController::loadHTMLString(const QString& html) {
    loadViewIfNeeded();
    webView->loadHTMLString(html);
}

// The web view's own address wins, because the user may have followed links since the first
// request. Before anything is loaded the first request answers, and the result may be empty.
QUrl ZQWebViewController::currentRequestURL() const {
    return webView && !webView->request().url.isEmpty() ? webView->request().url : curRequest.url;
}

// A web view that has no address yet has nothing to repeat, for instance when the first load
// failed early, so the first request is sent again.
void ZQWebViewController::reload() {
    if (!webView->request().url.isEmpty())
        webView->reload();
    else if (!curRequest.url.isEmpty())
        webView->loadRequest(curRequest);
}

void ZQWebViewController::showLinkSheet() {
    // Taken once, so that both choices act on the address that the sheet names, even if the page
    // moves on meanwhile.
    const QUrl address = currentRequestURL();
    const auto copy = [address] {
        UIPasteboard::setURL(address);
        ZQHUD::alertWithMessage("已复制到剪贴板");
    };
    askOnSheet(nullptr, address.toDisplayString(),
               {{"在Safari中打开", [address] { UIApplication::sharedApplication().openURL(address); }},
                {"复制链接", copy},
                {"取消"}});
}

bool ZQWebViewController::webViewShouldStartLoad(UIWebView*, const HTTPRequest& request,
                                                 UIWebViewNavigationType) {
    // Everything may load. The address is noted because the failure call does not bring it along.
    loadingAddress = request.url;
    return true;
}

void ZQWebViewController::webViewDidStartLoad(UIWebView*) {
    stop->setEnabled(true);
    errorTipLabel->setText("");
    errorTipLabel->setHidden(true);
}

void ZQWebViewController::webViewDidFinishLoad(UIWebView*) {
    updateButtons();
    setTitle(webView->stringByEvaluatingJavaScript("document.title"));
}

void ZQWebViewController::webViewDidFailLoad(UIWebView*, const Error& error) {
    updateButtons();
    // Stopping a load or starting another one cancels it, which is no error to the user, so the
    // page stays as it is.
    if (error.code == URLError::Cancelled) return;
    // The body is emptied so that the message does not lie over an old page. The message stays
    // until the next load starts.
    webView->evaluateJavaScript("document.body.innerHTML=\"\";");
    // Both values go into one arg call: in chained calls, an escape such as %20 in the address
    // could be taken for a placeholder.
    errorTipLabel->setText(
        QString("无法打开链接“%1”，原因是：%2。").arg(loadingAddress.toDisplayString(), error.message));
    errorTipLabel->setHidden(false);
}

#include "moc_ZQWebViewController.cpp"
