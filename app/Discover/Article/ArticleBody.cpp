#include "app/Discover/Article/ArticleBody.h"

#include "app/Services/WebPages/Body/BodyPictures.h"
#include "app/Services/WebPages/Body/HTMLBody.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"

namespace {
const QString guideScript =
    "Object.assign(document.body.style, {fontFamily: 'MyFont', margin: '5px 3px 5px 5px'});";
const QString articleScript =
    "for (const part of document.querySelectorAll('p'))"
    "    Object.assign(part.style,"
    "        {fontFamily: 'MyFont', fontSize: '1.0em', margin: '5px 3px 5px 5px', color: '#474747'});"
    "for (const part of document.querySelectorAll('span')) part.style.fontFamily = 'MyFont';";
const QString heightsScript = "for (const image of document.images) image.removeAttribute('height');";
}

ArticleBody::ArticleBody(const Ref<UIWebView>& webView, UIScrollView* list)
    : webView(webView), pictures(make<BodyPictures>(webView.get(), list)) {
    webView->setDelegate(this);
    pictures->tallestPicture = 0;
}

ArticleBody::~ArticleBody() {
    webView->setDelegate(nullptr);
    webView->stopLoading();
    mainQueue(nullptr, [loading = loading]() mutable { loading.cancel(); }); // its page is half destroyed now
}

AsyncTask<> ArticleBody::show(const QString& content, const QString& address, bool isGuide) {
    std::exchange(loading, {}).cancel();
    const HTMLBody body{.fontFile = "FZLTKHK.TTF",
                        .localFont = "FZLTKHK—GBK1-0",
                        .paragraphStyle = "word-break:hyphenate;",
                        .script = (isGuide ? guideScript : articleScript) + heightsScript};
    webView->loadHTMLString(body.pageOf(content), QUrl(address));
    return loading;
}

// A page is never measured as less high than its view.
void ArticleBody::webViewDidStartLoad(UIWebView*) { emit measured(1); }

void ArticleBody::measure() {
    const double height =
        webView->stringByEvaluatingJavaScript("document.documentElement.scrollHeight").toInt();
    emit measured(std::max(height, std::floor(webView->sizeThatFits({}).height())));
}

void ArticleBody::webViewDidFinishLoad(UIWebView*) {
    measure();
    loading.complete();
}

void ArticleBody::webViewDidFailLoad(UIWebView*, const Error& error) {
    if (webView->isLoading()) return; // it has given way to another load
    measure();                        // what was there before is still there
    if (error.domain == URLError::domain && error.code == URLError::Cancelled)
        loading.cancel();
    else if (!loading.fail(error))
        ZQHUD::alertWithMessage(error.message);
}

#include "moc_ArticleBody.cpp"
