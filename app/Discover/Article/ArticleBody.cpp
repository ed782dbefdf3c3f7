/*
 * Loads an article's HTML into a web view and reports the height that the list has to give it.
 * show wraps the content in a page with a styling script and returns a task. showText completes
 * that task at a layout whose height can be read, while webViewDidFailLoad cancels or fails it.
 * The measured signal gives 1 when a load starts and the real height once the text stands.
 */
#include "app/Discover/Article/ArticleBody.h"

#include "app/Services/WebPages/Body/BodyLinks.h"
#include "app/Services/WebPages/Body/BodyPictures.h"
#include "app/Services/WebPages/Body/HTMLBody.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"

namespace {
const QString guideScript =
    "Object.assign(document.body.style, {fontFamily: 'MyFont', margin: '5px 3px 5px 5px'});";
// Styles each paragraph and span itself, because inline styles in the content would win over a
// style on the body.
const QString articleScript =
    "for (const part of document.querySelectorAll('p'))"
    "    Object.assign(part.style,"
    "        {fontFamily: 'MyFont', fontSize: '1.0em', margin: '5px 3px 5px 5px', color: '#474747'});"
    "for (const part of document.querySelectorAll('span')) part.style.fontFamily = 'MyFont';";
}

ArticleBody::ArticleBody(const Ref<UIWebView>& webView, UIScrollView* list)
    : webView(webView), pictures(make<BodyPictures>(webView.get(), list)) {
    webView->setDelegate(this);
    webView->takeNoDrawings();
    connect(webView.get(), &UIWebView::laidOut, this, &ArticleBody::showText);
    pictures->tallestPicture = 0;
}

ArticleBody::~ArticleBody() {
    // The delegate goes first, so that nothing reported by stopLoading reaches an object that is
    // being destroyed.
    webView->setDelegate(nullptr);
    webView->stopLoading();
    mainQueue(nullptr, [loading = loading]() mutable { loading.cancel(); }); // its page is half destroyed now
}

AsyncTask<> ArticleBody::show(const QString& content, const QString& address, bool isGuide) {
    // The fresh task is in place before the old one is cancelled, so code that runs on the
    // cancelling doesn't find the old one here.
    std::exchange(loading, {}).cancel();
    hasText = false;
    const HTMLBody body{.fontFile = "FZLTKHK.TTF",
                        .localFont = "FZLTKHK—GBK1-0",
                        .script = isGuide ? guideScript : articleScript};
    webView->loadHTMLString(body.pageOf(content), QUrl(address));
    return loading;
}

bool ArticleBody::webViewShouldStartLoad(UIWebView*, const HTTPRequest& request,
                                         UIWebViewNavigationType type) {
    return staysInBody(*webView, request, type);
}

// What was there before may have been higher.
void ArticleBody::webViewDidStartLoad(UIWebView*) {
    hasText = false;
    emit measured(1);
}

// The text doesn't wait for its pictures, which may take minutes, or never come.
void ArticleBody::showText() {
    const std::optional<double> height = HTMLBody::heightIn(*webView);
    if (!height) return;
    hasText = true;
    emit measured(*height);
    loading.complete();
}

void ArticleBody::measure() {
    // When the page can't tell its height, the web view's own fitting size stands in.
    emit measured(HTMLBody::heightIn(*webView).value_or(webView->sizeThatFits({}).height()));
}

void ArticleBody::webViewDidFailLoad(UIWebView*, const Error& error) {
    if (webView->isLoading()) return;                        // it has given way to another load
    if (hasText && error.code == URLError::TimedOut) return; // only pictures are missing
    measure();                                               // what was there before is still there
    // A cancelled load ends quietly. Any other error goes to the caller of show through the task,
    // and is shown here if fail returns false.
    if (error.domain == URLError::domain && error.code == URLError::Cancelled)
        loading.cancel();
    else if (!loading.fail(error))
        ZQHUD::alertWithMessage(error.message);
}

#include "moc_ArticleBody.cpp"
