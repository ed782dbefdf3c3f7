#pragma once

#include "platform/core/Activity.h"
#include "platform/core/network/HTTPRequest.h"
#include "platform/ui/UIScrollView.h"

class UIWebView;
class WebContentView;
class WebPage;
struct WebMessage;

enum class UIWebViewNavigationType { LinkClicked, FormSubmitted, BackForward, Reload, Other };

class UIWebViewDelegate {
public:
    virtual ~UIWebViewDelegate() = default;

    virtual bool webViewShouldStartLoad(UIWebView*, const HTTPRequest&, UIWebViewNavigationType) {
        return true;
    }
    virtual void webViewDidStartLoad(UIWebView*) {}
    virtual void webViewDidFinishLoad(UIWebView*) {}
    // An error of URLError; Cancelled when the load was stopped or gave way to another.
    virtual void webViewDidFailLoad(UIWebView*, const Error&) {}
};

// Shows a web page. The engine runs in a program of its own, from the first load on; no page can reach a
// file. Loads begin in a later turn of the main loop. An opaque view lays its page on white.
class UIWebView : public UIView {
    Q_OBJECT
    Q_PROPERTY(bool scrollEnabled READ isScrollEnabled WRITE setScrollEnabled)
public:
    static inline double scriptPatience = 0.5; // seconds

    UIWebView() : UIWebView(QRectF()) {}
    explicit UIWebView(const QRectF& frame);
    ~UIWebView() override;

    Weak<UIWebViewDelegate> delegate() const { return delegate_; }
    void setDelegate(const Weak<UIWebViewDelegate>& delegate) { delegate_ = delegate; }
    UIScrollView* scrollView() const;
    bool isScrollEnabled() const { return scrollView()->isScrollEnabled(); }
    void setScrollEnabled(bool enabled) { scrollView()->setScrollEnabled(enabled); }

    void loadRequest(const HTTPRequest& request); // GET or POST
    // A base address in the bundle (a path or a file address) gives the text an origin without any files. The
    // font files "FZLTHK.TTF" and "FZLTKHK.TTF" stand for the application's face wherever a page names them.
    void loadHTMLString(const QString& html, const QUrl& baseURL = {});
    void reload(); // after a text from a server, fetches its base address
    void stopLoading();
    void goBack();
    void goForward();
    bool canGoBack() const { return hasBack; }
    bool canGoForward() const { return hasForward; }
    bool isLoading() const { return loading; }
    const HTTPRequest& request() const { return request_; } // of the page that is shown
    Q_SIGNAL void progressChanged(double progress);         // from 0 to 1, which comes with the finish

    // The script's result as text. Empty when it fails or has none, and while the page doesn't answer in
    // time.
    QString stringByEvaluatingJavaScript(const QString& script);
    void evaluateJavaScript(const QString& script); // without waiting
    // Runs before the scripts of each later document, and may call postToApplication(text).
    void addUserScript(const QString& source);
    Q_SIGNAL void messagePosted(const QString& text, const QUrl& origin); // of the page that did it
    bool takeTap(); // whether what the page does now may come of a tap on it; each tap counts once
    // For texts that anybody may have written: of the web's pictures they show only those of pixels. A
    // drawing (SVG) may take hours. To be called before the first load.
    void takeNoDrawings() { takesDrawings = false; }
    // An address under which this view's pages can show the picture.
    QString offerPicture(const QByteArray& data);

    // A point of the view as scripts such as elementFromPoint want it. Only in a view taller than 8,000
    // points is it another one.
    QPointF pointInViewport(const QPointF& point) const;
    QList<QRectF>
    tapPlaces(); // the page's links, buttons and fields, where the scroll view's content has them
    // The page as it is drawn, also where it is off the screen; snapshotImage() holds only what is near it.
    QImage pictureOfRect(const QRectF& rect);

    QSizeF sizeThatFits(const QSizeF& size) const override; // the document's, at least the view's own
    // The text of a document is there, and later, one by one, its pictures: it may need more height now.
    Q_SIGNAL void laidOut();
    void didMoveToSuperview() override;
    void setBackgroundColor(const QColor&) override {} // the page has the background

private:
    struct Text {
        QString html;
        QUrl base;
    };

    void load(const HTTPRequest& request, UIWebViewNavigationType type, const std::function<void()>& send);
    void fetch(const HTTPRequest& request, UIWebViewNavigationType type);
    void go(int steps);
    void openPage();
    void receive(const WebMessage& message);
    void followLoad(const WebMessage& message);
    void answerNavigation(const WebMessage& question);
    bool mayLoad(const HTTPRequest& request, UIWebViewNavigationType type);
    void beginLoading();
    void finishLoading();
    void failLoading(int code);
    void pageCrashed();

    Weak<UIWebViewDelegate> delegate_;
    Ref<WebContentView> content;
    std::shared_ptr<WebPage> page;
    QStringList userScripts;
    bool takesDrawings = true;

    HTTPRequest request_;
    std::optional<Text> text; // while it is the page
    bool hasBack = false;
    bool hasForward = false;
    bool loading = false;
    bool comesBack = false; // by itself, once, should the engine end
    int loadNumber = 0;
    bool isJudging = false;           // the host waits for the delegate, and answers no script
    std::optional<Activity> activity; // until the page is drawn
    Subscription timeLimit;
};
