#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIBarButtonItem.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UIToolbar.h"
#include "platform/ui/web/UIWebView.h"

// A plain browser for the links in books and for searching the web. Its pages can't talk to the application.
class ZQWebViewController : public ZQViewController, public UIWebViewDelegate {
    Q_OBJECT
    FIELD(Ref<UIWebView>, webView)
    FIELD(Ref<UILabel>, errorTipLabel)
    FIELD(Ref<UIToolbar>, bottomToolbar)
    FIELD(Ref<UIView>, closeButton)
public:
    // Over the presenter. When it is closed, the owner dismisses all that it presents.
    static void present(const QString& address, UIViewController& presenter, UIViewController& owner);

    // The same with what a search engine, "baidu" or "bing", finds.
    static void presentSearch(const QString& engine, const QString& text, UIViewController& presenter,
                              UIViewController& owner);

    ZQWebViewController() = default;
    explicit ZQWebViewController(const QString& address);

    std::function<void()> closeButtonAction;

    void loadURLString(const QString& address) { loadURL(QUrl(address)); }
    void loadURL(const QUrl& address);
    void loadURLString(const QString& address, const QVariantMap& postParas);
    void loadHTMLData(const QByteArray& data);
    void loadHTMLString(const QString& html);
    void stopLoading() { webView->stopLoading(); }
    bool isLoading() const { return webView && webView->isLoading(); }
    QUrl currentRequestURL() const;

    Q_SLOT void closeButtonClicked();

    void buildUI() override;

private:
    void buildToolbar();
    void updateButtons();
    void reload();
    void showLinkSheet();

    bool webViewShouldStartLoad(UIWebView*, const HTTPRequest& request, UIWebViewNavigationType) override;
    void webViewDidStartLoad(UIWebView*) override;
    void webViewDidFinishLoad(UIWebView*) override;
    void webViewDidFailLoad(UIWebView*, const Error& error) override;

    HTTPRequest curRequest; // with which it was made
    QUrl loadingAddress;
    Ref<UIBarButtonItem> backward, forward, stop;
};
