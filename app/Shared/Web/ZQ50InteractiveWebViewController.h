#pragma once

#include "app/Services/WebPages/NSCache.h"
#include "app/Shared/Web/WebShare.h"
#include "app/ZQFramework/Controller/SWScrollView.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Network/ZQNetworkParam.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/web/JavaScriptBridge.h"
#include "platform/ui/web/UIWebView.h"

// The ticket of one fetch.
struct ZQ50InteractiveWebViewControllerToken {
    const Ref<ZQNetworkParam> request;
    bool canceled = false;
};

// One of the seller's web pages. Its HTML is fetched like any request; through the bridge it opens screens
// (WebPageLinks) and asks for bar buttons.
class ZQ50InteractiveWebViewController : public ZQViewController,
                                         public Routable,
                                         public SMPContentController,
                                         public UIWebViewDelegate {
    Q_OBJECT
    FIELD(Ref<UIWebView>, webView)
    FIELD(Ref<UIView>, bottomView)
    FIELD(Ref<UIButton>, btnGotoBuyVIP)
    FIELD(Ref<UIButton>, btnGotoBookList)
    FIELD(Ref<UIView>, vipButtons)

    FIELD(QString, pageTitle)
    FIELD(QString, pageURL) // an address, or a path on the host of the web pages
    FIELD(QString, shareURL)
    FIELD(QString, shareImageURL)
    FIELD(QString, shareText)
    FIELD(bool, delayLoad) // until startLoading
    FIELD(Ref<NSCache>, dataCache)
    FIELD(bool, needConfigBottomView) // it is the VIP page
    FIELD(int, pageIndex)             // in its pager
public:
    enum State { Idle, Loading, Loaded, Failed };

    ~ZQ50InteractiveWebViewController() override;

    State state() const { return state_; }
    int allowDirection() const override { return directions; }
    void setEnableRefreshAccessory(bool enabled);

    // A page that is loading or loaded ignores these.
    void startLoading();
    void loadBookStorePage(const QString& pathOrAddress);
    void loadWithURLString(const QString& address);
    void loadWithURL(const QUrl& address);
    void loadBundleHTML(const QString& fileName);

    void stopLoading();
    void clear();
    void refresh();

    Schemes schemes() const override;
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

    void webViewDidStartLoad(UIWebView*) override { state_ = Loading; }
    void webViewDidFinishLoad(UIWebView*) override;
    void webViewDidFailLoad(UIWebView*, const Error& failure) override;

protected:
    virtual QList<ShareChannel> closedShareChannels() const { return {}; }

private:
    using Token = ZQ50InteractiveWebViewControllerToken;

    void fetch(const QUrl& address);
    void show(const QString& html, const QUrl& base);
    void fail(const Error& failure);
    void cancelFetch();
    void refreshFinished();

    void registerHandlers();
    void takeShareInfo(const QVariantMap& data);
    void takeScrollState(int type);
    void storeImage(const QString& address, const QString& callback);

    void addShareButtonItem();
    void addSearchButtonItem();
    void addShareAndSearchButtonItem();
    Ref<UIBarButtonItem> shareItem(); // null when there is nothing to share
    Ref<UIBarButtonItem> searchItem();
    void share(ContentKind kind, const QString& title);

    void configNavigationItem();
    Q_SLOT void shareVIPPage();
    Q_SLOT void searchBtnClicked();
    Q_SLOT void gotoBookList();
    Q_SLOT void gotoBuyVip();

    Ref<JavaScriptBridge> bridge;
    State state_ = Idle;
    std::weak_ptr<Token> token; // while a fetch runs
    QString plainAddress;
    QUrl originURL;   // that with the common parameters
    QUrl redirectURL; // where the last fetch ended

    // Set by the HTML page.
    int directions = BothDirections;
    int searchType = 0;
    bool refreshByCallJSFunction = false;
};
